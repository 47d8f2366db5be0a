import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { EMPTY, NEVER, Observable, of, throwError } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DeviceLocation, DevicePosition, LocationSettings } from '../../platform/location';
import { AuthDataService } from '../session/session';
import {
  ClearSoftPermission,
  EnableLocation,
  StartGeolocationForFeature,
  getGeolocationHighAccuracyNeeded,
  getGeolocationLoading,
  getGeolocationNativePermissionNeeded,
  getGeolocationServicesDisabled,
  getGeolocationShowRequirementSplash,
  getGeolocationSoftPermissionNeeded,
  provideGeolocation,
} from './geolocation.store';

beforeEach(() => void vi.stubGlobal('Capacitor', { isNativePlatform: () => true }));
afterEach(() => void vi.unstubAllGlobals());

const PLACE: DevicePosition = { latitude: 1, longitude: 2, accuracy: 5, timestamp: 0 };
const EXACT: LocationSettings = { isOff: false, mode: 'high_accuracy' };
const start = StartGeolocationForFeature({ payload: { forFeatureToken: 'clock' } });

function deviceWith(settings: LocationSettings, position: Observable<DevicePosition>) {
  const watch = vi.fn(() => position);
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideEffects(),
      provideGeolocation(),
      { provide: DeviceLocation, useValue: { settings: () => of(settings), watch, granted: () => NEVER } },
      { provide: AuthDataService, useValue: { onLogout: () => EMPTY } },
    ],
  });
  const store = TestBed.inject(Store);
  const states = {
    splash: getGeolocationShowRequirementSplash,
    loading: getGeolocationLoading,
    off: getGeolocationServicesDisabled,
    consent: getGeolocationSoftPermissionNeeded,
    permission: getGeolocationNativePermissionNeeded,
    accuracy: getGeolocationHighAccuracyNeeded,
  };
  const isTrue = () =>
    Object.entries(states)
      .filter(([, selector]) => store.selectSignal(selector)())
      .map(([name]) => name);
  return { store, watch, isTrue };
}

test.each<[string, LocationSettings, Observable<DevicePosition>, string[]]>([
  ['all is well', EXACT, of(PLACE), []],
  ['its location is off', { isOff: true, mode: null }, of(PLACE), ['splash', 'off']],
  ['it is too rough', { isOff: false, mode: 'battery_saving' }, of(PLACE), ['splash', 'accuracy']],
  ['it may not tell', EXACT, throwError(() => ({ isDenied: true })), ['splash', 'permission']],
])('what keeps the device from telling where it is: %s', (_, settings, position, expected) => {
  const { store, isTrue } = deviceWith(settings, position);
  store.dispatch(EnableLocation());
  store.dispatch(start);
  expect(isTrue()).toEqual(expected);
});

test('a phone is asked for its place only while the user agrees to it in the app', () => {
  const { store, watch, isTrue } = deviceWith(EXACT, of(PLACE));
  store.dispatch(start);
  expect(watch).not.toHaveBeenCalled();
  expect(isTrue()).toEqual(['splash', 'consent']);
  store.dispatch(EnableLocation());
  expect(isTrue()).toEqual([]);
  store.dispatch(ClearSoftPermission());
  expect(isTrue()).toEqual(['splash', 'consent']);
  expect(watch).toHaveBeenCalledOnce();
});
