import { Action } from '@ngrx/store';
import { Observable, OperatorFunction, map, switchMap, withLatestFrom } from 'rxjs';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { HrsdPage } from './hrsd.records';

export type PageAfter<T> = HrsdPage<T> & { readonly after: string | null };

/** Replaces where an effect reads the cursor of the next page. */
export interface NextCursor {
  readonly selectNextCursor?: Observable<string | null>;
}

interface PageSteps<Asked, Item> {
  readonly ask: (asked: Asked, cursor: string | null) => Observable<HrsdPage<Item>>;
  readonly success: (page: PageAfter<Item>, asked: Asked) => Action;
  readonly fail: (error: unknown, asked: Asked) => Action;
  /** Logged with the failure. */
  readonly failure: string;
}

/** One page of a list. The caller catches nothing: a failure ends as an action, and the effect lives on. */
export const loadPage = <Asked, Item>(
  logger: LoggerService,
  { ask, success, fail, failure }: PageSteps<Asked, Item>,
  asked: Asked,
  after: string | null = null,
): Observable<Action> =>
  ask(asked, after).pipe(
    map((page) => success({ ...page, after }, asked)),
    failAs(logger, failure, (error) => fail(error, asked)),
  );

/** The page after those that are there. Whoever scrolls on while one is on its way gets only the later answer. */
export const loadNextPage = <Asked, Item>(
  logger: LoggerService,
  nextCursor$: Observable<string | null>,
  steps: PageSteps<Asked, Item>,
): OperatorFunction<{ readonly payload: Asked }, Action> => {
  return (triggers) =>
    triggers.pipe(
      withLatestFrom(nextCursor$),
      switchMap(([{ payload }, cursor]) => loadPage(logger, steps, payload, cursor)),
    );
};
