import { Type } from '@angular/core';
import { ProductViews, TimeProduct } from './time-product-loader.service';

/** What one product shows on a page of which every product has its own. */
export interface TimePageViews extends ProductViews {
  /** The page's header, with its title. */
  readonly header: Type<unknown>;
  /** Stands in the page's content. It finds the page's `ActivatedRoute` where it asks for one. */
  readonly body: Type<unknown>;
  /** Stands in place of both while the product's server doesn't let the user in. */
  readonly refusal?: { readonly isShown: (state: object) => boolean; readonly page: Type<unknown> };
}

export type TimePageProduct = TimeProduct<TimePageViews>;

/** Who may see the page. */
export const pageFlagsOf = (products: readonly TimePageProduct[]) => ({
  hasAny: products.flatMap(({ flags }) => flags),
});
