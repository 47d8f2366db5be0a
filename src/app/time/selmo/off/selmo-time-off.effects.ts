import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { isOfToday } from '../../../core/lists/kept-day';
import { newestOfEach } from '../../../core/lists/of-each';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { paramsOf } from '../../../core/navigation/params-of';
import { TIME_OFF_PAGE } from '../../shared/off/time-off.pages';
import { runLoads } from '../../shared/run-loads';
import { SelmoErrorHandler } from '../foundation/selmo-error-handler';
import { SelmoTimeOffApiService } from './selmo-time-off-api.service';
import { SelmoTimeOffRefusal, takenOnly } from './selmo-time-off-refusal';
import { SELMO_REQUEST_PAGE } from './selmo-time-off.pages';
import { SelmoTimeOffActions as actions, selectSelmoTimeOff } from './selmo-time-off.state';

/** The user's own time off. */
@Injectable()
export class SelmoTimeOffRequestsEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly api = inject(SelmoTimeOffApiService);
  private readonly errors = inject(SelmoErrorHandler);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;
  private readonly ownChange = { inTurnWith: 'own Selmo time off', lookAt: 'pellix.Requests' } as const;

  /** What was loaded yesterday shows yesterday's balance. */
  readonly refreshOfAnotherDay$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_OFF_PAGE),
      concatLatestFrom(() => this.store.select(selectSelmoTimeOff)),
      filter(([, { requests, balanceMetrics }]) =>
        [requests, balanceMetrics].some((kept) => kept.loaded && !isOfToday(kept)),
      ),
      map(() => actions.refreshSelmoTimeOff()),
    ),
  );
  readonly refreshSelmoTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshSelmoTimeOff),
      switchMap(() =>
        runLoads(
          this.actions$,
          [
            {
              begin: actions.loadSelmoTimeOffTypes(),
              ends: [actions.loadSelmoTimeOffTypesSuccess, actions.loadSelmoTimeOffTypesFail],
            },
            {
              begin: actions.loadSelmoBalances({ payload: { page: 1 } }),
              ends: [actions.loadSelmoBalancesSuccess, actions.loadSelmoBalancesFail],
            },
            {
              begin: actions.loadSelmoRequests({ payload: { page: 1 } }),
              ends: [actions.loadSelmoRequestsSuccess, actions.loadSelmoRequestsFail],
            },
          ],
          actions.refreshSelmoTimeOffComplete(),
        ),
      ),
    ),
  );
  /** The figure on the hub follows what changes the balances. */
  readonly refreshBalanceForType$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        actions.refreshSelmoTimeOff,
        actions.createSelmoTimeOffRequestSuccess,
        actions.createSelmoTimeOffRequestFail,
        actions.cancelSelmoTimeOffRequestDaysComplete,
      ),
      concatLatestFrom(() => this.store.select(selectSelmoTimeOff)),
      mergeMap(([, { balancesForType }]) =>
        Object.keys(balancesForType)
          .map((key) => ({ start: key.slice(0, 10) as CalendarDay, type: key.slice(11) }))
          .filter(({ start }) => start === today())
          .map((payload) => actions.loadSelmoBalanceForType({ payload })),
      ),
    ),
  );

  readonly loadTypes$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTimeOffTypes),
      switchMap(() =>
        this.api.getTypes().pipe(
          map((payload) => actions.loadSelmoTimeOffTypesSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadSelmoTimeOffTypesFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  /** mergeMap: each answer has a place of its own. Where a change asks again, below, the newest of each counts. */
  readonly loadReasons$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTimeOffReasons),
      mergeMap(({ payload: { typeName } }) =>
        this.api.getReasons(typeName).pipe(
          map((reasons) => actions.loadSelmoTimeOffReasonsSuccess({ payload: { typeName, reasons } })),
          catchError((error: unknown) => of(actions.loadSelmoTimeOffReasonsFail({ payload: { typeName, error } }))),
        ),
      ),
    ),
  );
  readonly loadBalanceForType$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoBalanceForType),
      newestOfEach(
        ({ payload }) => `${payload.start} ${payload.type}`,
        ({ payload }) =>
          this.api.getBalanceForType(payload.type, payload.start).pipe(
            map((balance) => actions.loadSelmoBalanceForTypeSuccess({ payload: { ...payload, balance } })),
            catchError((error: unknown) => of(actions.loadSelmoBalanceForTypeFail({ payload: { ...payload, error } }))),
          ),
      ),
    ),
  );
  readonly loadBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoBalances),
      newestOfEach(
        ({ payload }) => payload.empName ?? '',
        ({ payload: { empName, page } }) =>
          this.api.getBalances(this.rowsOf(page), empName).pipe(
            map((answer) => {
              const hasMore = answer.balances.length === this.pageSize;
              return actions.loadSelmoBalancesSuccess({ payload: { ...answer, empName, page, hasMore } });
            }),
            catchError((error: unknown) => of(actions.loadSelmoBalancesFail({ payload: { empName, error } }))),
          ),
      ),
    ),
  );

  /** switchMap: the newest answer counts. */
  readonly selmoApiLoadTimeOffRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoRequests),
      switchMap(({ payload: { page } }) =>
        this.api.getRequests(this.rowsOf(page)).pipe(
          map((requests) => {
            const hasMore = requests.length === this.pageSize;
            return actions.loadSelmoRequestsSuccess({ payload: { page, requests, hasMore } });
          }),
          catchError((error: unknown) => of(actions.loadSelmoRequestsFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly navigatedToTimeOffRequestDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(SELMO_REQUEST_PAGE),
      map(paramsOf({ id: Number })),
      map((payload) => actions.loadSelmoRequestById({ payload })),
    ),
  );
  readonly selmoApiLoadTimeOffRequestsById$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoRequestById),
      newestOfEach(
        ({ payload }) => String(payload.id),
        ({ payload: { id } }) =>
          this.api.getRequest(id).pipe(
            map((request) => actions.loadSelmoRequestByIdSuccess({ payload: { id, request } })),
            catchError((error: unknown) => of(actions.loadSelmoRequestByIdFail({ payload: { id, error } }))),
          ),
      ),
    ),
  );

  readonly createTimeOffRequest$ = this.changes.on(actions.createSelmoTimeOffRequest, ({ payload: body }) => ({
    ...this.ownChange,
    send: () => this.api.createRequest(body).pipe(takenOnly(this.errors)),
    saved: 'mobile.time.timeoff.requestSubmitted',
    // the form shows what the server says
    refused: (error) => (error instanceof SelmoTimeOffRefusal ? null : 'mobile.core.error'),
    loadAnew: () => this.ownLists(),
    onSaved: () => actions.createSelmoTimeOffRequestSuccess(),
    onFailed: (error) =>
      error instanceof SelmoTimeOffRefusal
        ? actions.selmoTimeOffRequestCreateResponse({ payload: { response: error.response } })
        : actions.createSelmoTimeOffRequestFail({ payload: { error } }),
  }));
  readonly selmoApiCancelTimeOffRequestDays$ = this.changes.on(
    actions.cancelSelmoTimeOffRequestDays,
    ({ payload: { id, dayIds } }) => ({
      ...this.ownChange,
      send: () => this.api.cancelDays(id, dayIds).pipe(takenOnly(this.errors)),
      // what was approved is given back only when the manager agrees
      saved: 'mobile.selmo.timeOff.cancellationSent',
      refused: 'mobile.core.error',
      loadAnew: () => [actions.loadSelmoRequestById({ payload: { id } }), ...this.ownLists()],
      // somebody may have decided on these days
      isContested: true,
      onSaved: () => actions.cancelSelmoTimeOffRequestDaysComplete({ payload: { id } }),
      onFailed: () => actions.cancelSelmoTimeOffRequestDaysComplete({ payload: { id } }),
    }),
  );

  private ownLists(): readonly Action[] {
    const first = { payload: { page: 1 } };
    return [actions.loadSelmoRequests(first), actions.loadSelmoBalances(first)];
  }
  private rowsOf(page: number) {
    return { index: (page - 1) * this.pageSize, max: this.pageSize };
  }
}
