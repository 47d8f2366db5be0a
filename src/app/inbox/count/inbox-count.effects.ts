import {
  EnvironmentInjector,
  EnvironmentProviders,
  Injectable,
  createEnvironmentInjector,
  inject,
} from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { Store, createSelector } from '@ngrx/store';
import {
  EMPTY,
  asapScheduler,
  catchError,
  distinctUntilChanged,
  filter,
  map,
  merge,
  observeOn,
  of,
  startWith,
  switchMap,
} from 'rxjs';
import { AppPlatformResume, provideSlices } from '../../core/app-state';
import { InboxApiService } from '../../core/changes/inbox-api.service';
import { InboxPageItemActionComplete, InboxPageReloadItems } from '../../core/changes/inbox-item.actions';
import { RouterNavigated } from '../../core/navigation/navigation.actions';
import { AuthDataService } from '../../core/session/session';
import { INBOX_PAGE } from '../inbox.pages';
import { INBOX_FEATURE, selectInboxCount } from '../todo-count';
import {
  LoadInboxTodoCount,
  LoadInboxTodoCountFail,
  LoadInboxTodoCountSuccess,
  inboxCountReducer,
} from './inbox-count.state';

/** How much waits for the user, from the first page on. */
@Injectable()
export class InboxCountEffects {
  private readonly actions$ = inject(Actions);
  private readonly inbox = inject(InboxApiService);
  private readonly session = inject(AuthDataService);
  private readonly hasFailed = inject(Store).selectSignal(createSelector(selectInboxCount, (count) => !!count?.error));
  private readonly changes$ = merge(
    this.actions$.pipe(ofType(AppPlatformResume, InboxPageItemActionComplete, InboxPageReloadItems)),
    this.actions$.pipe(
      ofType(RouterNavigated),
      filter(
        ({ payload: { routerState } }) =>
          // no page offers another try for it
          this.hasFailed() ||
          // the list is loaded anew where the count has changed: others decide, too
          routerState.componentTree.some(({ component }) => component === INBOX_PAGE),
      ),
    ),
  );

  readonly keepTodoCount$ = createEffect(() =>
    this.session.getIsLoggedIn().pipe(
      distinctUntilChanged(),
      switchMap((isLoggedIn) =>
        // these effects come late: the one below has to listen before this one speaks
        isLoggedIn ? this.changes$.pipe(startWith(null), observeOn(asapScheduler)) : EMPTY,
      ),
      map(() => LoadInboxTodoCount()),
    ),
  );

  /** switchMap: the newest answer counts. */
  readonly loadTodoCount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(LoadInboxTodoCount),
      switchMap(() =>
        this.inbox.getTodoCount().pipe(
          map((payload) => LoadInboxTodoCountSuccess({ payload })),
          catchError((payload: unknown) => of(LoadInboxTodoCountFail({ payload }))),
        ),
      ),
    ),
  );
}

export const provideInboxCount = (): EnvironmentProviders[] => [
  provideSlices(INBOX_FEATURE, { count: inboxCountReducer }),
  provideEffects(InboxCountEffects),
];
/** It stands beside the inbox's tab. */
export const startInboxCount = (injector: EnvironmentInjector): EnvironmentInjector =>
  createEnvironmentInjector([provideInboxCount()], injector);
