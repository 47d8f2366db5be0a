/*
 * Brings two things into the store for the signed-in employee: the ids of the forms that wait for
 * an answer, and the manager to call. A visit to the home page dispatches loadFormIdsIfStale,
 * which becomes loadFormIds only if the stored entry allows it. The form page and the thanks page
 * dispatch loadManagerInfo when no usable entry is there. Both loads pass whileAllowed and end in
 * a success or failure action, which the reducer files under the employee id.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  Observable,
  asapScheduler,
  catchError,
  filter,
  map,
  mergeMap,
  observeOn,
  of,
  switchMap,
  take,
  takeUntil,
  throwError,
} from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PeopleResetActions } from '../../core/employee-data/people/employee-data.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { newestOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { AuthDataService } from '../../core/session/session';
import { EmployeeManagerService } from './employee-manager.service';
import { WorkforceContinuityApiService } from './workforce-continuity-api.service';
import { CHECK_IN_PAGE, CHECK_IN_THANKS_PAGE } from './workforce-continuity.pages';
import { selectFormIdsState, selectManagerInfoState, workforceContinuityActions } from './workforce-continuity.state';

/** Form ids are fresh for so long, in ms. */
const FRESH = 5_000;
/** The form, and the page that thanks for it: whoever reloads that one has nobody to call otherwise. */
const PAGES = [CHECK_IN_PAGE, CHECK_IN_THANKS_PAGE] as const;

@Injectable()
export class WorkforceContinuityEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(WorkforceContinuityApiService);
  private readonly managers = inject(EmployeeManagerService);
  private readonly myself = inject(MyselfDataService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly session = inject(AuthDataService);

  /**
   * The error is caught inside the inner stream, so a failed request ends only itself and the
   * effect goes on listening for the next action.
   */
  readonly getFormIdsByEmployeeId$ = createEffect(() =>
    this.actions$.pipe(
      ofType(workforceContinuityActions.loadFormIds),
      newestOfEach(
        ({ employeeId }) => employeeId,
        ({ employeeId }) =>
          this.whileAllowed(this.api.getWorkforceContinuityFormIdsByEmployeeId(employeeId)).pipe(
            map((forms) => workforceContinuityActions.loadFormIdsSuccess({ employeeId, forms })),
            catchError((error: unknown) => {
              // A 403 is kept as an answer, so later visits don't ask again. Any other failure,
              // the error of whileAllowed included, isn't kept, and the next visit may try once
              // more.
              const cache = error instanceof HttpErrorResponse && error.status === 403;
              return of(workforceContinuityActions.loadFormIdsFailure({ employeeId, error, cache }));
            }),
          ),
      ),
    ),
  );

  /**
   * Looks at the entry once and decides. No entry counts as loaded at 0 and goes through; a
   * success 5000 ms old is held back, one of 5001 ms goes through. An error with loadedOn, as
   * after a 403, is held back at any age, while an error without it goes through at once. A
   * running load leaves no mark in the entry, so it holds nothing back here.
   */
  readonly getFormsIdsByEmployeeIfNotLoadedTTL$ = createEffect(() =>
    this.actions$.pipe(
      ofType(workforceContinuityActions.loadFormIdsIfStale),
      mergeMap(({ employeeId }) =>
        this.store.select(selectFormIdsState({ employeeId })).pipe(
          take(1),
          filter((entry) => (!entry?.error || !entry.loadedOn) && Date.now() - (entry?.loadedOn ?? 0) > FRESH),
          map(() => workforceContinuityActions.loadFormIds({ employeeId })),
        ),
      ),
    ),
  );

  /**
   * Takes the id once per visit, so a later change of the employee data doesn't start a check by
   * itself.
   */
  readonly getFormIdsByEmployeeIdsOnNavigationToHomePage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(HOME_PAGE),
      switchMap(() => this.myself.getMyId().pipe(take(1))),
      map((employeeId) => workforceContinuityActions.loadFormIdsIfStale({ employeeId })),
    ),
  );

  /** The page that thanks for the answers offers to call the manager. */
  readonly getManagersOnNavigationToFormPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAGES),
      switchMap(() =>
        this.myself.getMyId().pipe(
          take(1),
          switchMap((employeeId) =>
            this.store.select(selectManagerInfoState({ employeeId })).pipe(
              // a sign-out empties the store first, and is told right after
              observeOn(asapScheduler),
              filter((entry) => !entry || !!entry.error),
              take(1),
              map(() => workforceContinuityActions.loadManagerInfo({ employeeId })),
            ),
          ),
          takeUntil(this.session.onLogoutOrTenantCleared()),
        ),
      ),
    ),
  );

  /**
   * The employeeId only says where the answer is filed; the request itself takes none. While the
   * entry is loading, a further visit to one of the pages waits on it, and asks again if the load
   * fails.
   */
  readonly getManagerInfoForMyselfApi$ = createEffect(() =>
    this.actions$.pipe(
      ofType(workforceContinuityActions.loadManagerInfo),
      mergeMap(({ employeeId }) =>
        this.whileAllowed(this.managers.getMManagerInfoMyselfFromApis()).pipe(
          map((manager) => workforceContinuityActions.loadManagerInfoSuccess({ employeeId, manager })),
          catchError((error: unknown) => of(workforceContinuityActions.loadManagerInfoFailure({ employeeId, error }))),
        ),
      ),
    ),
  );

  /**
   * Emptying the entries also drops a kept 403, so the next visit to the home page asks afresh.
   */
  readonly clearData$ = createEffect(() =>
    inject(PeopleResetActions)
      .onResetPeopleState()
      .pipe(map(() => workforceContinuityActions.clearWorkforceContinuityData())),
  );

  /**
   * Subscribes to the request only when the flag is on; otherwise the caller's catchError turns
   * the error into a failure action. Without take(1) a later change of the flag would cancel the
   * request or send it again.
   */
  private whileAllowed<T>(request: Observable<T>): Observable<T> {
    return this.flags.isOn(flag.CORE_WORKFORCE_CONTINUITY).pipe(
      take(1),
      switchMap((isOn) => (isOn ? request : throwError(() => new Error('No access error')))),
    );
  }
}
