import { TestBed } from '@angular/core/testing';
import { Actions, provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { expect, test } from 'vitest';
import { StartGeolocationForFeature, geolocationActions } from '../../../core/location/geolocation.store';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { ClockLocationEffects } from './clock-location.effects';
import { OwnClocks } from './own-clocks.service';
import { TIME_CLOCK_PAGE } from './time-clock.pages';

test.each([
  { tellsPlace: true, expected: [StartGeolocationForFeature.type, geolocationActions.stop.type] },
  { tellsPlace: false, expected: [] },
])(
  'the place is followed only while the clock is on show, if punches tell it: $tellsPlace',
  ({ tellsPlace, expected }) => {
    TestBed.configureTestingModule({
      providers: [
        provideStore(),
        provideState(navigationFeature),
        provideEffects(ClockLocationEffects),
        { provide: OwnClocks, useValue: { any: () => of(tellsPlace) } },
      ],
    });
    const store = TestBed.inject(Store);
    const seen: string[] = [];
    TestBed.inject<Actions>(Actions).subscribe(({ type }) => type.startsWith('[Geolocation]') && seen.push(type));
    store.dispatch(pageShown('HomePage'));
    store.dispatch(pageShown(TIME_CLOCK_PAGE));
    store.dispatch(pageShown('TimeClockPunchDetailPage'));
    expect(seen).toEqual(expected);
  },
);
