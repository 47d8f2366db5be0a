import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { failAs } from '../../../../core/logging/fail-as';
import { LoggerService } from '../../../../core/logging/logger.service';
import { personaChoicesActions as actions } from './persona-choices.state';
import { WfmTaEmployeeService } from './timesheet-clients';

@Injectable()
export class PersonaChoicesEffects {
  private readonly actions$ = inject(Actions);
  private readonly logger = inject(LoggerService);
  private readonly employees = inject(WfmTaEmployeeService);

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
}
