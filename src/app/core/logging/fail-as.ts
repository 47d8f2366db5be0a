import { Action } from '@ngrx/store';
import { EMPTY, Observable, OperatorFunction, catchError, of } from 'rxjs';
import { LogOptions, LoggerService } from './logger.service';

/**
 * A request that fails is logged, and goes on as the action that tells of it: the effect lives on. Without an action only
 * the log knows.
 */
export const failAs = <T, F extends Action = never>(
  logger: LoggerService,
  text: string,
  toAction?: (error: unknown) => F,
  context?: LogOptions['context'],
): OperatorFunction<T, T | F> =>
  catchError((error: unknown): Observable<F> => {
    logger.info(text, { error, context });
    // where the store holds the error, none would mean that nothing failed
    return toAction ? of(toAction(error ?? true)) : EMPTY;
  });
