/*
 * Turns page openings and store changes into requests, and their answers into actions. Opening a
 * page of the product asks for the user, the locale and the rights of its form when they are
 * missing; the reducers in the context state store the answers, and the checks here read that
 * state back to avoid repeated requests. A second class looks after people: names come from a
 * lookup or an inbox item, and a watcher on the store then fetches HR ids for those still
 * unmatched.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, exhaustMap, filter, from, map, mergeMap, of } from 'rxjs';
import { InboxNavigatedToItemDetail } from '../../../core/changes/inbox-item.actions';
import { failureKind } from '../../../core/errors/failure-kind';
import { LoggerService } from '../../../core/logging/logger.service';
import { AuthDataService } from '../../../core/session/session';
import { SelmoEmployeesApiService } from '../foundation/selmo-employees-api.service';
import { SelmoEmployeeLookup, SelmoForm } from '../foundation/selmo-records';
import { SelmoUserApiService } from '../foundation/selmo-user-api.service';
import {
  SelmoActions,
  SelmoApiActions as api,
  SelmoEmployeeApiActions as employeeApi,
  SelmoEmployeeInboxActions,
  SelmoPageActions,
  SelmoTimesheetDayInit,
  isFormMissing,
  selectSelmoAccessibleElements,
  selectSelmoUser,
  selectSelmoUserLocale,
  selectUnmatchedEmployeeIds,
} from './selmo-context.state';

/** The pages that show the product, and the form whose rights each needs. */
const selmoPagesToAccessibleElementForms: Readonly<Record<string, string>> = {
  [SelmoPageActions.navigatedToSELMOTimeClock.type]: SelmoForm.HOME_CLOCKS,
  [SelmoPageActions.navigatedToSELMOTimeOffCalendar.type]: SelmoForm.TIME_OFF_CALENDAR,
  [SelmoPageActions.navigatedToSELMOTimesheet.type]: SelmoForm.TIMESHEET,
  [SelmoPageActions.navigatedToSELMOTeamTimesheets.type]: SelmoForm.TIMESHEET,
  [SelmoTimesheetDayInit.type]: SelmoForm.TIMESHEET,
  [SelmoPageActions.navigatedToSELMOSchedule.type]: SelmoForm.SCHEDULE,
  [SelmoPageActions.navigatedToSELMOTeamSchedule.type]: SelmoForm.SCHEDULE,
};
const TIME_OFF_APPROVAL = 'selmo.timeoff-request-approve';
interface InboxApproval {
  readonly employeeLookup?: SelmoEmployeeLookup;
}
/**
 * The table decides twice: which actions count as opening a page, and which form's rights are
 * fetched. An entry there is enough for a new page to get user, locale and rights.
 */
const isSelmoPage = ({ type }: Action): boolean => type in selmoPagesToAccessibleElementForms;

@Injectable()
export class SelmoUserContextEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoUserApiService);
  private readonly logger = inject(LoggerService);
  private readonly session = inject(AuthDataService);

  /**
   * One missing half is enough: with the user known and the locale not, loadUserContext still asks
   * for both.
   */
  readonly loadUserContextOnSelmoPages$ = createEffect(() =>
    this.actions$.pipe(
      filter(isSelmoPage),
      concatLatestFrom(() => [this.store.select(selectSelmoUser), this.store.select(selectSelmoUserLocale)]),
      filter(([, user, userLocale]) => !user || !userLocale),
      map(() => SelmoActions.loadUserContext()),
    ),
  );
  readonly loadUserContext$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SelmoActions.loadUserContext),
      mergeMap(() => [api.loadUser(), api.loadUserLocale()]),
    ),
  );
  /** exhaustMap, here and below: whoever needs it asks, one request answers all. */
  readonly loadUser$ = createEffect(() =>
    this.actions$.pipe(
      ofType(api.loadUser),
      exhaustMap(() =>
        this.api.getCurrentUser(true).pipe(
          map((user) => api.loadUserSuccess({ payload: { user } })),
          catchError((err: unknown) => this.fail('User', err, api.loadUserFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  /**
   * catchError sits inside the inner pipe, as in loadUser$: there it ends just this request, while
   * on the outer pipe it would end the effect, and later asks would go unheard.
   */
  readonly loadUserLocale$ = createEffect(() =>
    this.actions$.pipe(
      ofType(api.loadUserLocale),
      exhaustMap(() =>
        this.api.getUserLocale().pipe(
          map((userLocale) => api.loadUserLocaleSuccess({ payload: { userLocale } })),
          catchError((err: unknown) => this.fail('User Locale', err, api.loadUserLocaleFail({ payload: { err } }))),
        ),
      ),
    ),
  );

  /**
   * Pages can share a form: if the team timesheets are opened after the timesheet, TIMESHEET is
   * already loading or loaded, and no second request goes out.
   */
  readonly initLoadAccessibleElements$ = createEffect(() =>
    this.actions$.pipe(
      filter(isSelmoPage),
      map(({ type }) => selmoPagesToAccessibleElementForms[type]),
      concatLatestFrom(() => this.store.select(selectSelmoAccessibleElements)),
      filter(([formName, forms]) => isFormMissing(forms, formName)),
      map(([formName]) => api.loadAccessibleElements({ payload: { formName } })),
    ),
  );
  /**
   * mergeMap lets different forms load side by side; exhaustMap would drop a second form while the
   * first is under way. Nothing here stops a double request for the same form, so whoever
   * dispatches has to ask isFormMissing first.
   */
  readonly loadAccessibleElements$ = createEffect(() =>
    this.actions$.pipe(
      ofType(api.loadAccessibleElements),
      mergeMap(({ payload: { formName } }) =>
        this.api.getAccessibleElementsForSingleForm(formName).pipe(
          map((accessibleElements) => api.loadAccessibleElementsSuccess({ payload: { formName, accessibleElements } })),
          catchError((error: unknown) =>
            this.fail('Accessible Elements', error, api.loadAccessibleElementsFail({ payload: { formName, error } })),
          ),
        ),
      ),
    ),
  );

  /**
   * Both clears are needed, since each resets slices that the other leaves alone; the time clock,
   * too, waits for clearAllData. With one missing, some of the last user's data would stay in the
   * store.
   */
  readonly logout$ = createEffect(() =>
    this.session.onLogout().pipe(mergeMap(() => [SelmoActions.clearData(), SelmoActions.clearAllData()])),
  );

  /**
   * Turns a caught error into the actions that follow it. The given Fail action goes first, so the
   * load is marked as failed; a 'no right' failure adds errorDetected. The stream then completes,
   * which frees exhaustMap for the next ask.
   */
  private fail(what: string, error: unknown, failed: Action): Observable<Action> {
    this.logger.info(`SelmoUserContextEffects: Error loading ${what}`, { error });
    return from(failureKind(error) === 'no right' ? [failed, SelmoActions.errorDetected()] : [failed]);
  }
}

/** What people are called, and who they are for HR, where their photos are. */
@Injectable()
export class SelmoEmployeesEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(SelmoEmployeesApiService);

  readonly getEmpLookup$ = createEffect(() =>
    this.actions$.pipe(
      ofType(api.loadEmployeeLookup),
      mergeMap(({ payload: { empName } }) => {
        // One text for both ways to fail: a request that breaks, and an answer without an entry
        // under the name asked for.
        const error = 'Could not retrieve employee lookup.';
        return this.api.getEmployeeLookup(empName).pipe(
          map((lookups) =>
            lookups?.[empName]
              ? api.loadEmployeeLookupSuccess({ payload: { empName, employeeLookups: [lookups[empName]] } })
              : api.loadEmployeeLookupFail({ payload: { empName, error } }),
          ),
          catchError(() => of(api.loadEmployeeLookupFail({ payload: { empName, error } }))),
        );
      }),
    ),
  );
  /** The inbox knows who asks: their name stands at once on the page where the request is decided. */
  readonly navigatedToItemDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(InboxNavigatedToItemDetail),
      filter(({ payload: { item } }) => item.source === TIME_OFF_APPROVAL),
      map(({ payload: { item } }) => (item.payload as InboxApproval | undefined)?.employeeLookup),
      filter((employeeLookup) => employeeLookup !== undefined),
      map((employeeLookup) => SelmoEmployeeInboxActions.loadEmployeeFromInboxSuccess({ payload: { employeeLookup } })),
    ),
  );
  /**
   * Follows the store instead of an action, so people are matched wherever their names came from.
   * The loop ends because a success writes an entry for each id asked, found or not, which takes
   * it off the unmatched list. A failure changes no state, so it doesn't set off the next request
   * by itself.
   */
  readonly getEeidsForSelmoEmployeeLookups$ = createEffect(() =>
    this.store.select(selectUnmatchedEmployeeIds).pipe(
      filter((ids) => ids.length > 0),
      map((ids) => employeeApi.getEmployeeEEIDsAndCOIDs({ payload: { ids } })),
    ),
  );
  /**
   * An empty list still counts as an answer: it is truthy and goes out as a success, and the
   * reducer then records null for the ids asked.
   */
  readonly getEeids$ = createEffect(() =>
    this.actions$.pipe(
      ofType(employeeApi.getEmployeeEEIDsAndCOIDs),
      mergeMap(({ payload: { ids } }) =>
        this.api.getEeidCoidForEmpIds(ids).pipe(
          map((response) =>
            response
              ? employeeApi.getEmployeeEEIDsAndCOIDsSuccess({ payload: { ids, response } })
              : employeeApi.getEmployeeEEIDsAndCOIDsFail({
                  payload: { ids, error: 'Could not retrieve eeid/coids.' },
                }),
          ),
        ),
      ),
    ),
  );
}
