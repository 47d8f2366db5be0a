/*
 * Drives a real router through the leave guard, with one page that can refuse and one that can't.
 * Before each test the user goes from /other to /form, so that a step back in the history leads to
 * /other. The tests then set what canLeave answers and leave, through the router or through the
 * browser's history, which the guard treats differently.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavigationCancel, Router, provideRouter, withRouterConfig } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { filter, firstValueFrom } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { AuthDataService } from '../session/session';
import { FakeSession } from '../session/session.fixtures';
import { pageRoutes } from './app-area';
import { KeepsUser } from './leave-guard';
import { PageCovers } from './page-covers';

const canLeave = vi.fn<KeepsUser['canLeave']>();

@Component({ selector: 'pxa-form', template: '' })
class FormPage implements KeepsUser {
  canLeave = canLeave;
}
@Component({ selector: 'pxa-other', template: '' })
class OtherPage {}

let session: FakeSession;
let router: Router;

beforeEach(async () => {
  session = new FakeSession();
  const routes = pageRoutes(
    [
      { id: 'FormPage', route: 'form' },
      { id: 'OtherPage', route: 'other' },
    ],
    { FormPage: () => Promise.resolve(FormPage), OtherPage: () => Promise.resolve(OtherPage) },
  );
  // With 'computed', a cancelled step back is undone by moving forward in the history, so /other
  // stays beneath /form for the next attempt.
  TestBed.configureTestingModule({
    providers: [
      provideRouter(routes, withRouterConfig({ canceledNavigationResolution: 'computed' })),
      { provide: AuthDataService, useValue: session },
    ],
  });
  router = TestBed.inject(Router);
  // The harness skips the router's initial navigation, which would otherwise start listening to
  // popstate; without this call location.back() would never reach the guard.
  router.setUpLocationChangeListener();
  const harness = await RouterTestingHarness.create('/other');
  await harness.navigateByUrl('/form');
});

test('a page is asked before each way out, the browser’s own included, and can keep the user', async () => {
  canLeave.mockReturnValue(Promise.resolve(false));
  expect(await router.navigateByUrl('/other')).toBe(false);
  expect(canLeave).toHaveBeenLastCalledWith({ from: '/form', to: '/other' });

  const location = TestBed.inject(Location);
  location.back();
  // The path reads /form before the step and after its cancellation, so the second call is what
  // proves that the page was asked.
  await vi.waitFor(() => expect(canLeave).toHaveBeenCalledTimes(2));
  await vi.waitFor(() => expect(location.path()).toBe('/form'));

  canLeave.mockReturnValue(true);
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/other'));
});

test('the browser’s way back closes the open menu first, and only then leads back', async () => {
  canLeave.mockReturnValue(true);
  const covers = TestBed.inject(PageCovers);
  // Clears itself, because the guard cancels each step back while this is set, the second one
  // below included.
  const closeBeside = vi.fn(() => (covers.closeBeside = undefined));
  covers.closeBeside = closeBeside;
  const location = TestBed.inject(Location);
  location.back();
  await vi.waitFor(() => expect(closeBeside).toHaveBeenCalledOnce());
  await vi.waitFor(() => expect(location.path()).toBe('/form'));
  location.back();
  await vi.waitFor(() => expect(router.url).toBe('/other'));
});

test('the browser’s way back leaves no typed text over another page', async () => {
  canLeave.mockReturnValue(true);
  document.body.innerHTML = '<ion-alert><textarea class="alert-input">Because</textarea></ion-alert>';
  const location = TestBed.inject(Location);
  // Subscribed before the step back, so the cancellation can't be missed.
  const ended = firstValueFrom(router.events.pipe(filter((event) => event instanceof NavigationCancel)));
  location.back();
  await ended;
  await vi.waitFor(() => expect(location.path()).toBe('/form'));
  document.body.innerHTML = '';
});

test('nobody is kept whose session has ended', async () => {
  // The page would refuse, so true shows that the guard let go without heeding it.
  canLeave.mockReturnValue(false);
  session.isLoggedIn.next(false);
  expect(await router.navigateByUrl('/other')).toBe(true);
});
