import { HttpTestingController } from '@angular/common/http/testing';
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { GATEWAY, gatewayForTests } from '../../core/http/gateway.fixtures';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { SearchModalService } from '../../ui-kit/search-modal/search-modal.service';
import { SearchConfig, SearchResult } from '../../ui-kit/search-modal/search-modal.model';
import * as actions from './model-my-pay.actions';
import { calculatedPay, paySettings } from './model-my-pay.fixtures';
import { PayStatementToCalculate } from './model-my-pay.model';
import { ModelMyPayCompanyDataService, ModelMyPayModule, ModelMyPayOptions } from './model-my-pay.module';
import * as select from './model-my-pay.selectors';
import { LevyraTaxApiService, ModelMyPayTaxInputsService } from './model-my-pay.services';

const options: ModelMyPayOptions = {
  modelMyPayApi: { useFactory: () => new ModelMyPayTaxInputsService() },
  levyraApi: { useFactory: () => new LevyraTaxApiService() },
  config: { useFactory: () => ({ isWeb: () => of(false) }) },
  companyDataApi: { useFactory: () => ({}) as ModelMyPayCompanyDataService },
};
const showSearch = vi.fn<(config: SearchConfig) => void>();

let session: ReturnType<typeof gatewayForTests>['session'];
let store: Store;
let server: HttpTestingController;
const now = <T>(selector: (state: object) => T): T => store.selectSignal(selector)();
const expectOne = (path: string, method = 'POST') =>
  server.expectOne((request) => request.method === method && request.urlWithParams === `${GATEWAY}/api/v1/${path}`);

beforeEach(() => {
  const peers = gatewayForTests();
  session = peers.session;
  TestBed.configureTestingModule({
    providers: [
      ...peers.providers,
      provideKeysAsTexts(),
      ModelMyPayModule.forRoot(options),
      { provide: OverlayOpener, useValue: { openModal: () => Promise.resolve() } },
      { provide: SearchModalService, useValue: { show: showSearch } },
    ],
  });
  store = TestBed.inject(Store);
  server = TestBed.inject(HttpTestingController);
});

test('a second modeller is refused', () => {
  const again = () =>
    createEnvironmentInjector([ModelMyPayModule.forRoot(options)], TestBed.inject(EnvironmentInjector));
  expect(again).toThrow('ModelMyPayModule is already loaded. Import it in the AppModule only');
});

describe('a calculation', () => {
  const asked = { companyId: 'C1' } as PayStatementToCalculate;
  beforeEach(() => {
    const pay = { settings: paySettings({ totalEarningAmount: 1000.1 }), taxCategories: [] };
    store.dispatch(actions.LoadModelMyPay({ companyId: 'C1' }));
    store.dispatch(actions.LoadModelMyPaySuccess({ companyId: 'C1', ...pay }));
    store.dispatch(actions.CalculatePayStatement({ payStatement: asked }));
  });
  const sent = () => expectOne('mmp/employees/myself/companies/C1/pay-statements/calculate');

  test('is compared with the last pay to the cent', () => {
    sent().flush(calculatedPay({ totalEarningAmount: 1000.3, netPayAmount: 720.3 }));
    expect(now(select.getPaySettingsDiff('C1'))).toEqual({
      totalEarningAmount: 0.2,
      totalDeductionAmount: 0,
      totalTaxAmount: 0,
      netPayAmount: 0.2,
    });
  });

  test('that comes after a new start or a sign-out is dropped', () => {
    store.dispatch(actions.ResetModelMyPay());
    sent().flush(calculatedPay());
    expect(now(select.getCalculatedPayStatement)).toBeNull();
  });

  test('that fails leaves the last one, and the next one is served', () => {
    sent().flush(calculatedPay());
    store.dispatch(actions.CalculatePayStatement({ payStatement: asked }));
    sent().flush(null, { status: 404, statusText: 'Gone' });
    expect([!!now(select.getCalculationError), now(select.getCalculatedPayStatement)]).toEqual([true, calculatedPay()]);
    store.dispatch(actions.CalculatePayStatement({ payStatement: asked }));
    sent().flush(calculatedPay({ netPayAmount: 1 }));
    expect(now(select.getCalculatedPayStatement)?.netPayAmount).toBe(1);
  });
});

test('another state with the same filing statuses leaves the federal form alone', () => {
  const statuses = () => ({
    before2020: [],
    since2020: [{ filingStatusCode: 'S', text: '', twoJobsFilingStatusCode: '' }],
  });
  const load = (stateAbbreviation: string) =>
    store.dispatch(actions.LoadFederalFilingStatusesSuccess({ stateAbbreviation, ...statuses() }));
  load('IL');
  const before = now(select.getFederal2020FilingStatuses);
  load('NY');
  expect(now(select.getFederal2020FilingStatuses)).toBe(before);
});

describe('the work address', () => {
  const text = '5 Main St & 2nd #4';
  const SUGGEST = 'levyra/addresses/suggest?format=pjson';
  const suggestion = { text: 'A', magicKey: 'K1' };

  test('is searched for without a body where the server refuses one', () => {
    store.dispatch(actions.LoadSuggestedAddresses({ text: 'older' }));
    store.dispatch(actions.LoadSuggestedAddresses({ text }));
    const [older, newer] = server.match(({ method }) => method === 'POST');
    expect([older?.cancelled, newer?.request.body]).toEqual([true, { searchToken: text }]);
    newer.flush(null, { status: 405, statusText: 'Method Not Allowed' });
    const again = server.expectOne(({ method }) => method === 'GET');
    const address = new URL(again.request.urlWithParams);
    expect([address.searchParams.get('text'), address.searchParams.get('format'), address.hash]).toEqual([
      text,
      'pjson',
      '',
    ]);
    again.flush({ suggestions: [suggestion] });
    expect(now(select.getSuggestedAddresses)).toEqual([suggestion]);
  });

  test('any other failure is one, and the next search is served', () => {
    store.dispatch(actions.LoadSuggestedAddresses({ text }));
    expectOne(SUGGEST).flush(null, { status: 500, statusText: 'Down' });
    expect(now(select.getSuggestedAddressesError)).toMatchObject({ status: 500 });
    store.dispatch(actions.LoadSuggestedAddresses({ text }));
    expectOne(SUGGEST).flush({ suggestions: [] });
    expect([now(select.getSuggestedAddressesError), now(select.getSuggestedAddresses)]).toEqual([null, []]);
  });

  test('doesn’t get the taxes of the one before, which come late', () => {
    store.dispatch(actions.SelectWorkAddress({ address: 'A', magicKey: 'K1' }));
    expectOne('levyra/addresses/candidate?magicKey=K1&format=pjson').flush({
      stateAbbreviation: 'NY',
      latitude: 40,
      longitude: -73,
    });
    const late = expectOne('taxes/local-tax-codes');
    store.dispatch(actions.SelectWorkAddress({ address: 'B', magicKey: 'K2' }));
    expect(late.cancelled).toBe(true);
  });

  test('once chosen leads to its local taxes, and is forgotten at sign-out', () => {
    const localizedString = { translationKey: 'k' };
    store.dispatch(actions.OpenWorkAddressSearch({ localizedString, stateAbbreviation: 'NY' }));
    const [config] = showSearch.mock.lastCall!;
    const lists: unknown[] = [];
    config.searchResults.items().subscribe((items) => lists.push(items?.map(({ value }) => value)));
    const find = (name: string) =>
      store.dispatch(actions.LoadSuggestedAddressesSuccess({ suggestions: [{ ...suggestion, text: name }] }));
    find('A');
    find('A with another name');
    expect(lists).toEqual([undefined, ['K1']]);

    config.onSelect!({ value: 'K1', label: { value: 'A' }, suggestion } as SearchResult);
    const details = { stateAbbreviation: 'NY', latitude: 40, longitude: -73 };
    // the choice is looked up once, though the list of its taxes opens, too
    expectOne('levyra/addresses/candidate?magicKey=K1&format=pjson').flush(details);
    const taxes = { 'New York City': { Income: [] } };
    expectOne('taxes/local-tax-codes').flush(taxes);
    expect([...now(select.getLocalTaxCodeMap)!.keys()]).toEqual(['New York City']);
    session.signedOut.next();
    expect([now(select.getSelectedAddress), now(select.getLocalTaxCodeMap)]).toEqual([null, null]);
  });
});
