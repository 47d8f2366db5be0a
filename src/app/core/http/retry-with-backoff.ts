import { HttpErrorResponse } from '@angular/common/http';
import { MonoTypeOperatorFunction, retry, tap, throwError, timer } from 'rxjs';

export interface RetryOptions {
  /** The largest number of retries after the first failure. */
  readonly maxAttempts?: number;
  readonly interval?: number;
  /** The n-th wait is n × interval; otherwise always interval. */
  readonly scaleInterval?: boolean;
  readonly onCatch?: (error: unknown) => void;
  readonly onRetry?: (error: unknown) => void;
  readonly retryIf?: (error: unknown) => boolean;
}

/** The shared preset for reads: every failure is repeated, a time-out too. Copy it and add an `onRetry` that logs. */
export const defaultRetryOptions: RetryOptions = {};

/** The preset for the few writes that repeat: never after a failure that leaves open whether the server acted. */
export const writeRetryOptions: RetryOptions = { retryIf: (error) => !mayHaveArrived(error) };

/** After the first failure. */
export const USUAL_RETRIES = 3;

export function retryWithBackoff<T>(options: RetryOptions = {}): MonoTypeOperatorFunction<T> {
  const {
    maxAttempts = USUAL_RETRIES,
    interval = 1_000,
    scaleInterval = true,
    onCatch,
    onRetry,
    retryIf = () => true,
  } = options;
  return retry({
    delay: (error: unknown, count) => {
      onCatch?.(error);
      if (count > maxAttempts || !retryIf(error)) return throwError(() => error);
      return timer(scaleInterval ? count * interval : interval).pipe(tap(() => onRetry?.(error)));
    },
  });
}

/**
 * Whether the server may have carried out what it was asked, although no readable answer came: a time-out, a cut
 * connection, a gateway that gave up on the service behind it, a success whose body can't be read.
 */
export function mayHaveArrived(error: unknown): boolean {
  if (!(error instanceof HttpErrorResponse)) return true;
  return error.status < 400 || error.status === 502 || error.status === 504;
}

/** A change of which nobody knows what became. A refusal that comes with a good status is an answer like any other. */
export const isUnanswered = (error: unknown): boolean =>
  (error instanceof HttpErrorResponse || error instanceof Error) && mayHaveArrived(error);

/** What isn't there or isn't allowed is an answer: another try would get the same. */
export const isFinalAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && (error.status === 403 || error.status === 404);
