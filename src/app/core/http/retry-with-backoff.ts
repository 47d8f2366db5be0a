import { MonoTypeOperatorFunction, retry, throwError, timer } from 'rxjs';
import { tap } from 'rxjs';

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

/** The shared preset for reads. Copy it and add an `onRetry` that logs. */
export const defaultRetryOptions: RetryOptions = {};

export function retryWithBackoff<T>(options: RetryOptions = {}): MonoTypeOperatorFunction<T> {
  const { maxAttempts = 3, interval = 1_000, scaleInterval = true, onCatch, onRetry, retryIf = () => true } = options;
  return retry({
    delay: (error: unknown, count) => {
      onCatch?.(error);
      if (count > maxAttempts || !retryIf(error)) return throwError(() => error);
      return timer(scaleInterval ? count * interval : interval).pipe(tap(() => onRetry?.(error)));
    },
  });
}
