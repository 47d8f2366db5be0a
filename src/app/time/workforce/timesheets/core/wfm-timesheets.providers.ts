import { EnvironmentProviders, ExistingProvider, Provider } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../../../core/app-state';
import { TimesheetsApiService } from '../timesheets-api.service';
import { WfmTaCompanyPreferencesEffects } from './company-preferences.effects';
import { PersonaChoicesEffects } from './persona-choices.effects';
import { personaChoicesReducer } from './persona-choices.state';
import { WfmTeamTimesheetsEffects } from './team-timesheets.effects';
import { teamTimesheetsReducer } from './team-timesheets.state';
import { WfmTimesheetChangesEffects } from './timesheet-changes.effects';
import { timesheetClients } from './timesheet-clients';
import { timesheetFilters } from './timesheet-filters';
import { TimesheetModals } from './timesheet-modals.service';
import { WFM_TIMESHEETS_FEATURE, employeeTimesheetReducer, timesheetHistoryReducer } from './timesheet.state';
import { WfmTimesheetsEffects } from './timesheets.effects';

export const effects = [
  WfmTimesheetsEffects,
  WfmTimesheetChangesEffects,
  WfmTaCompanyPreferencesEffects,
  WfmTeamTimesheetsEffects,
  PersonaChoicesEffects,
];

/** For every page that shows timesheets of the workforce product: the application says how it is reached. */
export function provideWfmTimesheets(options: {
  readonly timesheetsApiProvider?: Omit<ExistingProvider, 'provide'> | null;
}): (Provider | EnvironmentProviders)[] {
  const { timesheetsApiProvider } = options;
  if (!timesheetsApiProvider) {
    throw new Error('Wfm Timesheets Module Error: Timesheets API Provider is required.');
  }
  return [
    { ...timesheetsApiProvider, provide: TimesheetsApiService },
    ...timesheetClients,
    ...timesheetFilters,
    TimesheetModals,
    provideSlices(WFM_TIMESHEETS_FEATURE, {
      employee: employeeTimesheetReducer,
      history: timesheetHistoryReducer,
      team: teamTimesheetsReducer,
      personaChoices: personaChoicesReducer,
    }),
    provideEffects(...effects),
  ];
}
