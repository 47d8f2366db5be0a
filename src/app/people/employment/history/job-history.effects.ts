/*
 * Turns visits to the employment and history pages into requests for a person's job history, and
 * the outcomes into actions for the store. A visit to a history page becomes an action with the id
 * from the address; from it a missing profile is fetched, feature flags are loaded and the history
 * is requested, the last only if the kept entry calls for it and the viewer has the right. A
 * decided termination reloads a history that is already kept, and a reset of the people state
 * empties them all.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import {
  Observable,
  catchError,
  distinctUntilChanged,
  filter,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { getInboxPendingWFItemsCountById } from '../../../core/changes/pending-workflow.state';
import { personPageActions } from '../../../core/employee-data/people/employee.actions';
import { EmployeeDataService, PeopleResetActions } from '../../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { isOfToday } from '../../../core/lists/kept-day';
import { newestOfEach } from '../../../core/lists/of-each';
import { LoggerService } from '../../../core/logging/logger.service';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { AuthDataService } from '../../../core/session/session';
import { PeopleConstants } from '../../people-constants';
import { VIEW_HISTORY } from '../employment-rights';
import { EMPLOYMENT_HISTORY_PAGE, JOB_HISTORY_DETAIL_PAGE, JOB_HISTORY_PAGE } from '../employment.pages';
import { TerminationDecided } from '../job-data/employment.actions';
import * as actions from './job-history.actions';
import { PellixJobHistoryService } from './job-history.service';
import { JobHistoryEntry, getJobHistoryByEmployeeId } from './job-history.state';

/**
 * The const tuple keeps the type of each action creator when it is spread into ofType, so the
 * effects below can read payload.id without a cast.
 */
const HISTORY_PAGES = [
  actions.JobHistoryPageNavigated,
  actions.EmploymentHistoryPageNavigated,
  actions.JobHistoryDetailPageNavigated,
] as const;

/**
 * An entry that failed with 403 doesn't count as outdated, while one that failed with 500 does.
 * Without an error the day alone decides.
 */
const FORBIDDEN = 403;
/** A visit asks again, unless it would be refused again. */
const isOutdated = ({ error, day }: JobHistoryEntry): boolean =>
  error ? (error as { readonly status?: unknown }).status !== FORBIDDEN : !isOfToday({ day });

@Injectable()
export class JobHistoryEffects {
  /**
   * The injected fields must stay above the effects: createEffect calls its function while the
   * fields are being initialised, and actions$ is read there.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly history = inject(PellixJobHistoryService);
  private readonly employees = inject(EmployeeDataService);
  private readonly rights = inject(PersonRights);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);

  readonly navigatedToJobHistory$ = this.onPage(JOB_HISTORY_PAGE, actions.JobHistoryPageNavigated);
  readonly navigatedToEmploymentHistory$ = this.onPage(EMPLOYMENT_HISTORY_PAGE, actions.EmploymentHistoryPageNavigated);
  readonly navigatedToJobHistoryDetail$ = this.onPage(JOB_HISTORY_DETAIL_PAGE, actions.JobHistoryDetailPageNavigated);

  /**
   * Only the first profile value counts, because of take(1): the effect acts on what is there at
   * the visit and doesn't go on watching the profile. What comes out is an empty profile and no
   * action, hence dispatch: false.
   */
  readonly loadProfileIfMissingForJobHistory$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(...HISTORY_PAGES),
        mergeMap(({ payload: { id } }) =>
          this.employees.getPxProfile(id).pipe(
            take(1),
            filter((profile) => !profile),
            tap(() => this.employees.loadEmployee(id)),
          ),
        ),
      ),
    { dispatch: false },
  );
  /**
   * The address may say "myself", so the id is resolved before the flags are asked for. A newer
   * visit drops a resolution that is still under way.
   */
  readonly loadEmployeeFFsForJobHistory$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(...HISTORY_PAGES),
        switchMap(({ payload }) => this.rights.wholeId(payload.id)),
        tap((id) =>
          this.flags.loadEmployeeFeatureFlags(id, [
            flag.CORE_TEAM_JOB_HISTORY_SUMMARY,
            flag.CORE_TEAM_JOB_HISTORY_SALARY_DETAILS,
            flag.CORE_TEAM_JOB_HISTORY_JOB_DETAILS,
          ]),
        ),
      ),
    { dispatch: false },
  );

  /**
   * A new visit ends the watch on the person before, through the outer switchMap. The takeUntil
   * has to stay inside it: there a logout ends just the current watch, whereas on the outer stream
   * it would complete the effect, and later visits would load nothing.
   */
  readonly getEmployeeJobHistoryIfNotLoadedAndHasPermissions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(personPageActions.navigatedToEmployment, personPageActions.navigatedToPersonHub, ...HISTORY_PAGES),
      switchMap(({ payload }) =>
        this.rights.wholeId(payload.id).pipe(
          switchMap((id) => this.whenNeeded(id)),
          // the next user must not load what this one was looking at
          takeUntil(this.session.onLogoutOrTenantCleared()),
        ),
      ),
      map((id) => actions.LoadEmployeeJobHistory({ payload: { id } })),
    ),
  );

  // of each person the newest answer counts: a history that is left out would never end its load
  readonly getEmployeeJobHistory$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadEmployeeJobHistory),
      newestOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id } }) =>
          this.history.getEmployeeJobHistory(id).pipe(
            map((jobHistory) => actions.LoadEmployeeJobHistorySuccess({ payload: { id, jobHistory } })),
            catchError((error: unknown) => {
              this.logger.error('Error: Unable to get employee job history', { error });
              // Caught within the request's own stream, a failure becomes an ordinary action and
              // the effect goes on listening. Without that action the entry would keep loading:
              // true.
              return of(actions.LoadEmployeeJobHistoryFail({ payload: { id, error } }));
            }),
          ),
      ),
    ),
  );

  /** One that has been shown lacks the end of the employment. */
  readonly reloadAfterTermination$ = createEffect(() =>
    this.actions$.pipe(
      ofType(TerminationDecided),
      concatLatestFrom(({ payload }) => this.store.select(getJobHistoryByEmployeeId({ employeeId: payload.id }))),
      filter(([, history]) => !!history?.jobHistory),
      map(([{ payload }]) => actions.LoadEmployeeJobHistory({ payload })),
    ),
  );

  /**
   * The inject call works here because createEffect runs this function during construction, within
   * the injection context.
   */
  readonly resetData$ = createEffect(() =>
    inject(PeopleResetActions).onResetPeopleState().pipe(map(actions.ResetJobHistory)),
  );

  /** When the page is opened, and again when the history disappears while it is there. */
  private whenNeeded(id: string): Observable<string> {
    const key = { employeeId: id, jobCode: PeopleConstants.JobPosition };
    // The index `at` is 0 for the entry found at the visit. With 2 items waiting and nothing
    // loading, that one gives true and a load starts; the entries that follow have a higher index
    // and give false, although the 2 still wait, so the load doesn't repeat itself. Only an entry
    // that is gone gives true later on, as after a reset. distinctUntilChanged holds back a
    // repeated true, so that one absence asks once.
    return this.store.select(getJobHistoryByEmployeeId({ employeeId: id })).pipe(
      // what waited at the last visit may have been approved since
      concatLatestFrom(() => this.store.select(getInboxPendingWFItemsCountById(key))),
      // only a visit asks again after a failure: a server that fails would be asked without end
      map(([entry, waiting], at) => !entry || (at === 0 && !entry.loading && (isOutdated(entry) || !!waiting))),
      distinctUntilChanged(),
      filter(Boolean),
      switchMap(() => this.rights.has(id, VIEW_HISTORY).pipe(take(1))),
      filter(Boolean),
      map(() => id),
    );
  }

  /**
   * A method and not an arrow function in a field, so it already exists when the initialisers
   * above call it. The id is passed on as the address has it; the effects that need the complete
   * one resolve it themselves.
   */
  private onPage(pageId: string, toAction: (page: { readonly payload: { readonly id: string } }) => Action) {
    return createEffect(() =>
      this.actions$.pipe(
        navigatedToPage(pageId),
        map(({ params }) => toAction({ payload: { id: String(params['id']) } })),
      ),
    );
  }
}
