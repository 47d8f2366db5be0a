import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, Router, RouterStateSnapshot } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RequiresAuthGuard } from '../guards/requires-auth.guard';
import { AuthManagementService } from './auth-management.service';
import { wantsRecentSignIn } from './recent-sign-in.guard';

test.each([
  ['a link, confirmed', true, true, 0],
  ['a link, not confirmed: the page before stays', true, false, 0],
  ['a typed address, not confirmed: there is no page before', false, false, 1],
])('%s', async (_, navigated, isConfirmed, leads) => {
  const popToRoot = vi.fn();
  const confirmUser = vi.fn(() => Promise.resolve(isConfirmed));
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigated } },
      { provide: NavigationService, useValue: { popToRoot } },
      { provide: RequiresAuthGuard, useValue: { lookupComponentNode: () => ({ component: 'EmploymentPage' }) } },
      { provide: AuthManagementService, useValue: { confirmUser } },
    ],
  });
  const state = { url: '/person/7/employment', root: { queryParams: {} } } as RouterStateSnapshot;
  const route = { outlet: 'primary', pathFromRoot: [] } as unknown as ActivatedRouteSnapshot;
  const mayOpen = await TestBed.runInInjectionContext(() => wantsRecentSignIn(route, state));
  expect([mayOpen, popToRoot.mock.calls.length]).toEqual([isConfirmed, leads]);
  expect(confirmUser).toHaveBeenCalledWith(expect.objectContaining({ url: '/person/7/employment' }));
});
