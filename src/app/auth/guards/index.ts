/*
 * Gathers the guards for the route tables and wraps the injectable ones in functions, which the
 * router calls where inject() works.
 */
import { inject } from '@angular/core';
import { CanActivateChildFn, CanActivateFn } from '@angular/router';
import { RequiresAuthGuard } from './requires-auth.guard';
import { AppReadyGuard, InPageRedirectGuard } from './start-up.guards';

export { inAppPath } from './in-app-path';
export { whereConfigured } from './open-pages.guard';
export { leadsSignedInHome, leadsToRootPage } from './root-page.guards';
export { isStartPage, redirectFrom } from './start-up.guards';

/**
 * Each call gets the same root instance, so the decisions it remembers last from one navigation to
 * the next.
 */
export const requiresAuth: CanActivateChildFn = (route, state) => inject(RequiresAuthGuard).canActivate(route, state);
export const whenAppIsReady: CanActivateChildFn = () => inject(AppReadyGuard).canActivate();
export const followsInPageRedirect: CanActivateFn = (route) => inject(InPageRedirectGuard).canActivate(route);
