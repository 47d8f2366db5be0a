import { Injectable, inject } from '@angular/core';
import { concatLatestFrom } from '@ngrx/operators';
import { MonoTypeOperatorFunction, filter, map, pipe } from 'rxjs';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { CLOCK_FLAGS } from './time-clock.pages';

type ClockId = keyof typeof CLOCK_FLAGS;
const IDS = Object.keys(CLOCK_FLAGS) as ClockId[];

/** Whose clock the user punches. Somebody may have several: the first one is on show. */
@Injectable({ providedIn: 'root' })
export class ShownClock {
  private readonly shown$ = inject(FeatureFlagsService)
    .getEnabledFlags(Object.values(CLOCK_FLAGS))
    .pipe(map((flags) => IDS.find((id) => flags.includes(CLOCK_FLAGS[id]))));

  /** The clocks of one page hear the same actions: each answers only while it is the one on show. */
  whileShown<T>(clock: ClockId): MonoTypeOperatorFunction<T> {
    return pipe(
      concatLatestFrom(() => this.shown$),
      filter(([, shown]) => shown === clock),
      map(([value]) => value),
    );
  }
}
