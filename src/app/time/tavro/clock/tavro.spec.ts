import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Actions, ofType, provideEffects } from '@ngrx/effects';
import { Store, combineReducers, provideState, provideStore } from '@ngrx/store';
import { identity, of } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { ShowTranslatedToast } from '../../../core/errors/toast.actions';
import { LoggerService } from '../../../core/logging/logger.service';
import { AuthDataService } from '../../../core/session/session';
import { FakeSession } from '../../../core/session/session.fixtures';
import { PunchRefusal } from '../../shared/clock/punch-refusal';
import { ShownClock } from '../../shared/clock/shown-clock.service';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroPunch } from '../shared/tavro-api.constants';
import { TavroTimeClockApiService } from '../shared/tavro-time-clock-api.service';
import { tavroReducer } from '../tavro.fixtures';
import { TavroTimeClockDirectionPipe, TavroTimeClockFriendlyDatePipe, punchTime } from './tavro-formats';
import { TavroTimeClockEffects } from './tavro-time-clock.effects';
import { TavroTimeClockActions as actions, selectTavroRecentActivities } from './tavro-time-clock.state';

afterEach(() => vi.useRealTimers());

const lost = new HttpErrorResponse({ status: 0 });
const refused = new PunchRefusal('mobile.punch.error.message');
test.each([
  ['lost', lost, 0],
  ['refused', refused, 1],
])('an old list would say that a %s punch doesn’t count', (_, error, left) => {
  const steps = [
    actions.loadRecentActivitySuccess({ payload: { recentActivities: [{ id: 1 } as TavroPunch] } }),
    actions.performPunchFail({ payload: { error } }),
  ];
  const tavro = steps.reduce(tavroReducer, undefined);
  expect(selectTavroRecentActivities({ time: { tavro } })).toHaveLength(left);
});

const place = { latitude: 1, longitude: 2 };
test.each([
  ['outside the fence', false, 8, place, 'mobile.punch.rangeError.message'],
  ['outside the fence, as older servers say it', true, 501, place, 'mobile.punch.rangeError.message'],
  ['a group that no transfer may have', true, 208, place, 'mobile.tavro.punch.invalidGroup.message'],
  ['the same for a plain punch', false, 208, place, 'mobile.punch.error.message'],
  ['the place got lost while the form was open', true, 0, null, 'selmo.time_clock.location_error_message'],
])('why a punch is refused: %s', (_, isTransfer, returnStatus, position, text) => {
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(TIME_FEATURE, combineReducers({ tavro: tavroReducer })),
      provideState({ name: 'geolocation', reducer: () => ({ position }) }),
      provideEffects(TavroTimeClockEffects),
      { provide: AuthDataService, useValue: new FakeSession() },
      { provide: LoggerService, useValue: { info: () => undefined } },
      { provide: TavroTimeClockApiService, useValue: { performPunch: () => of({ returnStatus }) } },
      { provide: ShownClock, useValue: { whileShown: () => identity } },
    ],
  });
  const told: unknown[] = [];
  TestBed.inject<Actions>(Actions)
    .pipe(ofType(ShowTranslatedToast))
    .subscribe(({ payload }) => told.push(payload.translationKey));
  const store = TestBed.inject(Store);
  store.dispatch(actions.loadEmployeeScheduleSuccess({ payload: { isDevicePunchAllowed: true, currentTime: '' } }));
  store.dispatch(
    isTransfer ? actions.performPunchTransfer({ payload: { transferGroups: [] } }) : actions.performPunch(),
  );
  expect(told).toEqual([text]);
});

test.each([
  ['h:mm tt', '2:05 PM'],
  ['HH:mm', '14:05'],
  ['tt h:mm', 'PM 2:05'],
  ['h:mm tt tt', '2:05 tt PM'],
  ["h:mm 'Uhr'", '2:05 Uhr'],
  ['h.mm tt', '2.05 PM'],
  ["HH 'h' mm", '14 h 05'],
  ["h:mm tt 'À PARIS'", '2:05 p.m. À PARIS', 'fr-CA'],
])('the company writes %s: %s', (pattern, expected, language = 'en-US') => {
  expect(punchTime('2024-03-18T14:05:00', pattern, language).replace(/\s/g, ' ')).toBe(expected);
});

test('a work day is a day here, late in the evening too', () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 18, 20, 30), toFake: ['Date'] });
  const pipe = new TavroTimeClockFriendlyDatePipe();
  expect(['2024-03-18', '2024-03-17', '2024-03-16'].map((day) => pipe.transform(day))).toEqual([
    'mobile.tavro.timeClock.today',
    'mobile.tavro.timeClock.yesterday',
    '2024-03-16',
  ]);
  const direction = new TavroTimeClockDirectionPipe();
  expect(direction.transform('in')).toBe('mobile.punch.processing');
});
