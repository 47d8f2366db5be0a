import { Type } from '@angular/core';
import { ProductViews, TimeProduct } from '../products/time-product-loader.service';

/** A product's time clock. */
export interface ClockViews extends ProductViews {
  /** Title, clock and latest punches. While its input `isPlaceMissing` is true nobody can punch. */
  readonly clock: Type<{ readonly isPlaceMissing: unknown }>;
  /** Whether a punch tells where it was made: selectors of the store. */
  readonly tellsPlace: (state: object) => boolean;
  /** Whether nobody may punch without it. */
  readonly needsPlace: (state: object) => boolean;
}

export type ClockProduct = TimeProduct<ClockViews>;
