import { DestroyRef, Signal, computed, inject } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { Observable, defer, takeWhile } from 'rxjs';
import { mainPathOf } from './detail-pane';

const pathOf = (url: UrlTree | string): string => url.toString().split(/[?#]/)[0];

/** Where the user is. Whoever has tapped on is there already: an answer that comes now must not call that off. */
function address({ url, currentNavigation }: Pick<Router, 'url' | 'currentNavigation'>): string {
  const next = currentNavigation();
  return pathOf(next ? (next.finalUrl ?? next.extractedUrl) : url);
}

/**
 * For a field of a page: whether the user sees it. A page lives on beneath the next one, and so do its requests: an answer
 * leads to another page only as long as this says so.
 */
export function shownPage(): () => boolean {
  const router = inject(Router);
  const page = mainPathOf(address(router));
  let isGone = false;
  inject(DestroyRef).onDestroy(() => (isGone = true));
  return () => !isGone && mainPathOf(address(router)) === page;
}

/**
 * The same for effects and services, `pipe(this.whileOnPage)`: what a tap has waited for counts only where the user has
 * tapped.
 */
export function whileOnPage(): <T>(source: Observable<T>) => Observable<T> {
  const router = inject(Router);
  return (source) =>
    defer(() => {
      const page = address(router);
      return source.pipe(takeWhile(() => address(router) === page));
    });
}

/** Whether another page was asked for that isn't there yet: what comes unasked must not call it off. */
export function isLeavingPage(): Signal<boolean> {
  const router = inject(Router);
  return computed(() => {
    const next = router.currentNavigation()?.extractedUrl;
    return next !== undefined && mainPathOf(next) !== mainPathOf(router.url);
  });
}

/** The page on which something was asked for that comes over it later. */
export interface PageBeneath {
  isOpen(): boolean;
  /** The user is on another one, or on the way there. */
  isLeft(): boolean;
}

/**
 * For services: called when something is asked for. A page that asks as it comes is open by then. With `overNextDetail` it
 * may also come over the detail that is on its way beside the page.
 */
export function pageBeneath(): (overNextDetail?: boolean) => PageBeneath {
  const router = inject(Router);
  return (overNextDetail = false) => {
    const page = pathOf(router.url);
    const next = address(router);
    const pages = overNextDetail && mainPathOf(next) === mainPathOf(page) ? [page, next] : [page];
    // a detail may have come beside it since
    const isThis = (path: string): boolean => pages.includes(path) || mainPathOf(path) === page;
    return { isOpen: () => isThis(pathOf(router.url)), isLeft: () => !isThis(address(router)) };
  };
}
