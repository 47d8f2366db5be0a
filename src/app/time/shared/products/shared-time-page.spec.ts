/*
 * Checks which products `loadShownProducts` lets through for a set of flags, and how often
 * `reportTimeProducts` dispatches. The loader is the real one on top of a fake flags service. The
 * products are stubs whose only flag is their own id.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Store } from '@ngrx/store';
import { BehaviorSubject, of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AddTimeProductsTrackingUrlParams } from '../../../core/app-state';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { loadShownProducts, reportTimeProducts } from './shared-time-page';
import { TimePageProduct } from './time-pages';
import { TimeProductLoader } from './time-product-loader.service';

const product = (id: TimePageProduct['id']): TimePageProduct => ({
  id,
  flags: [id],
  load: () => Promise.resolve({ providers: [], header: Object, body: Object }),
});
const products = (['selmo', 'workforce', 'tavro'] as const).map(product);
const userWith = (...flags: readonly string[]) => ({
  provide: FeatureFlagsService,
  useValue: { hasAny: (ids: readonly string[]) => of(ids.some((id) => flags.includes(id))) },
});

// Selmo shuts out the other two. Without it the result keeps the order of `products`, not that of
// the flags: `tavro, workforce` goes in, `workforce, tavro` comes out.
it.each([
  [['selmo', 'workforce', 'tavro'], ['selmo']],
  [
    ['tavro', 'workforce'],
    ['workforce', 'tavro'],
  ],
  [[], []],
])('whoever has %j sees %j', async (flags, shown) => {
  TestBed.configureTestingModule({ providers: [userWith(...flags)] });
  const loaded = await loadShownProducts(TestBed.inject(TimeProductLoader), products);
  expect(loaded.map(({ product: { id } }) => id)).toEqual(shown);
});

it('reports all products again when the page is about somebody else', () => {
  // A `BehaviorSubject` emits on subscribing, which makes the first report; the `next` below makes
  // the second.
  const [dispatch, queryParamMap] = [vi.fn(), new BehaviorSubject(convertToParamMap({}))];
  TestBed.configureTestingModule({
    providers: [
      userWith('tavro'),
      { provide: Store, useValue: { dispatch } },
      { provide: ActivatedRoute, useValue: { queryParamMap } },
    ],
  });
  // The function calls `inject`, and `takeUntilDestroyed` without an argument, so it needs an
  // injection context.
  TestBed.runInInjectionContext(() => reportTimeProducts(products));
  queryParamMap.next(convertToParamMap({ empId: 'T7' }));
  // Workforce is reported under the key `wfm`, and a product that the user lacks is false rather
  // than left out.
  const report = AddTimeProductsTrackingUrlParams({ payload: { selmo: false, wfm: false, tavro: true } });
  expect(dispatch.mock.calls).toEqual([[report], [report]]);
});
