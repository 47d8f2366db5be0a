import { inject } from '@angular/core';
import { CanActivateChildFn, CanActivateFn } from '@angular/router';
import { RequiresAuthGuard } from './requires-auth.guard';
import { SignedOutGuard, UnknownAddressGuard } from './root-page.guards';
import { AppReadyGuard, InPageRedirectGuard } from './start-up.guards';

export { inAppPath } from './in-app-path';

export const requiresAuth: CanActivateChildFn = (route, state) => inject(RequiresAuthGuard).canActivate(route, state);
export const whenAppIsReady: CanActivateChildFn = () => inject(AppReadyGuard).canActivate();
export const followsInPageRedirect: CanActivateFn = (route) => inject(InPageRedirectGuard).canActivate(route);
export const leadsToRootPage: CanActivateFn = () => inject(UnknownAddressGuard).canActivate();
export const leadsSignedInHome: CanActivateFn = () => inject(SignedOutGuard).canActivate();
