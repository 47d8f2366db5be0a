import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideMockActions } from '@ngrx/effects/testing';
import { Action } from '@ngrx/store';
import { provideMockStore } from '@ngrx/store/testing';
import { Observable, Subject, identity, of, throwError } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { ShowTranslatedToast } from '../../../core/errors/toast.actions';
import { getGeolocationCoordinates } from '../../../core/location/geolocation.store';
import { ClockProducts } from '../../shared/clock/clock-products';
import { failedPunch } from '../../shared/clock/failed-punch';
import { TavroPunch, TavroReturnStatus as status } from '../shared/tavro-api.constants';
import { TavroTimeClockApiService } from '../shared/tavro-time-clock-api.service';
import { TavroTimeClockActions as actions, selectTavroRecentActivities, tavroReducer } from '../shared/tavro.state';
import { TavroTimeClockDirectionPipe, TavroTimeClockFriendlyDatePipe, punchTime } from './tavro-formats';
import { TavroTimeClockEffects } from './tavro-time-clock.effects';

afterEach(() => vi.useRealTimers());

const group = { groupNumber: 1, groupName: 'Line', code: 'A' };
const plain = actions.performPunch();
const transfer = actions.performPunchTransfer({ payload: { transferGroups: [group] } });

test.each<[string, Action, Observable<unknown>, Action['type']]>([
  ['recorded', plain, of({ returnStatus: status.SUCCESS }), actions.performPunchSuccess.type],
  ['outside the fence', plain, of({ returnStatus: 8 }), actions.punchOutsideFence.type],
  ['outside the fence, as older servers say it', transfer, of({ returnStatus: 501 }), actions.punchOutsideFence.type],
  ['a group that no transfer may have', transfer, of({ returnStatus: 208 }), actions.invalidGroup.type],
  ['the same for a plain punch', plain, of({ returnStatus: 208 }), actions.performPunchFail.type],
  ['an HTTP error', plain, throwError(() => new Error('500')), actions.performPunchFail.type],
])('a punch: %s', (_, punch, answer, outcome) => {
  const performPunch = vi.fn(() => answer);
  const actions$ = new Subject<Action>();
  TestBed.configureTestingModule({
    providers: [
      provideMockActions(actions$),
      provideMockStore({
        initialState: { navigation: {} },
        selectors: [{ selector: getGeolocationCoordinates, value: { latitude: 1, longitude: 2 } }],
      }),
      TavroTimeClockEffects,
      { provide: TavroTimeClockApiService, useValue: { performPunch } },
      { provide: ClockProducts, useValue: { whileShown: () => identity } },
    ],
  });
  const effects = TestBed.inject(TavroTimeClockEffects);
  const seen: string[] = [];
  effects.performPunch$.subscribe(({ type }) => seen.push(type));
  effects.performPunchTransfer$.subscribe(({ type }) => seen.push(type));
  actions$.next(punch);
  expect(seen).toEqual([actions.disablePunch.type, outcome]);
  const isTransfer = punch === transfer;
  expect(performPunch).toHaveBeenCalledExactlyOnceWith({
    gpsLatitudeCoordinate: 1,
    gpsLongitudeCoordinate: 2,
    groups: isTransfer ? [group] : [],
    isTransfer,
  });
  // whatever has come of it, the user is told and may punch again
  const after: string[] = [];
  for (const effect of [
    effects.performPunchSuccess$,
    effects.performPunchFail$,
    effects.punchOutsideFence$,
    effects.performPunchFailInvalidGroup$,
  ]) {
    effect.subscribe(({ type }) => after.push(type));
  }
  actions$.next({ type: outcome, payload: { error: {}, punch: {} } } as Action);
  expect([after[0], after.at(-1)]).toEqual([ShowTranslatedToast.type, actions.enablePunch.type]);
});

test.each([
  [0, 'mobile.punch.unknown.message'],
  [500, 'mobile.punch.error.message'],
])('a punch that ended with %i may count only without an answer: then the old list is gone', (httpStatus, text) => {
  const error = new HttpErrorResponse({ status: httpStatus });
  expect(failedPunch(error).payload.translationKey).toBe(text);
  const steps = [
    actions.loadRecentActivitySuccess({ payload: { recentActivities: [{ id: 1 } as TavroPunch] } }),
    actions.performPunchFail({ payload: { error } }),
  ];
  const tavro = steps.reduce(tavroReducer, undefined);
  expect(selectTavroRecentActivities({ time: { tavro } })).toHaveLength(httpStatus === 0 ? 0 : 1);
});

test.each([
  ['h:mm tt', '2:05 PM'],
  ['HH:mm', '14:05'],
  ['tt h:mm', 'PM 2:05'],
  ['h:mm tt tt', '2:05 tt PM'],
  ["h:mm 'Uhr'", '2:05 Uhr'],
  ['h.mm tt', '2.05 PM'],
  ["HH 'h' mm", '14 h 05'],
])('the company writes %s: %s', (pattern, expected) => {
  expect(punchTime('2024-03-18T14:05:00', pattern)).toBe(expected);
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
