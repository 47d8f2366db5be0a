import { Injectable, inject } from '@angular/core';
import { concatLatestFrom } from '@ngrx/operators';
import { MonoTypeOperatorFunction, filter, map, pipe } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';

/** The flag of each product's clock. Somebody may have several: the first one is on show. */
const CLOCK_FLAGS = {
  selmo: flag.SELMO_MYSELF_MOBILE_CLOCK_VIEW,
  tavro: flag.TAVRO_MYSELF_PUNCH_VIEW,
  wfm: flag.WFM_MYSELF_MOBILE_CLOCK_VIEW,
} as const;
export type ClockProduct = keyof typeof CLOCK_FLAGS;
const PRODUCTS = Object.keys(CLOCK_FLAGS) as ClockProduct[];

/** Whose clock the user punches. */
@Injectable({ providedIn: 'root' })
export class ClockProducts {
  readonly enabled$ = inject(FeatureFlagsService)
    .getEnabledFlags(Object.values(CLOCK_FLAGS))
    .pipe(map((flags) => PRODUCTS.filter((product) => flags.includes(CLOCK_FLAGS[product]))));
  readonly shown$ = this.enabled$.pipe(map(([first]) => first));

  /** The clocks of one page hear the same actions: each answers only while it is the one on show. */
  whileShown<T>(product: ClockProduct): MonoTypeOperatorFunction<T> {
    return pipe(
      concatLatestFrom(() => this.shown$),
      filter(([, shown]) => shown === product),
      map(([value]) => value),
    );
  }
}
