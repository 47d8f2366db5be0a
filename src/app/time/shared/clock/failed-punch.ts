import { showFailure } from '../../../core/errors/toast.actions';
import { isUnanswered } from '../../../core/http/retry-with-backoff';

/** Without an answer the punch may count: who is told to try again would punch twice. */
export const failedPunch = (error: unknown): ReturnType<typeof showFailure> =>
  showFailure(isUnanswered(error) ? 'mobile.punch.unknown.message' : 'mobile.punch.error.message');
