import { EnvironmentProviders, Provider } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { ActionReducerMap } from '@ngrx/store';
import { provideSlices } from '../../../core/app-state';
import { providePeople } from '../../../core/employee-data/people.providers';
import { provideStoredPaths } from '../../../core/storage-sync/storage-sync.meta-reducer';
import { TIME_FEATURE } from '../../shared/time.state';
import { componentCompaniesReducer } from './component-companies.state';
import { LaborMetricChoicesEffects } from './labor-metrics/labor-metric-choices.effects';
import { provideWfmComponents } from './labor-metrics/labor-metric-choices.facade';
import { laborMetricsReducer } from './labor-metrics/labor-metric-choices.state';
import { personasReducer, rolesReducer } from './personas.state';
import { WfmCompanySelectionEffects } from './wfm-company-selection.effects';
import { WfmPersonaEffects } from './wfm-persona.effects';

const shared = {
  componentCompanies: componentCompaniesReducer,
  personas: personasReducer,
  roles: rolesReducer,
  laborMetrics: laborMetricsReducer,
};

/** For every page of the workforce product: companies, personas, and the state of the topics that the page shows. */
export const provideWorkforce = <S>(topics: ActionReducerMap<S>): (EnvironmentProviders | Provider)[] => [
  providePeople(),
  provideWfmComponents(),
  provideSlices(`${TIME_FEATURE}.wfm`, { ...shared, ...topics }),
  provideStoredPaths({
    persist: ['time.wfm.componentCompanies.currentTaCompanyId', 'time.wfm.componentCompanies.currentToaCompanyId'],
  }),
  provideEffects(WfmCompanySelectionEffects, WfmPersonaEffects, LaborMetricChoicesEffects),
];
