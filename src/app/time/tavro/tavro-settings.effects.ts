/*
 * Turns the user's employee id into a Tavro number and loads the group linkage settings, reporting
 * each outcome as an action for the settings reducer. The first effect dispatches the load that
 * the second one answers.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, of, switchMap } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { LoggerService } from '../../core/logging/logger.service';
import { TavroTimeClockApiService } from './tavro-time-clock-api.service';
import { TavroSettingsActions as actions } from './tavro.state';

@Injectable()
export class TavroSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(TavroTimeClockApiService);
  private readonly myself = inject(MyselfDataService);
  private readonly logger = inject(LoggerService);

  /**
   * Starts without an action, as soon as the effects are registered. Empty ids are skipped, so the
   * lookup waits for a real one.
   */
  readonly employeeIdReady$ = createEffect(() =>
    this.myself.getMyDefaultId().pipe(
      filter((employeeId) => !!employeeId),
      map((employeeId) => actions.loadMyEmpId({ payload: { employeeId: String(employeeId) } })),
    ),
  );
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
            // Caught inside switchMap, so a failure ends this lookup alone; caught outside, it
            // would end the stream that listens for further loads.
            this.logger.error('[tavro-settings.effects:loadMyEmpId$]: Unable to load EmpId', { error });
            return of(actions.loadMyEmpIdFail({ payload: { error } }));
          }),
        ),
      ),
    ),
  );
  /**
   * The action carries no data, so each dispatch asks anew and drops a request still under way. A
   * failure goes to the store without being logged.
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
