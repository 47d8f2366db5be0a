import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, test, vi } from 'vitest';
import { DeviceLocation, LOCATION_SWITCH } from './location';

afterEach(() => void vi.unstubAllGlobals());

test('a place that can’t be found for a moment ends nothing; a refusal does', () => {
  const [denied, timedOut] = [{ code: 1 }, { code: 3 }];
  const position = { coords: { latitude: 1, longitude: 2, accuracy: 3 }, timestamp: 4 };
  vi.stubGlobal('navigator', {
    userAgent: '',
    geolocation: {
      watchPosition: (success: (found: object) => void, failure: (error: object) => void) => {
        failure(timedOut);
        success(position);
        failure(denied);
        success(position);
      },
      clearWatch: () => undefined,
    },
  });
  const seen: unknown[] = [];
  TestBed.inject(DeviceLocation)
    .watch()
    .subscribe({ next: (found) => seen.push(found), error: (failure) => seen.push(failure) });
  expect(seen).toEqual([
    { isDenied: false },
    { latitude: 1, longitude: 2, accuracy: 3, timestamp: 4 },
    { isDenied: true },
  ]);
});

test('a device that keeps silent about its location is asked for the place all the same', async () => {
  vi.useFakeTimers();
  const settings = () => new Promise<never>(() => undefined);
  TestBed.configureTestingModule({ providers: [{ provide: LOCATION_SWITCH, useValue: { settings } }] });
  const answer = firstValueFrom(TestBed.inject(DeviceLocation).settings());
  await vi.runAllTimersAsync();
  expect(await answer).toEqual({ isOff: false, mode: null });
  vi.useRealTimers();
});
