import { Injector } from '@angular/core';
import { Observable, combineLatest, map, of, switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { TEAM_TIME_OFF_PRODUCTS } from './time-off-products';

/** What waits in the product that counts it. */
export const teamSmartLabel = (injector: Injector): Observable<string | null> =>
  combineLatest(
    TEAM_TIME_OFF_PRODUCTS.flatMap(({ flags, waiting }) => (waiting ? [{ flags, waiting }] : [])).map(
      ({ flags, waiting }) =>
        injector
          .get(FeatureFlagsService)
          .hasAny(flags)
          .pipe(
            switchMap((isOn) => (isOn ? waiting() : of(null))),
            switchMap((count) => count?.(injector) ?? of(null)),
          ),
    ),
  ).pipe(map((labels) => labels.find(Boolean) ?? null));
