import { showFailure } from '../../../core/errors/toast.actions';
import { isUnanswered } from '../../../core/http/retry-with-backoff';

/** Without an answer nobody knows whether it counts: who is told to try again would send it twice. */
export function showFailedRequest(error: unknown, translationKey: string): ReturnType<typeof showFailure> {
  return showFailure(isUnanswered(error) ? 'mobile.time.timeoff.noAnswer' : translationKey);
}
