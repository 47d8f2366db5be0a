import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { isInDetailPane } from './detail-pane';

/**
 * For pages that show what their query names. The host application keeps an address without its query, and loads that: it
 * leads to the list in which the user finds the thing again.
 */
export const needsQuery =
  (name: string, routes: readonly string[], list: string): CanActivateChildFn =>
  (page) =>
    !routes.includes(page.routeConfig?.path ?? '') ||
    !!page.queryParamMap.get(name) ||
    // there the pane says that nothing is chosen
    isInDetailPane(page) ||
    inject(Router).createUrlTree([list]);
