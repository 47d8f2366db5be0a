import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, defer, map, mergeMap, of, switchMap } from 'rxjs';
import { Change } from '../../../core/changes/change';
import { Changes } from '../../../core/changes/changes.service';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { ShownClock } from '../../shared/clock/shown-clock.service';
import { PunchGuard } from '../../shared/clock/punch-guard.service';
import { positionOfPunch } from '../../shared/clock/punch-position';
import { PunchRefusal } from '../../shared/clock/punch-refusal';
import { TimeClockUserActions, refreshClock } from '../../shared/clock/time-clock-page.actions';
import {
  TIME_CLOCK_PAGE,
  TIME_CLOCK_PUNCH_DETAIL_PAGE,
  TIME_CLOCK_RECENT_ACTIVITY_PAGE,
} from '../../shared/clock/time-clock.pages';
import { TavroPunch, TavroReturnStatus as status, TransferGroup } from '../shared/tavro-api.constants';
import { TavroTimeClockApiService } from '../shared/tavro-time-clock-api.service';
import { TavroTimeClockActions as actions, selectTavroPunchEnabled } from './tavro-time-clock.state';

@Injectable()
export class TavroTimeClockEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly changes = inject(Changes);
  private readonly guard = inject(PunchGuard);
  private readonly api = inject(TavroTimeClockApiService);
  private readonly clock = inject(ShownClock);
  private readonly isAllowed = inject(Store).selectSignal(selectTavroPunchEnabled);
  private readonly position = inject(Store).selectSignal(getGeolocationCoordinates);

  readonly loadOnTimeClock$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_CLOCK_PAGE),
      this.clock.whileShown('tavro'),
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
      this.clock.whileShown('tavro'),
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

  readonly performPunch$ = this.changes.on(actions.performPunch, () => this.punch(null));
  readonly performPunchTransfer$ = this.changes.on(actions.performPunchTransfer, ({ payload }) =>
    this.punch(payload.transferGroups),
  );

  private punch(transferGroups: readonly TransferGroup[] | null): Change<TavroPunch> | null {
    if (!this.isAllowed()) return null;
    return this.guard.changeOf({
      punch$: defer(() => {
        const position = positionOfPunch(this.position(), true);
        return this.api.performPunch({
          gpsLatitudeCoordinate: position?.latitude ?? null,
          gpsLongitudeCoordinate: position?.longitude ?? null,
          groups: transferGroups ?? [],
          isTransfer: transferGroups !== null,
        });
      }).pipe(
        map(({ returnStatus, responses }) => {
          if (returnStatus === status.SUCCESS) return responses;
          if (returnStatus === undefined) throw new Error('An answer without a status');
          throw new PunchRefusal(refusalOf(returnStatus, transferGroups !== null));
        }),
      ),
      loadAnew: () => [actions.loadRecentActivity()],
      onSaved: (punch) => actions.performPunchSuccess({ payload: { punch } }),
      onFailed: (error) => actions.performPunchFail({ payload: { error } }),
    });
  }
}

function refusalOf(returnStatus: status, isTransfer: boolean): string {
  if (returnStatus === status.PUNCH_OUTSIDE_FENCE || returnStatus === status.PUNCH_OUTSIDE_FENCE_DEPRECATED) {
    return 'mobile.punch.rangeError.message';
  }
  return isTransfer && returnStatus === status.INVALID_GROUP
    ? 'mobile.tavro.punch.invalidGroup.message'
    : 'mobile.punch.error.message';
}
