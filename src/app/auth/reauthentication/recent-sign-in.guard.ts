import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { isInDetailPane } from '../../core/navigation/detail-pane';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RequiresAuthGuard } from '../guards/requires-auth.guard';
import { AuthManagementService } from './auth-management.service';

/** On pages that show only to somebody who has signed in lately what they are about, on whichever way they are opened. */
export const wantsRecentSignIn: CanActivateFn = async (route, state) => {
  const [router, navigation] = [inject(Router), inject(NavigationService)];
  const node = inject(RequiresAuthGuard).lookupComponentNode(state, isInDetailPane(route));
  const { queryParams } = state.root;
  const page = node ? { ...node, url: state.url, queryParams } : undefined;
  const mayOpen = await inject(AuthManagementService).confirmUser(page);
  // whoever typed the address would stay before an empty window
  if (!mayOpen && !router.navigated) navigation.popToRoot();
  return mayOpen;
};
