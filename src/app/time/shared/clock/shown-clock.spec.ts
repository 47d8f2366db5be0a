/*
 * Checks that only the clock on show sends requests when a user has several products. The effects
 * of all three clocks run in one store and hear the same actions; the flags decide which of them
 * may answer. The workforce product is given a company and a persona but no clock flag, then the
 * page is opened and pulled, and the addresses requested are sorted by product.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state/app.actions';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { SelmoTimeClockEffects } from '../../selmo/clock/selmo-time-clock.effects';
import { selmoReducer } from '../../selmo/selmo.fixtures';
import { TavroTimeClockEffects } from '../../tavro/clock/tavro-time-clock.effects';
import { tavroReducer } from '../../tavro/tavro.fixtures';
import { WfmTimeClockEffects } from '../../workforce/clock/wfm-time-clock.effects';
import { componentCompaniesReducer } from '../../workforce/shared/component-companies.state';
import { TimeAttendanceFormat } from '../../workforce/shared/time-attendance-format';
import { wfmCompanyActions, wfmPersonaActions } from '../../workforce/shared/wfm-company.actions';
import { TIME_FEATURE } from '../time.state';
import { TimeClockUserActions } from './time-clock-page.actions';
import { CLOCK_FLAGS, TIME_CLOCK_PAGE } from './time-clock.pages';

const wfm = combineReducers({ componentCompanies: componentCompaniesReducer });
const company = { id: 'c1', coId: 'C1', name: 'Northlake' };

// The first row names tavro before selmo and still expects selmo: the order of CLOCK_FLAGS
// decides, not the order in which the flags arrive.
test.each([
  [[CLOCK_FLAGS.tavro, CLOCK_FLAGS.selmo], 'selmo'],
  [[CLOCK_FLAGS.tavro], 'tavro'],
])('whoever has %j asks only the clock of %s', (flags, shown) => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(navigationFeature),
      provideState(TIME_FEATURE, combineReducers({ selmo: selmoReducer, tavro: tavroReducer, wfm })),
      provideEffects(SelmoTimeClockEffects, TavroTimeClockEffects, WfmTimeClockEffects),
      { provide: TimeAttendanceFormat, useValue: {} },
      {
        provide: FeatureFlagsService,
        useValue: {
          getEnabledFlags: () => of(flags),
          // Answers from the flags of the row, so a question about the workforce clock gets false
          // in both.
          hasAny: (asked: readonly string[]) => of(flags.some((flag) => asked.includes(flag))),
        },
      },
    ],
  });
  const store = TestBed.inject(Store);
  store.dispatch(AppNavigationReady());
  // has the workforce product as well, without its clock
  const ofProduct = { sourceProduct: 'ta' } as const;
  // With a company and a persona in place, the workforce clock has what it could ask about, and
  // its silence is not just a lack of data.
  store.dispatch(wfmCompanyActions.loadSuccess({ payload: { ...ofProduct, wfmProductComponentCompanies: [company] } }));
  store.dispatch(wfmCompanyActions.chooseCompany({ payload: { product: 'ta', companyId: company.id } }));
  store.dispatch(
    wfmPersonaActions.loadForCompanySuccess({ payload: { ...ofProduct, coid: company.coId, persona: { id: 'P1' } } }),
  );
  for (const action of [pageShown(TIME_CLOCK_PAGE), TimeClockUserActions.pullToRefresh()]) {
    store.dispatch(action);
    // match also takes the requests out of the open ones, so the second round sees only what the
    // pull has sent.
    const sent = TestBed.inject(HttpTestingController).match(() => true);
    // An address of neither product adds undefined to the set, and no request at all leaves it
    // empty; both fail, so the shown clock must ask in each round.
    expect(new Set(sent.map(({ request: { url } }) => /selmo|tavro/.exec(url)?.[0]))).toEqual(new Set([shown]));
  }
});
