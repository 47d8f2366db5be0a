import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, concat, map, mergeMap, of, switchMap } from 'rxjs';
import { ShowTranslatedToast, ToastType } from '../../../core/errors/toast.actions';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { ClockProducts } from '../../shared/clock/clock-products';
import { failedPunch } from '../../shared/clock/failed-punch';
import { TimeClockUserActions, refreshClock } from '../../shared/clock/time-clock-page.actions';
import {
  TIME_CLOCK_PAGE,
  TIME_CLOCK_PUNCH_DETAIL_PAGE,
  TIME_CLOCK_RECENT_ACTIVITY_PAGE,
} from '../../shared/clock/time-clock.pages';
import { TavroReturnStatus as status, TransferGroup } from '../shared/tavro-api.constants';
import { TavroTimeClockApiService } from '../shared/tavro-time-clock-api.service';
import { TavroTimeClockActions as actions } from '../shared/tavro.state';

const toast = (translationKey: string, type = ToastType.Danger): Action =>
  ShowTranslatedToast({ payload: { id: `TavroPunch-${translationKey}`, translationKey, type } });

@Injectable()
export class TavroTimeClockEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(TavroTimeClockApiService);
  private readonly clocks = inject(ClockProducts);

  readonly loadOnTimeClock$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_CLOCK_PAGE),
      this.clocks.whileShown('tavro'),
      mergeMap(() => [
        actions.loadEmployeeSchedule(),
        actions.loadRecentActivity(),
        actions.loadEmployeeSetupSummary(),
        actions.loadActiveEmployee(),
      ]),
    ),
  );
  readonly loadOnOtherPages$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage([TIME_CLOCK_RECENT_ACTIVITY_PAGE, TIME_CLOCK_PUNCH_DETAIL_PAGE]),
      map(() => actions.loadRecentActivity()),
    ),
  );
  readonly pullToRefresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(TimeClockUserActions.pullToRefresh),
      this.clocks.whileShown('tavro'),
      switchMap(() =>
        refreshClock(this.actions$, [
          {
            begin: actions.loadEmployeeSchedule(),
            ends: [actions.loadEmployeeScheduleSuccess, actions.loadEmployeeScheduleFail],
          },
          {
            begin: actions.loadRecentActivity(),
            ends: [actions.loadRecentActivitySuccess, actions.loadRecentActivityFail],
          },
        ]),
      ),
    ),
  );

  readonly loadEmployeeSchedule$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeSchedule),
      switchMap(() =>
        this.api.getEmployeeSchedule().pipe(
          map((payload) => actions.loadEmployeeScheduleSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadEmployeeScheduleFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly loadEmployeeSetupSummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeSetupSummary),
      switchMap(() =>
        this.api.getEmployeeSetupSummary().pipe(
          map((payload) => actions.loadEmployeeSetupSummarySuccess({ payload })),
          catchError((error: unknown) => of(actions.loadEmployeeSetupSummaryFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly loadActiveEmployee$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadActiveEmployee),
      switchMap(() =>
        this.api.getActiveEmployee().pipe(
          map((payload) => actions.loadActiveEmployeeSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadActiveEmployeeFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly loadRecentActivity$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRecentActivity),
      switchMap(() =>
        this.api.getRecentActivity().pipe(
          map((punches) => {
            const recentActivities = punches.map((punch, index) => ({ id: index + 1, ...punch }));
            return actions.loadRecentActivitySuccess({ payload: { recentActivities } });
          }),
          catchError((error: unknown) => of(actions.loadRecentActivityFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly loadEmployeeGroups$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeGroups),
      switchMap(() =>
        this.api.getTransferGroups().pipe(
          map((payload) => actions.loadEmployeeGroupsSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadEmployeeGroupsFailure({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly performPunch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.performPunch),
      concatLatestFrom(() => this.store.select(getGeolocationCoordinates)),
      // mergeMap, here and below: a punch that was sent counts
      mergeMap(([, position]) => this.punch(position, null)),
    ),
  );
  readonly performPunchTransfer$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.performPunchTransfer),
      concatLatestFrom(() => this.store.select(getGeolocationCoordinates)),
      mergeMap(([{ payload }, position]) => this.punch(position, payload.transferGroups)),
    ),
  );

  readonly performPunchSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.performPunchSuccess),
      mergeMap(() => [
        toast('mobile.punch.recorded.message', ToastType.Success),
        actions.loadRecentActivity(),
        actions.enablePunch(),
      ]),
    ),
  );
  /** After a time-out nobody knows whether the punch counts: the list tells, before the user punches again. */
  readonly performPunchFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.performPunchFail),
      mergeMap(({ payload: { error } }) => {
        const isAnswer = typeof error === 'object' && error !== null && 'returnStatus' in error;
        return [failedPunch(error), ...(isAnswer ? [] : [actions.loadRecentActivity()]), actions.enablePunch()];
      }),
    ),
  );
  readonly punchOutsideFence$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.punchOutsideFence),
      mergeMap(() => [toast('mobile.punch.rangeError.message'), actions.enablePunch()]),
    ),
  );
  readonly performPunchFailInvalidGroup$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.invalidGroup),
      mergeMap(() => [toast('mobile.tavro.punch.invalidGroup.message'), actions.enablePunch()]),
    ),
  );

  private punch(
    { latitude, longitude }: { readonly latitude: number | null; readonly longitude: number | null },
    transferGroups: readonly TransferGroup[] | null,
  ): Observable<Action> {
    const body = {
      gpsLatitudeCoordinate: latitude,
      gpsLongitudeCoordinate: longitude,
      groups: transferGroups ?? [],
      isTransfer: transferGroups !== null,
    };
    const outcome = this.api.performPunch(body).pipe(
      map((answer): Action => {
        const { returnStatus, responses: punch } = answer;
        if (returnStatus === status.PUNCH_OUTSIDE_FENCE || returnStatus === status.PUNCH_OUTSIDE_FENCE_DEPRECATED) {
          return actions.punchOutsideFence();
        }
        if (transferGroups && returnStatus === status.INVALID_GROUP) return actions.invalidGroup();
        return returnStatus === status.SUCCESS
          ? actions.performPunchSuccess({ payload: { punch } })
          : actions.performPunchFail({ payload: { error: answer } });
      }),
      catchError((error: unknown) => of(actions.performPunchFail({ payload: { error } }))),
    );
    return concat(of(actions.disablePunch()), outcome);
  }
}
