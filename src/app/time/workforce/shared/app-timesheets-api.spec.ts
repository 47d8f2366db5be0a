import { TestBed } from '@angular/core/testing';
import { Store, combineReducers, provideState, provideStore } from '@ngrx/store';
import { combineLatest } from 'rxjs';
import { expect, test } from 'vitest';
import { EmployeeDataService } from '../../../core/employee-data/people/employee-data.service';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { laborMetricEntries } from '../timesheets/components/labor-metric-entries';
import { AppTimesheetsApiService } from './app-timesheets-api.service';
import { componentCompaniesReducer } from './component-companies.state';
import { ChoicesByKey, WfmCustomLaborMetricType } from './domain/labor-metrics';
import { ProductRequest } from './gateway-and-headers.service';
import { laborMetricActions, laborMetricsReducer } from './labor-metrics/labor-metric-choices.state';
import { rolesReducer, wfmRolesActions } from './personas.state';

test('timesheets learn from the application’s store whether the user manages, and what a persona is booked to', () => {
  const wfm = combineReducers({
    componentCompanies: componentCompaniesReducer,
    laborMetrics: laborMetricsReducer,
    roles: rolesReducer,
  });
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideStore(),
      provideState(TIME_FEATURE, combineReducers({ wfm })),
      { provide: EmployeeDataService, useValue: {} },
      // nothing is asked for here
      { provide: ProductRequest, useValue: {} },
    ],
  });
  const store = TestBed.inject(Store);
  const application = TestBed.inject(AppTimesheetsApiService);
  let shown = {};
  combineLatest({
    isManager: application.getTaManagerRole(),
    usual: application.getPrimaryLmChoicesByPersona('7'),
    all: application.getAllLmChoicesByLmPersona('7'),
  }).subscribe((now) => (shown = now));

  const roles = [{ nameKey: 'domain.employee.role.manager' }];
  store.dispatch(wfmRolesActions.loadSuccess({ payload: { roles } }));
  const [baker, driver] = ['BAKER', 'DRIVER'].map((code) => ({ id: code, code }));
  const assignments = [{ laborMetric: { code: 'JOB', valueTypeNameKey: '' }, primaryChoices: [baker] }];
  const groups = [{ startDate: '2024-01-01', assignments }];
  store.dispatch(laborMetricActions.loadGroupsSuccess({ payload: { personaId: '7', groups } }));
  const page = { lmName: 'JOB', page: 1, choices: [baker, driver], hasMore: false };
  store.dispatch(laborMetricActions.loadChoicesSuccess({ payload: { ...page, personaId: '7' } }));
  store.dispatch(laborMetricActions.loadChoicesSuccess({ payload: { ...page, personaId: '77' } }));

  expect(shown).toEqual({ isManager: true, usual: { JOB: [baker] }, all: { JOB: [baker, driver] } });

  // forms wait for it, also for those of whom nothing was ever said
  let usual = {};
  application.getPrimaryLmChoicesByPersona('8').subscribe((known) => (usual = { known }));
  store.dispatch(laborMetricActions.loadGroupsSuccess({ payload: { personaId: '8', groups: [] } }));
  expect(usual).toEqual({ known: {} });

  // what somebody isn't assigned needn't be chosen; nobody knows that when the question has failed
  const laborMetric = { id: 1, code: 'JOB', valueTypeNameKey: WfmCustomLaborMetricType.CHOICE_TYPE };
  const isJobRequired = (primaryChoices: ChoicesByKey) =>
    laborMetricEntries({ settings: [{ display: true, laborMetric }], primaryChoices, valueOf: undefined }, application)[
      'JOB'
    ]?.isRequired;
  const required: unknown[] = [];
  for (const id of ['8', '9']) {
    application.getPrimaryLmChoicesByPersona(id).subscribe((known) => required.push(isJobRequired(known)));
  }
  store.dispatch(laborMetricActions.loadGroupsFail({ payload: { personaId: '9', error: 500 } }));
  expect(required).toEqual([false, true]);
});
