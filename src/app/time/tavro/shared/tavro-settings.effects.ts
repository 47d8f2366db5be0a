/*
 * Answers the actions of the Tavro settings with calls to the API and reports each result as a
 * success or failure action. Two effects start such loads themselves: one when the user's id is
 * known and a Tavro flag is on, the other on a visit to the team page while no manager access is
 * stored. Errors are caught inside the single call, so a failed request doesn't stop the effect
 * from hearing the next action.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, combineLatest, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { MyselfDataService } from '../../../core/employee-data/myself/myself-data.service';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { splitEmployeeId } from '../../../core/ids/employee-id';
import { LoggerService } from '../../../core/logging/logger.service';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { AuthDataService } from '../../../core/session/session';
import { TavroTimeClockApiService } from './tavro-time-clock-api.service';
import {
  LoadPendingRequestCount,
  TavroSettingsActions as actions,
  selectTavroManagerAccess,
} from './tavro-settings.state';

/** Whoever has none of them isn't known to the product. */
const TAVRO_FLAGS = [
  flag.TAVRO_MYSELF_PUNCH_VIEW,
  flag.TAVRO_MYSELF_TIME_OFF_VIEW,
  flag.TAVRO_MYSELF_TIMESHEET_VIEW,
  flag.TAVRO_TEAM_VIEW,
  flag.TAVRO_TEAM_TIMESHEET_VIEW,
];

/**
 * Without `providedIn` it has to be registered with the effects of the app or a route before
 * anything here runs.
 */
@Injectable()
export class TavroSettingsEffects {
  /**
   * The injected fields must stay above the effects: `createEffect` runs its function while the
   * fields are being set, and `this.actions$` would still be undefined.
   */
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);
  private readonly session = inject(AuthDataService);
  private readonly api = inject(TavroTimeClockApiService);
  private readonly myself = inject(MyselfDataService);
  private readonly logger = inject(LoggerService);

  /** switchMap, here and below: the newest answer counts. */
  readonly loadMyEmpId$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMyEmpId),
      map(({ payload }) => splitEmployeeId(payload.employeeId)),
      filter(({ eeid, coid }) => !!eeid && !!coid),
      switchMap(({ eeid, coid }) =>
        this.api.getEmpIdByEeid(eeid, coid ?? '').pipe(
          map((empId) => actions.loadMyEmpIdSuccess({ payload: { empId } })),
          catchError((error: unknown) => {
            // Only a failed call gets here. An employee id that lacks `eeid` or `coid` is dropped
            // by the filter before, with neither a success nor a failure to follow.
            this.logger.error('[tavro-settings.effects:loadMyEmpId$]: Unable to load EmpId', { error });
            return of(actions.loadMyEmpIdFail({ payload: { error } }));
          }),
        ),
      ),
    ),
  );
  /** Behind its load, which must hear it: the user is often known already. */
  readonly employeeIdReady$ = createEffect(() =>
    combineLatest([this.myself.getMyDefaultId(), this.flags.hasAny(TAVRO_FLAGS)]).pipe(
      filter(([employeeId, hasTavro]) => !!employeeId && hasTavro),
      map(([employeeId]) => actions.loadMyEmpId({ payload: { employeeId: String(employeeId) } })),
    ),
  );
  /** With the first visit to the team; what has failed is asked for again with the next one. */
  readonly loadManagerOnTeamPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage('TeamPage'),
      concatLatestFrom(() => [this.flags.isOn(flag.TAVRO_TEAM_VIEW), this.store.select(selectTavroManagerAccess)]),
      filter(([, leadsTeam, access]) => leadsTeam && access === null),
      mergeMap(() => [actions.loadManagerAccessSettings(), LoadPendingRequestCount()]),
    ),
  );
  /**
   * With mergeMap a second load doesn't cancel the first: both finish and each reports its own
   * result.
   */
  readonly loadManagerAccessSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadManagerAccessSettings),
      mergeMap(() =>
        this.api.getManagerAccessSettings().pipe(
          map((settings) => actions.loadManagerAccessSettingsSuccess({ payload: { settings } })),
          catchError((error: unknown) => {
            this.logger.error(
              '[tavro-settings.effects:loadManagerAccessSettings$]: Unable to load Manager Access Settings',
              { error },
            );
            // Replaces the failed call's stream with one action, so that the outer stream sees a
            // normal value and stays open.
            return of(actions.loadManagerAccessSettingsFail({ payload: { error } }));
          }),
        ),
      ),
    ),
  );
  /**
   * Logging out becomes an action, as these effects hold no settings of their own that they could
   * clear.
   */
  readonly onLogout = createEffect(() => this.session.onLogout().pipe(map(() => actions.clearAllData())));
  /**
   * The answer itself is the payload here, while manager access is wrapped in `settings`. An error
   * isn't logged, only passed on in the failure action.
   */
  readonly loadingGroupLinkageSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadGroupLinkageSettings),
      switchMap(() =>
        this.api.getGroupLinkageSettings().pipe(
          map((payload) => actions.loadGroupLinkageSettingsSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadGroupLinkageSettingsFail({ payload: { error } }))),
        ),
      ),
    ),
  );
}
