import { HttpErrorResponse } from '@angular/common/http';
import { MonoTypeOperatorFunction, retry, tap, throwError, timer } from 'rxjs';
import { isProblem } from './problem-details';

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
  return !(error instanceof HttpErrorResponse) || isOpen(error.status);
}
const isOpen = (status: number): boolean => status < 400 || status === 502 || status === 504;

/** For servers that refuse with a good status. */
export class Refusal extends Error {
  override readonly name = 'Refusal';

  constructor(
    /** For the log. */
    message: string,
    /** What the server says to the user. */
    readonly words?: string,
  ) {
    super(message);
  }
}

/** Errors by which a server has said no. */
const REFUSALS = new Set(['Refusal', 'CombinedGraphQLErrors']);

/** Whether nobody knows what became of a change. What a server says of a problem that it has found is an answer. */
export function isUnanswered(error: unknown): boolean {
  if (error instanceof HttpErrorResponse || isProblem(error)) return isOpen(error.status);
  return error instanceof Error && !REFUSALS.has(error.name);
}

/** What isn't there or isn't allowed is an answer: another try would get the same. */
export const isFinalAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && (error.status === 403 || error.status === 404);
