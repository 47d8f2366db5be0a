import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState, provideStore } from '@ngrx/store';
import { combineLatest, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { EmployeeDataService } from '../../../core/employee-data/people/employee-data.service';
import { gatewayPath } from '../../../core/http/gateway-address';
import { provideKeysAsTexts } from '../../../core/text/text.fixtures';
import { TIME_FEATURE } from '../../shared/time.state';
import { laborMetricEntries } from '../timesheets/components/labor-metric-entries';
import { PersonaChoicesEffects } from '../timesheets/core/persona-choices.effects';
import { timesheetClients } from '../timesheets/core/timesheet-clients';
import { TimesheetsApiService } from '../timesheets/timesheets-api.service';
import { AppTimesheetsApiService } from './app-timesheets-api.service';
import { componentCompaniesReducer } from './component-companies.state';
import { ChoicesByKey, WfmCustomLaborMetricType } from './domain/labor-metrics';
import { ProductRequest } from './gateway-and-headers.service';
import { laborMetricActions, laborMetricsReducer } from './labor-metrics/labor-metric-choices.state';
import { rolesReducer, wfmRolesActions } from './personas.state';
import { wfmCompanyActions } from './wfm-company.actions';

function openApplication(request: Partial<ProductRequest> = {}) {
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
      { provide: ProductRequest, useValue: request },
      { provide: TimesheetsApiService, useExisting: AppTimesheetsApiService },
      ...timesheetClients,
      provideEffects(PersonaChoicesEffects),
    ],
  });
  return { store: TestBed.inject(Store), application: TestBed.inject(AppTimesheetsApiService) };
}

test('timesheets learn from the application’s store whether the user manages, and what a persona is booked to', () => {
  const { store, application } = openApplication();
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

test('a manager knows all labor metrics of the company, also those that only others are assigned', () => {
  const job = { code: 'JOB', nameKey: 'custom.JOB', valueTypeNameKey: WfmCustomLaborMetricType.CHOICE_TYPE };
  const getList = vi.fn().mockReturnValue(of([job]));
  const { store, application } = openApplication({ getList });
  const companies = [1, 2].map((number) => ({ id: `c${number}`, coId: `C${number}`, name: '' }));
  const choose = (companyId: string) => wfmCompanyActions.chooseCompany({ payload: { product: 'ta', companyId } });
  const loaded = { sourceProduct: 'ta', wfmProductComponentCompanies: companies } as const;
  store.dispatch(wfmCompanyActions.loadSuccess({ payload: loaded }));
  store.dispatch(choose('c1'));
  let known: unknown;
  application.getAllLaborMetrics().subscribe((metrics) => (known = metrics));
  application.WfmApiLoadAllLaborMetrics();
  expect(known).toEqual([job]);
  store.dispatch(choose('c2'));
  expect(known).toEqual([]);
  expect(getList.mock.calls).toMatchObject([[expect.anything(), gatewayPath`/api/v1/wfm/labor-metric`]]);
});
