import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, CanActivateChildFn } from '@angular/router';
import { Store } from '@ngrx/store';
import { combineLatest, switchMap, take } from 'rxjs';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { TimePageProduct, TimePageViews } from './time-pages';
import { LoadedProduct, TimeProductLoader } from './time-product-loader.service';

/** Whoever has Selmo sees nothing else; the other products stand on the page together. */
export async function loadShownProducts(
  loader: TimeProductLoader,
  products: readonly TimePageProduct[],
): Promise<readonly LoadedProduct<TimePageViews>[]> {
  const selmo = await loader.load(products.filter(({ id }) => id === 'selmo'));
  return selmo.length > 0 ? selmo : loader.load(products.filter(({ id }) => id !== 'selmo'));
}

/** The products come before the page: what they load when it is opened must hear of its opening. */
export const shownProductsAreThere =
  (products: readonly TimePageProduct[]): CanActivateChildFn =>
  async () => {
    await loadShownProducts(inject(TimeProductLoader), products);
    return true;
  };

/** Tells which of the products the user has, each time that the page is about something else. */
export function reportTimeProducts(products: readonly TimePageProduct[]): void {
  const store = inject(Store);
  const flags = inject(FeatureFlagsService);
  const checks = products.map(({ id, flags: any }) => [id === 'workforce' ? 'wfm' : id, flags.hasAny(any)] as const);
  inject(ActivatedRoute)
    .queryParamMap.pipe(
      switchMap(() => combineLatest(Object.fromEntries(checks)).pipe(take(1))),
      takeUntilDestroyed(),
    )
    .subscribe((payload) => store.dispatch(AddTimeProductsTrackingUrlParams({ payload })));
}
