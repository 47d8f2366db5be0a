/*
 * Puts PunchGuard and the clock effects of three products through punches and transfers, with the
 * requests answered by hand or from tables. The first suite drives the guard alone on fake timers.
 * The tables given to testChanges then state, for each product, the actions that go before, the
 * action that begins the change, the address it sends to, a good answer, a refusal and what is
 * loaded anew. The last suite plays one workforce punch step by step, because the place it sends
 * depends on an answer that comes after the punch was begun.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState } from '@ngrx/store';
import { NEVER, Subject, of, throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { testChanges } from '../../../core/changes/changes.fixtures';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { gatewayForTests } from '../../../core/http/gateway.fixtures';
import { Refusal } from '../../../core/http/retry-with-backoff';
import { StartGeolocationForFeature, provideGeolocation } from '../../../core/location/geolocation.store';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { DeviceLocation, UNKNOWN_LOCATION_SETTINGS } from '../../../platform/location';
import { SelmoTimeClockEffects } from '../../selmo/clock/selmo-time-clock.effects';
import { SelmoTimeClockActions } from '../../selmo/clock/selmo-time-clock.state';
import { SelmoApiActions } from '../../selmo/context/selmo-context.state';
import { selmoReducer } from '../../selmo/selmo.fixtures';
import { TavroTimeClockEffects } from '../../tavro/clock/tavro-time-clock.effects';
import { TavroTimeClockActions } from '../../tavro/clock/tavro-time-clock.state';
import { tavroReducer } from '../../tavro/tavro.fixtures';
import { NewWfmPunch } from '../../workforce/clock/wfm-time-clock-api.service';
import { WfmTimeClockEffects } from '../../workforce/clock/wfm-time-clock.effects';
import { wfmTimeClockActions, wfmTimeClockReducer } from '../../workforce/clock/wfm-time-clock.state';
import { componentCompaniesReducer } from '../../workforce/shared/component-companies.state';
import { TimeAttendanceFormat } from '../../workforce/shared/time-attendance-format';
import { wfmCompanyActions } from '../../workforce/shared/wfm-company.actions';
import { WfmPageVisits } from '../../workforce/shared/wfm-page-visits';
import { TIME_FEATURE } from '../time.state';
import { PunchGuard } from './punch-guard.service';

describe('the guard of all clocks', () => {
  // The guard's rest runs on setTimeout, so two seconds can pass here without waiting for them.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    ['recorded', of(1), false],
    ['lost', throwError(() => new Error('time-out')), false],
    ['refused', throwError(() => new Refusal('no')), true],
  ])('a punch that was %s may be followed by another one at once: %#', (_, end$, isFreeAtOnce) => {
    const guard = TestBed.inject(PunchGuard);
    const answer = new Subject<void>();
    const isFree = [];
    // This first punch stays open until `answer` completes, which makes the guard busy for the
    // next line to see.
    guard.hold(answer).subscribe();
    isFree.push(guard.isFree());
    answer.complete();
    // Completing starts the full rest of 2000 ms; it has to run out here, or the second punch
    // would be measured while the first still holds the guard.
    vi.advanceTimersByTime(2_000);
    // These three end as soon as they are subscribed to, so their rest starts now. The empty
    // handler is needed for the two that fail: RxJS would otherwise throw their error later from a
    // timer.
    guard.hold(end$).subscribe({ error: () => undefined });
    // Looks at 300 ms and at 2000 ms. A refusal sets the rest to 0, so the guard is free at the
    // first look; a recorded or a lost punch keeps it busy until the second. Even a rest of 0 goes
    // through a timer, hence no look at 0 ms.
    for (const pause of [300, 1_700]) {
      vi.advanceTimersByTime(pause);
      isFree.push(guard.isFree());
    }
    expect(isFree).toEqual([false, isFreeAtOnce, true]);
  });
});

/**
 * The stubbed device reports this place at once; its latitude 1 and longitude 2 are what the last
 * suite expects in the body of a punch whose place counts.
 */
const place = { latitude: 1, longitude: 2, accuracy: 3, timestamp: 0 };
/**
 * The geolocation store stands on a stubbed device here. No flag is enabled, so ShownClock finds
 * no clock on show and whatever is piped through whileShown is dropped.
 */
const shared = [
  provideGeolocation(),
  {
    provide: DeviceLocation,
    useValue: { settings: () => of(UNKNOWN_LOCATION_SETTINGS), watch: () => of(place), granted: () => NEVER },
  },
  { provide: FeatureFlagsService, useValue: { getEnabledFlags: () => of([]) } },
];
/**
 * Starts the search for the place. The tables dispatch it before the change; the last suite does
 * so only after the punch was begun.
 */
const placed = StartGeolocationForFeature({ payload: { forFeatureToken: '' } });

const group = { groupNumber: 1, groupName: 'Line', code: 'A' };
const schedule = { isDevicePunchAllowed: true, currentTime: '' };
/**
 * A punch and a transfer share all of this and differ only in `begin`. What tells the refusal from
 * the good answer is in the body: returnStatus 8 instead of 0.
 */
const tavro = {
  before: [placed, TavroTimeClockActions.loadEmployeeScheduleSuccess({ payload: schedule })],
  sends: '/api/v1/tavro/punch',
  answer: { returnStatus: 0, responses: {} },
  refusal: { returnStatus: 8 },
  needsAnswer: true,
  loadsAnew: ['/api/v2/tavro/punches'],
} as const;
testChanges(
  [
    ...shared,
    provideState(TIME_FEATURE, combineReducers({ tavro: tavroReducer })),
    provideEffects(TavroTimeClockEffects),
  ],
  {
    'Tavro: a punch': { ...tavro, begin: TavroTimeClockActions.performPunch() },
    'Tavro: a transfer': {
      ...tavro,
      begin: TavroTimeClockActions.performPunchTransfer({ payload: { transferGroups: [group] } }),
    },
  },
);

/**
 * Of these three values it is `name` that returns as employeeName in the address of the list
 * loaded anew.
 */
const user = { employee: { id: '1', name: 'DOKAFOR', fullname: 'Okafor, Daniel' } };
/**
 * The transfer below has the type JOB, one of the two transaction types answered here. The place
 * is enforced, and positionOfPunch throws where an enforced place has no coordinates, so `placed`
 * goes first.
 */
const selmo = {
  before: [placed, SelmoApiActions.loadUserSuccess({ payload: { user } })],
  reads: {
    '/transaction-types': { entities: ['ON', 'JOB'].map((name) => ({ name, locName: name })) },
    '/enforce-geolocation': { enforceGeolocation: true },
  },
  sends: '/pending-transaction',
  answer: { messages: [] },
  refusal: { messages: [{ error: true, text: 'Closed' }] },
  needsAnswer: true,
  isContested: true,
  loadsAnew: ['/clock/status', '/pending-transactions?employeeName=DOKAFOR'],
} as const;
testChanges(
  [
    ...shared,
    provideState(TIME_FEATURE, combineReducers({ selmo: selmoReducer })),
    provideEffects(SelmoTimeClockEffects),
  ],
  {
    'Selmo: a clock': { ...selmo, begin: SelmoTimeClockActions.sendClock({ payload: {} }) },
    'Selmo: a transfer': {
      ...selmo,
      begin: SelmoTimeClockActions.sendTransferClock({ payload: { type: 'JOB', transferValue: 'J7' } }),
    },
  },
);

/**
 * Gives the ids c1 and c2 with the coIds C1 and C2. A company is chosen by its id, while the COID
 * header of a request carries the coId, so a mix-up of the two would show.
 */
const [company, other] = ['C1', 'C2'].map((coId) => ({ id: coId.toLowerCase(), coId, name: 'Northlake' }));
/**
 * Used by the table and by the last suite. Page visits never emit, so nothing that waits for one
 * starts, and the format has no translated error to offer.
 */
const workforceProviders = [
  ...shared,
  provideState(
    TIME_FEATURE,
    combineReducers({
      wfm: combineReducers({ componentCompanies: componentCompaniesReducer, timeClock: wfmTimeClockReducer }),
    }),
  ),
  provideEffects(WfmTimeClockEffects),
  { provide: TimeAttendanceFormat, useValue: { getErrorMessageTranslated: () => undefined } },
  { provide: WfmPageVisits, useValue: { of: () => NEVER } },
];
/**
 * The question about the fence and the punch must name the same persona, or the lost answer would
 * not concern this punch.
 */
const personaId = 'P1';
/**
 * The companies are loaded before one of them is chosen by its id. The punch begins without
 * coordinates, which lets the last suite see whether they were filled in; the cast stands for the
 * other fields of a punch, which are left out.
 */
const workforce = {
  before: [
    wfmCompanyActions.loadSuccess({ payload: { sourceProduct: 'ta', wfmProductComponentCompanies: [company, other] } }),
    wfmCompanyActions.chooseCompany({ payload: { product: 'ta', companyId: company.id } }),
  ],
  reads: { '/geofence-enforcement': { geofenceEnforcement: 'NONE' } },
  begin: wfmTimeClockActions.addPunch({
    payload: { personaId, punch: { latitude: null, longitude: null } as NewWfmPunch },
  }),
  sends: '/api/v1/ta/punches?includeLaborMetricChoiceDetail=true',
} as const;
// Both answers are of type CHECK_IN; the refusal is known by its geofenceProcessingResult alone.
testChanges(workforceProviders, {
  'Workforce: a punch or a transfer': {
    ...workforce,
    answer: { type: 'CHECK_IN', timestamp: '2024-03-18T12:00:00Z' },
    refusal: { type: 'CHECK_IN', geofenceProcessingResult: 'ACTIVE_OUTSIDE_FENCE' },
    needsAnswer: true,
    loadsAnew: ['/punches-since-check-in?page=1&per_page=30&includeLaborMetricChoiceDetail=true'],
  },
});

// The first question about the fence fails, so the punch begins without knowing and has to ask
// again before it is sent. An ACTIVE fence puts the place in, NONE leaves the coordinates null,
// and a second failure still lets the punch go, without them.
describe('a workforce punch where nobody knows yet whether the place counts', () => {
  const failed = { status: 500, statusText: 'Down' };
  it.each([
    ['it counts', { geofenceEnforcement: 'ACTIVE' }, { latitude: 1, longitude: 2 }],
    ['it doesn’t', { geofenceEnforcement: 'NONE' }, { latitude: null, longitude: null }],
    ['the answer is lost once more', null, { latitude: null, longitude: null }],
  ])('asks first: %s', async (_name, enforcement, sent) => {
    TestBed.configureTestingModule({
      providers: [...gatewayForTests().providers, provideState(navigationFeature), ...workforceProviders],
    });
    const store = TestBed.inject<Store>(Store);
    const peers = TestBed.inject(HttpTestingController);
    // Null stands for a lost answer and is flushed with status 500. expectOne throws unless
    // exactly one such request is open, so this also proves that the question was asked.
    const answer = (value: object | null) =>
      peers.expectOne(({ url }) => url.endsWith('/geofence-enforcement')).flush(value, value ? {} : failed);
    for (const action of workforce.before) store.dispatch(action);
    store.dispatch(wfmTimeClockActions.loadGeofenceEnforcement({ payload: { personaId } }));
    // Loses the first answer before the punch is begun; answered with success, it would leave
    // nothing for the punch to ask.
    answer(null);
    store.dispatch(workforce.begin);
    // a link to a colleague leaves the punch where it was made
    store.dispatch(
      wfmCompanyActions.chooseCompany({ payload: { product: 'ta', companyId: other.id, isOfColleague: true } }),
    );
    // The second question may go out a little later: waitFor repeats the call while expectOne
    // still throws.
    await vi.waitFor(() => answer(enforcement));
    // the page looks for the place as soon as it counts
    store.dispatch(placed);
    // In the first row the place becomes known only after the fence does, so the punch has to wait
    // for both before it is posted.
    const punch = await vi.waitFor(() => peers.expectOne(({ method }) => method === 'POST'));
    expect(punch.request.body).toMatchObject(sent);
    // C2 has been chosen meanwhile, yet the request must carry the company in which the punch was
    // begun.
    expect(punch.request.headers.get('COID')).toBe('C1');
  });
});
