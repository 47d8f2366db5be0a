import { Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, distinctUntilChanged, map, skipWhile } from 'rxjs';
import { StartGeolocationForFeature, geolocationActions } from '../../../core/location/geolocation.store';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { getWfmTimeClockGeofenceEnforcementData, isEnforced } from '../../workforce/clock/wfm-time-clock.state';
import { ClockProducts } from './clock-products';
import { TIME_CLOCK_PAGE } from './time-clock.pages';

const payload = { forFeatureToken: 'mobile.home.timeClock' };

/**
 * Follows the device while the clock is on show. The place of somebody who looks at something else is nobody's business;
 * the workforce product wants it only where the company does.
 */
@Injectable()
export class ClockLocationEffects {
  private readonly store = inject(Store);
  private readonly clocks = inject(ClockProducts);

  readonly followPlace$ = createEffect(() =>
    combineLatest([
      this.store.select(navigationFeature.selectRouterState),
      this.clocks.enabled$,
      this.store.select(getWfmTimeClockGeofenceEnforcementData),
    ]).pipe(
      map(
        ([{ componentTree }, clocks, wfm]) =>
          componentTree.some(({ component }) => component === TIME_CLOCK_PAGE) &&
          clocks.some((product) => product !== 'wfm' || isEnforced(wfm?.geofenceEnforcement)),
      ),
      distinctUntilChanged(),
      skipWhile((isFollowed) => !isFollowed),
      map((isFollowed) => (isFollowed ? StartGeolocationForFeature({ payload }) : geolocationActions.stop())),
    ),
  );
}
