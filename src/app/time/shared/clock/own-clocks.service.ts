import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, distinctUntilChanged, map, of, shareReplay, switchMap } from 'rxjs';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { TimeProductLoader } from '../products/time-product-loader.service';
import { CLOCK_PRODUCTS } from './clock-products';
import { ClockViews } from './clock-views';
import { CLOCK_FLAGS } from './time-clock.pages';

/** The clocks of the products that the user has; nothing is loaded of the others. */
@Injectable({ providedIn: 'root' })
export class OwnClocks {
  private readonly store = inject(Store);
  private readonly loader = inject(TimeProductLoader);

  /** The first is on show. */
  readonly clocks$ = inject(FeatureFlagsService)
    .getEnabledFlags(Object.values(CLOCK_FLAGS))
    .pipe(
      switchMap(() => this.loader.load(CLOCK_PRODUCTS)),
      shareReplay({ bufferSize: 1, refCount: true }),
    );

  /** Whether it holds for one of them. */
  any(question: (clock: ClockViews) => (state: object) => boolean): Observable<boolean> {
    return this.clocks$.pipe(
      switchMap((clocks) =>
        clocks.length > 0 ? combineLatest(clocks.map(({ views }) => this.store.select(question(views)))) : of([]),
      ),
      map((answers) => answers.includes(true)),
      distinctUntilChanged(),
    );
  }
}
