import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter, withRouterConfig } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { PageStack } from './page-stack';

@Component({ selector: 'app-any-page', template: '' })
class AnyPage {}

test('a page that is refused after a reload takes nobody further back', async () => {
  const routes = [{ path: 'pay', component: AnyPage, canActivate: [() => false] }];
  TestBed.configureTestingModule({
    providers: [provideRouter(routes, withRouterConfig({ canceledNavigationResolution: 'computed' }))],
  });
  const location = TestBed.inject(Location);
  location.replaceState('/pay', '', { navigationId: 5, ɵrouterPageId: 3 });
  const historyGo = vi.spyOn(location, 'historyGo');
  TestBed.inject(PageStack);
  expect(await TestBed.inject(Router).navigateByUrl('/pay', { replaceUrl: true })).toBe(false);
  expect(historyGo).not.toHaveBeenCalled();
});
