import { Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, map, of, skipWhile, switchMap } from 'rxjs';
import { StartGeolocationForFeature, geolocationActions } from '../../../core/location/geolocation.store';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { OwnClocks } from './own-clocks.service';
import { TIME_CLOCK_PAGE } from './time-clock.pages';

const payload = { forFeatureToken: 'mobile.home.timeClock' };

/** Follows the device while the clock is on show. The place of somebody who looks at something else is nobody's business. */
@Injectable()
export class ClockLocationEffects {
  private readonly store = inject(Store);
  private readonly own = inject(OwnClocks);

  readonly followPlace$ = createEffect(() =>
    this.store.select(navigationFeature.selectRouterState).pipe(
      map(({ componentTree }) => componentTree.some(({ component }) => component === TIME_CLOCK_PAGE)),
      distinctUntilChanged(),
      switchMap((isOnShow) => (isOnShow ? this.own.any((clock) => clock.tellsPlace) : of(false))),
      distinctUntilChanged(),
      skipWhile((isFollowed) => !isFollowed),
      map((isFollowed) => (isFollowed ? StartGeolocationForFeature({ payload }) : geolocationActions.stop())),
    ),
  );
}
