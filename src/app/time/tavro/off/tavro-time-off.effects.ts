import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { isOfToday } from '../../../core/lists/kept-day';
import { newestOfEach } from '../../../core/lists/of-each';
import { isFreeFor } from '../../../core/lists/remote-value';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { paramsOf } from '../../../core/navigation/params-of';
import { runLoads } from '../../shared/run-loads';
import { TAVRO_TIME_OFF_PAGE, TIME_OFF_PAGE } from '../../shared/off/time-off.pages';
import { TavroTimeOffApiService } from './tavro-time-off-api.service';
import { TavroServerBalance } from './tavro-time-off.model';
import * as timeOff from './tavro-time-off.state';

const own = timeOff.tavroTimeOffOf();

@Injectable()
export class TavroTimeOffBalancesEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(TavroTimeOffApiService);

  /** switchMap: the newest answer counts. */
  readonly loadBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.LoadTavroBalances),
      switchMap(() => this.load(this.api.getBalances())),
    ),
  );
  /** mergeMap: each answer has a place of its own. */
  readonly loadEmployeeBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.LoadTavroEmployeeBalances),
      mergeMap(({ payload: { empId } }) => this.load(this.api.getEmployeeAccrualBalances(empId), empId)),
    ),
  );

  private load(answer$: Observable<readonly TavroServerBalance[]>, ownerId?: string): Observable<Action> {
    return answer$.pipe(
      mergeMap((answer) => {
        const balances = answer.map(({ availableBalance, empId, payCodeId, ptoBalancePreference }) => ({
          availableBalance,
          empId,
          payCodeId: String(payCodeId),
          ptoBalancePreference,
        }));
        const payCodes = answer.map(({ empId, payCodeId, payCode, payCodeDescription }) => ({
          id: String(payCodeId),
          empId,
          code: payCode,
          description: payCodeDescription,
        }));
        return [
          timeOff.LoadTavroBalancesSuccess({ payload: { empId: ownerId, balances } }),
          timeOff.LoadTavroPayCodesSuccess({ payload: { empId: ownerId, payCodes } }),
        ];
      }),
      catchError((error: unknown) => of(timeOff.LoadTavroBalancesFail({ payload: { empId: ownerId, error } }))),
    );
  }
}

@Injectable()
export class TavroCompanyScheduleSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(TavroTimeOffApiService);

  readonly loadDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.LoadTavroCompanyScheduleSettings),
      switchMap(() =>
        this.api.getCompanyScheduleSettings().pipe(
          map((payload) => timeOff.LoadTavroCompanyScheduleSettingsSuccess({ payload })),
          catchError((payload: unknown) => of(timeOff.LoadTavroCompanyScheduleSettingsFail({ payload }))),
        ),
      ),
    ),
  );
}

@Injectable()
export class TavroTimeOffRequestsEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly api = inject(TavroTimeOffApiService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** Each person has a place of their own, for which the newest answer counts. */
  readonly loadRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.LoadTavroTimeOffRequestsPage),
      newestOfEach(
        ({ payload }) => payload.empId ?? '',
        ({ payload: { page, empId } }) =>
          this.api.getRequests(page, this.pageSize, empId).pipe(
            map((requests) =>
              timeOff.LoadTavroTimeOffRequestsPageSuccess({
                payload: { page, empId, requests, hasMore: requests.length === this.pageSize },
              }),
            ),
            catchError((error: unknown) =>
              of(timeOff.LoadTavroTimeOffRequestsPageFail({ payload: { page, empId, error } })),
            ),
          ),
      ),
    ),
  );
  readonly openDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TAVRO_TIME_OFF_PAGE),
      map(paramsOf({ id: String })),
      mergeMap((payload) => [timeOff.LoadTavroTimeOffRequest({ payload }), timeOff.LoadTavroCompanyScheduleSettings()]),
    ),
  );
  readonly loadRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.LoadTavroTimeOffRequest),
      switchMap(({ payload: { id } }) =>
        this.api.getRequest(id).pipe(
          map((request) => timeOff.LoadTavroTimeOffRequestSuccess({ payload: { id, request } })),
          catchError((error: unknown) => of(timeOff.LoadTavroTimeOffRequestFail({ payload: { id, error } }))),
        ),
      ),
    ),
  );
  /** What was loaded yesterday shows yesterday's balance. */
  readonly refreshOfAnotherDay$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_OFF_PAGE),
      concatLatestFrom(() => [this.store.select(own.balances), this.store.select(own.requests)]),
      filter(([, ...lists]) => lists.some((kept) => kept.loaded && !isOfToday(kept))),
      mergeMap(() => this.ownLists()),
    ),
  );
  /** Also what has failed before. The first time the page asks by itself. */
  readonly settingsOfAnotherDay$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_OFF_PAGE),
      concatLatestFrom(() => this.store.select(timeOff.selectTavroScheduleSettings)),
      filter(([, kept]) => !kept.loading && (!!kept.value || !!kept.error) && !isOfToday(kept)),
      map(() => timeOff.LoadTavroCompanyScheduleSettings()),
    ),
  );
  readonly refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(timeOff.RefreshTavroTimeOff),
      switchMap(() =>
        runLoads(
          this.actions$,
          [
            {
              begin: timeOff.LoadTavroBalances(),
              ends: [timeOff.LoadTavroBalancesSuccess, timeOff.LoadTavroBalancesFail],
            },
            {
              begin: timeOff.LoadTavroTimeOffRequestsPage({ payload: { page: 1 } }),
              ends: [timeOff.LoadTavroTimeOffRequestsPageSuccess, timeOff.LoadTavroTimeOffRequestsPageFail],
            },
            {
              begin: timeOff.LoadTavroCompanyScheduleSettings(),
              ends: [timeOff.LoadTavroCompanyScheduleSettingsSuccess, timeOff.LoadTavroCompanyScheduleSettingsFail],
            },
          ],
          timeOff.RefreshTavroTimeOffComplete(),
        ),
      ),
    ),
  );

  readonly submitRequest$ = this.changes.on(timeOff.SubmitTavroTimeOffRequest, ({ payload: { id, body } }) => ({
    ...this.requestOf(id),
    send: () => (id ? this.api.updateRequest(id, body) : this.api.createRequest(body)),
    saved: 'mobile.time.timeoff.requestSubmitted',
    refused: 'mobile.time.timeoff.requestNotSent',
  }));
  readonly cancelRequest$ = this.changes.on(timeOff.CancelTavroTimeOffRequest, ({ payload: id }) => ({
    ...this.requestOf(id),
    send: () => this.api.cancelRequest(id),
    saved: 'mobile.time.timeoff.requestCancelled',
    refused: 'mobile.time.timeoff.requestNotCancelled',
    // somebody may have decided it meanwhile
    isContested: true,
  }));

  private requestOf(id: string | undefined) {
    return {
      inTurnWith: timeOff.CHANGES_OWN_TIME_OFF,
      lookAt: 'pellix.Requests',
      loadAnew: () => [...this.ownLists(), ...this.detailOf(id)],
    };
  }
  private detailOf(id: string | undefined): readonly Action[] {
    const opened = this.store.selectSignal(timeOff.selectTavroRequestDetail)();
    return id && isFreeFor(opened, id) ? [timeOff.LoadTavroTimeOffRequest({ payload: { id } })] : [];
  }
  private ownLists(): readonly Action[] {
    return [timeOff.LoadTavroBalances(), timeOff.LoadTavroTimeOffRequestsPage({ payload: { page: 1 } })];
  }
}

export const tavroTimeOffEffects = [
  TavroTimeOffBalancesEffects,
  TavroCompanyScheduleSettingsEffects,
  TavroTimeOffRequestsEffects,
];
