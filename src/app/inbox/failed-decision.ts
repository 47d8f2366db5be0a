import { showFailure } from '../core/errors/toast.actions';
import { isUnanswered } from '../core/http/retry-with-backoff';

/** Without an answer nobody knows whether the decision counts. */
export const showFailedDecision = (error: unknown): ReturnType<typeof showFailure> =>
  showFailure(isUnanswered(error) ? 'mobile.inbox.noAnswer' : 'mobile.inbox.genericError');
