/*
 * Starts geolocation when the usage page is reached and stops it when the geolocation pages are
 * left, judging both by the address after each navigation. Leaving counts only as a change from
 * shown to not shown: shown, shown, elsewhere, elsewhere gives one stop, and addresses before the
 * first geolocation page give none.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { distinctUntilChanged, filter, map, skipWhile } from 'rxjs';
import { StartGeolocationForFeature, geolocationActions } from '../../core/location/geolocation.store';
import { RouterNavigated } from '../../core/navigation/navigation.actions';
import { PagesService } from '../../core/pages/pages.service';
import { PLAYGROUND_PAGE } from '../playground.pages';

/** Names what asks for the place of the device. */
export const LOCATION_FEATURE = { payload: { forFeatureToken: 'pellix.TimeClockTitle' } };

@Injectable()
export class FeaturesPlaygroundEffects {
  private readonly actions$ = inject(Actions);
  private readonly pages = inject(PagesService);
  private readonly urls$ = this.actions$.pipe(
    ofType(RouterNavigated),
    map(({ payload }) => payload.routerState.url),
  );

  /**
   * Covers the usage page alone, since that page dispatches no start. The geolocation feature page
   * does so itself.
   */
  readonly initGeolocationPage$ = createEffect(() =>
    this.urls$.pipe(
      filter((url) => url.startsWith(`/${this.pages.getRoute(PLAYGROUND_PAGE)}/geolocation/usage`)),
      map(() => StartGeolocationForFeature(LOCATION_FEATURE)),
    ),
  );

  /** The place of somebody who looks at something else is nobody's business. */
  readonly leaveGeolocationPages$ = createEffect(() =>
    this.urls$.pipe(
      map((url) => /^\/playground\/(?:features\/)?geolocation\b/.test(url)),
      distinctUntilChanged(),
      skipWhile((isShown) => !isShown),
      filter((isShown) => !isShown),
      map(() => geolocationActions.stop()),
    ),
  );
}
