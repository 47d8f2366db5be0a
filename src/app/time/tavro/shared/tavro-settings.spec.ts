/*
 * Runs the Tavro settings effects in a real NgRx store with stubbed services and records which
 * questions reach the API stub. The same actions are dispatched for a user with Tavro and for one
 * without, and the recorded list is then compared as a whole, so number and order of the calls
 * both count.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { NEVER, of } from 'rxjs';
import { expect, test } from 'vitest';
import { AppNavigationReady } from '../../../core/app-state';
import { MyselfDataService } from '../../../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { pageShown } from '../../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { AuthDataService } from '../../../core/session/session';
import { TIME_FEATURE } from '../../shared/time.state';
import { TavroSettingsEffects } from './tavro-settings.effects';
import { TavroTimeClockApiService } from './tavro-time-clock-api.service';
import { tavroReducer } from '../tavro.fixtures';

// With Tavro, the id '1234|ABC' must reach the API as eeid 1234 and coid ABC; without it nothing
// may be asked.
test.each([
  { hasTavro: true, expected: ['eeid 1234 of ABC', 'access'] },
  { hasTavro: false, expected: [] },
])('who has Tavro ($hasTavro) is looked up there, and what a manager may do once', ({ hasTavro, expected }) => {
  const asked: string[] = [];
  const api = {
    // The comma expression first notes the call and then yields the answer, here T1 as the user's
    // number.
    getEmpIdByEeid: (eeid: string, coid: string) => (asked.push(`eeid ${eeid} of ${coid}`), of('T1')),
    getManagerAccessSettings: () => (asked.push('access'), of({})),
  };
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(navigationFeature),
      provideState(TIME_FEATURE, { tavro: tavroReducer }),
      provideEffects(TavroSettingsEffects),
      { provide: MyselfDataService, useValue: { getMyDefaultId: () => of('1234|ABC') } },
      { provide: FeatureFlagsService, useValue: { hasAny: () => of(hasTavro), isOn: () => of(hasTavro) } },
      { provide: AuthDataService, useValue: { onLogout: () => NEVER } },
      { provide: TavroTimeClockApiService, useValue: api },
    ],
  });
  TestBed.inject<Actions>(Actions);
  const store = TestBed.inject(Store);
  store.dispatch(AppNavigationReady());
  store.dispatch(pageShown('TeamPage'));
  // The second showing of the same page must stay silent: one more 'access' entry would break the
  // comparison.
  store.dispatch(pageShown('TeamPage'));
  expect(asked).toEqual(expected);
});
