import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, filter, map, of, switchMap, withLatestFrom } from 'rxjs';
import { LoggerService } from '../../../../core/logging/logger.service';
import { TimesheetsApiService } from '../timesheets-api.service';
import { WfmTaCompanyPreferencesService } from './timesheet-clients';
import { companyPreferencesActions as actions, teamTimesheetActions, timesheetActions } from './timesheet.actions';
import { hasWfmCompanyPreferences } from './timesheet.selectors';

/** How the company wants its timesheets to look. */
@Injectable()
export class WfmTaCompanyPreferencesEffects {
  private readonly actions$ = inject(Actions);
  private readonly logger = inject(LoggerService);
  private readonly companies = inject(WfmTaCompanyPreferencesService);
  private readonly coid$ = inject(TimesheetsApiService).getCurrentTaCoid();
  private readonly hasThem$ = inject(Store).select(hasWfmCompanyPreferences);

  /** And with each company that is chosen meanwhile. A step to the next day asks for nothing. */
  readonly loadCompanyPreferencesOnNavigation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        timesheetActions.navigatedToWfmEmployeeTimesheets,
        timesheetActions.navigatedToWfmEmployeeTimesheetDay,
        teamTimesheetActions.navigatedToWfmTeamTimesheets,
      ),
      withLatestFrom(this.hasThem$),
      filter(([{ type }, hasThem]) => !hasThem || type !== timesheetActions.navigatedToWfmEmployeeTimesheetDay.type),
      switchMap(() => this.coid$.pipe(filter(Boolean))),
      map(() => actions.loadCompanyPreferences()),
    ),
  );

  readonly loadCompanyPreferences$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCompanyPreferences),
      switchMap(() =>
        this.companies.getCompanyPreferences().pipe(
          map((companyPreferences) => actions.loadCompanyPreferencesSuccess({ payload: { companyPreferences } })),
          catchError((error: unknown) => {
            const place = '[WFM TA company-preferences:loadCompanyPreferences$]';
            this.logger.info(`${place}: Unable to load TA company preferences`, { error });
            return of(actions.loadCompanyPreferencesFail({ payload: { error } }));
          }),
        ),
      ),
    ),
  );
}
