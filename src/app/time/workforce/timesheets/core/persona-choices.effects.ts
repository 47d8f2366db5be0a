import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { failAs } from '../../../../core/logging/fail-as';
import { LoggerService } from '../../../../core/logging/logger.service';
import { laborMetricActions } from '../../shared/labor-metrics/labor-metric-choices.state';
import { personaChoicesActions as actions } from './persona-choices.state';
import { WfmLaborMetricService, WfmTaEmployeeService } from './timesheet-clients';

/** What time can be booked to. */
@Injectable()
export class PersonaChoicesEffects {
  private readonly actions$ = inject(Actions);
  private readonly logger = inject(LoggerService);
  private readonly employees = inject(WfmTaEmployeeService);
  private readonly laborMetrics = inject(WfmLaborMetricService);

  /** switchMap: one form is open at a time. */
  readonly load$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.load),
      switchMap(({ payload: { personaId, date } }) =>
        this.employees.getLaborMetricChoicesInRangeForPersona(date, date, personaId).pipe(
          map((choices) => actions.loadSuccess({ payload: { personaId, date, choices } })),
          failAs(this.logger, 'Unable to load what the employee’s time can be booked to', (error) =>
            actions.loadFail({ payload: { personaId, date, error } }),
          ),
        ),
      ),
    ),
  );

  readonly loadLaborMetrics$ = createEffect(() =>
    this.actions$.pipe(
      ofType(laborMetricActions.loadAll),
      switchMap(({ payload: { coid } }) =>
        this.laborMetrics.getAllLaborMetrics().pipe(
          map((laborMetrics) => laborMetricActions.loadAllSuccess({ payload: { coid, laborMetrics } })),
          failAs(this.logger, 'Unable to load the labor metrics of the company', (error) =>
            laborMetricActions.loadAllFail({ payload: { coid, error } }),
          ),
        ),
      ),
    ),
  );
}
