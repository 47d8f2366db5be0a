import { HttpErrorResponse } from '@angular/common/http';
import { showFailure } from '../../../core/errors/toast.actions';
import { mayHaveArrived } from '../../../core/http/retry-with-backoff';

/** A refusal that comes with a good status is an answer like any other. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof HttpErrorResponse ? mayHaveArrived(error) : error instanceof Error && error.name === 'TimeoutError';

/** Without an answer nobody knows whether it counts: who is told to try again would send it twice. */
export function showFailedRequest(error: unknown, translationKey: string): ReturnType<typeof showFailure> {
  return showFailure(isUnanswered(error) ? 'mobile.time.timeoff.noAnswer' : translationKey);
}
