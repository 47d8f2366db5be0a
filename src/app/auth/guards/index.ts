import { inject } from '@angular/core';
import { CanActivateChildFn, CanActivateFn } from '@angular/router';
import { RequiresAuthGuard } from './requires-auth.guard';
import { AppReadyGuard, InPageRedirectGuard } from './start-up.guards';
import { UnknownAddressGuard } from './unknown-address.guard';

export { inAppPath } from './in-app-path';

export const requiresAuth: CanActivateChildFn = (route, state) => inject(RequiresAuthGuard).canActivate(route, state);
export const whenAppIsReady: CanActivateChildFn = () => inject(AppReadyGuard).canActivate();
export const followsInPageRedirect: CanActivateFn = (route) => inject(InPageRedirectGuard).canActivate(route);
export const leadsToRootPage: CanActivateFn = () => inject(UnknownAddressGuard).canActivate();
