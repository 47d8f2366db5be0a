import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Actions, provideEffects } from '@ngrx/effects';
import { Action, Store, provideState } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { beforeEach, expect, test } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state/app.actions';
import { InboxNavigatedToItemDetail } from '../../../core/changes/inbox-item.actions';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { StartGeolocationForFeature, provideGeolocation } from '../../../core/location/geolocation.store';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { DeviceLocation, UNKNOWN_LOCATION_SETTINGS } from '../../../platform/location';
import { TimeClockPageActions, TimeClockUserActions } from '../../shared/clock/time-clock-page.actions';
import { TIME_CLOCK_PAGE } from '../../shared/clock/time-clock.pages';
import { TIME_FEATURE } from '../../shared/time.state';
import { SelmoEmployeesEffects, SelmoUserContextEffects } from '../context/selmo-context.effects';
import {
  SelmoActions,
  selectPxaEmployeeIds,
  selectSelmoEmployeeFullName,
  selectSelmoErrorDetected,
} from '../context/selmo-context.state';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { selmoReducer } from '../selmo.fixtures';
import { SelmoTimeClockEffects } from './selmo-time-clock.effects';
import { SelmoTimeClockActions as clock, selectSelmoClockStatus } from './selmo-time-clock.state';

const ON = { name: 'ON', locName: 'Clock on' };
const JOB = { name: 'JOB', locName: 'Job' };
const ANSWERS: Readonly<Record<string, object>> = {
  'user/current': { employee: { id: '1', name: 'DOKAFOR', fullname: 'Okafor, Daniel' } },
  'i18n/user-locale': { time12h: true },
  'form/accessible-elements': { mapOfAccessibleFormElements: { MOB_HOME_CLOCKS: { BUTTON: true } } },
  'clock/status': { status: 'ON' },
  'clock/transaction-types': { entities: [ON, JOB, { name: 'OFF', locName: 'Clock off' }] },
  'clock/enforce-geolocation': { enforceGeolocation: true },
  'clock/transactions': { entities: [] },
  'clock/pending-transactions': { entities: [] },
};

const PLACE = { latitude: 1.5, longitude: -2, accuracy: 1, timestamp: 0 };

let store: Store;
let seen: Action[];

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      provideState(navigationFeature),
      provideState(TIME_FEATURE, { selmo: selmoReducer }),
      provideGeolocation(),
      provideEffects(SelmoUserContextEffects, SelmoEmployeesEffects, SelmoTimeClockEffects),
      {
        provide: DeviceLocation,
        useValue: { settings: () => of(UNKNOWN_LOCATION_SETTINGS), watch: () => of(PLACE), granted: () => NEVER },
      },
      { provide: FeatureFlagsService, useValue: { getEnabledFlags: (flags: readonly string[]) => of(flags) } },
    ],
  });
  store = TestBed.inject<Store>(Store);
  seen = [];
  TestBed.inject<Actions>(Actions).subscribe((action) => seen.push(action));
  store.dispatch(AppNavigationReady());
});

const types = () => seen.map(({ type }) => type);
const now = <T>(selector: (state: object) => T) => store.selectSignal(selector)();
/** Answers what was sent, and what follows from that; tells the ends of the addresses. */
function answer(fail: Readonly<Record<string, number>> = {}): string[] {
  const paths: string[] = [];
  for (;;) {
    const sent = TestBed.inject(HttpTestingController).match(({ method }) => method === 'GET');
    if (sent.length === 0) return paths;
    for (const request of sent) {
      const path = request.request.url.split('/selmo/')[1] ?? '';
      paths.push(path);
      if (request.cancelled) continue;
      if (fail[path]) request.flush(null, { status: fail[path], statusText: 'No' });
      else request.flush(ANSWERS[path] ?? []);
    }
  }
}
const posted = () => TestBed.inject(HttpTestingController).match(({ method }) => method === 'POST');
const placed = () => store.dispatch(StartGeolocationForFeature({ payload: { forFeatureToken: '' } }));

test('two visits load user, locale and rights once; rights that failed are asked for with the next question', () => {
  const rights: unknown[] = [];
  store.dispatch(pageShown(TIME_CLOCK_PAGE));
  expect(answer({ 'form/accessible-elements': 500 }).sort()).toEqual(Object.keys(ANSWERS).sort());
  TestBed.inject(SelmoFormPermissionService)
    .isAct('MOB_HOME_CLOCKS', 'BUTTON')
    .subscribe((right) => rights.push(right));
  expect([answer(), rights]).toEqual([['form/accessible-elements'], [true]]);
  store.dispatch(pageShown(TIME_CLOCK_PAGE));
  expect(answer().filter((path) => !path.startsWith('clock/'))).toEqual([]);
});

test('whom the server doesn’t let in sees its error page', () => {
  store.dispatch(pageShown(TIME_CLOCK_PAGE));
  answer({ 'user/current': 403 });
  expect(now(selectSelmoErrorDetected)).toBe(true);
});

test('who isn’t known to HR is asked for once', () => {
  const people = (...ids: string[]) =>
    store.dispatch(
      SelmoActions.employeesReceived({
        payload: { employeeLookups: ids.map((id) => ({ id, name: `N${id}`, fullname: '' })) },
      }),
    );
  people('1', '2');
  const [request] = TestBed.inject(HttpTestingController).match(() => true);
  request.flush([{ id: '2', eeid: '100', coid: 'C1' }]);
  expect(now(selectPxaEmployeeIds)).toEqual({ 1: null, 2: '100|C1' });
  people('1', '2', '3');
  expect(
    TestBed.inject(HttpTestingController)
      .match(() => true)
      .map(({ request: { params } }) => params.getAll('ids')),
  ).toEqual([['3']]);
});

test('the inbox tells who asks for days off; its other items name nobody', () => {
  const open = (source: string, empName: string) => {
    const employeeLookup = { id: empName, name: empName, fullname: `${empName}, Ann` };
    store.dispatch(InboxNavigatedToItemDetail({ payload: { item: { source, payload: { employeeLookup } } } }));
    return now(selectSelmoEmployeeFullName({ empName }));
  };
  expect(open('selmo.timeoff-request-approve', 'Abbott')).toBe('Abbott, Ann');
  expect(open('selmo.shift-swap', 'Baker')).toBeUndefined();
});

test('the button ends the work that it has begun, once for a double tap, with the place', () => {
  placed();
  store.dispatch(pageShown(TIME_CLOCK_PAGE));
  answer();
  store.dispatch(clock.sendClock({ payload: {} }));
  store.dispatch(clock.sendClock({ payload: {} }));
  const [request, ...others] = posted();
  expect(others).toEqual([]);
  expect(request.request.body).toMatchObject({ type: { name: 'OFF' }, location: '1.5,-2', timeZone: {} });
  request.flush({ messages: [] });
  // at once: what the button says now must be true before the server has told it
  expect(now(selectSelmoClockStatus).value?.status).toBe('OFF');
  expect(types()).toContain('[Toast] Show Translated');
});

test('a transfer asks for what it needs first; refused, it changes nothing and says why', () => {
  placed();
  store.dispatch(clock.sendTransferClock({ payload: { type: 'JOB', transferValue: 'J7' } }));
  expect(answer()).toEqual(['clock/transaction-types', 'clock/enforce-geolocation']);
  const [request] = posted();
  expect(request.request.body).toMatchObject({ type: JOB, job: 'J7' });
  request.flush({ messages: [{ error: true, text: 'Closed' }] });
  expect(seen.map((action) => (action as { payload?: { message?: string } }).payload?.message)).toContain('Closed');
});

test.each([
  [true, 'selmo.time_clock.location_error_message', 0],
  [false, undefined, 1],
])('without a place, enforced: %s', (enforceGeolocation, text, sent) => {
  store.dispatch(clock.loadEnforceGeolocationSuccess({ payload: enforceGeolocation }));
  store.dispatch(clock.sendClock({ payload: { forcedClockType: 'ON' } }));
  answer();
  const requests = posted();
  expect(requests).toHaveLength(sent);
  expect(requests[0]?.request.body ?? {}).not.toHaveProperty('location');
  const toast = seen.find(({ type }) => type === '[Toast] Show Translated') as
    { payload: { translationKey: string } } | undefined;
  expect(toast?.payload.translationKey).toEqual(text);
});

test('after a lost answer status and list tell whether the clock counts, never what was known before', () => {
  placed();
  store.dispatch(pageShown(TIME_CLOCK_PAGE));
  answer();
  store.dispatch(clock.sendClock({ payload: {} }));
  posted()[0].flush(null, { status: 504, statusText: 'Late' });
  expect(answer({ 'clock/status': 500 })).toEqual(expect.arrayContaining(['clock/status', 'clock/transactions']));
  expect(now(selectSelmoClockStatus)).toMatchObject({ value: null, error: { status: 500 } });
});

test('a pulled page comes to rest, also when everything fails', () => {
  store.dispatch(TimeClockUserActions.pullToRefresh());
  answer({ 'clock/status': 500, 'clock/enforce-geolocation': 500, 'user/current': 500 });
  expect(types().filter((type) => type === TimeClockPageActions.refreshComplete.type)).toHaveLength(1);
});
