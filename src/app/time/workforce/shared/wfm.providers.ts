import { EnvironmentProviders, Provider } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { combineReducers } from '@ngrx/store';
import { provideSlices } from '../../../core/app-state';
import { providePeople } from '../../../core/employee-data/people.providers';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { TIME_FEATURE } from '../../shared/time.state';
import { wfmTimeClockReducer } from '../clock/wfm-time-clock.state';
import { wfmTimeOffReducer } from '../off/toa.reducer';
import { wfmScheduleReducer } from '../schedules/schedule.reducer';
import { componentCompaniesReducer } from './component-companies.state';
import { LaborMetricChoicesEffects } from './labor-metrics/labor-metric-choices.effects';
import { provideWfmComponents } from './labor-metrics/labor-metric-choices.facade';
import { laborMetricsReducer } from './labor-metrics/labor-metric-choices.state';
import { personasReducer, rolesReducer } from './personas.state';
import { WfmCompanySelectionEffects } from './wfm-company-selection.effects';
import { WfmPersonaEffects } from './wfm-persona.effects';

/** One slice for all topics of the workforce product, so that it doesn't matter which is opened first. */
const wfmReducer = combineReducers({
  componentCompanies: componentCompaniesReducer,
  personas: personasReducer,
  roles: rolesReducer,
  laborMetrics: laborMetricsReducer,
  timeClock: wfmTimeClockReducer,
  toa: wfmTimeOffReducer,
  schedule: wfmScheduleReducer,
});

/** Companies and personas: for the routes of every page that shows the workforce product. */
export const provideWorkforce = (): (EnvironmentProviders | Provider)[] => [
  providePeople(),
  provideWfmComponents(),
  provideSlices(TIME_FEATURE, { wfm: wfmReducer }),
  provideStoredPaths({
    persist: ['time.wfm.componentCompanies.currentTaCompanyId', 'time.wfm.componentCompanies.currentToaCompanyId'],
  }),
  provideEffects(WfmCompanySelectionEffects, WfmPersonaEffects, LaborMetricChoicesEffects),
];
