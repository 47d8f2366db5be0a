import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Store } from '@ngrx/store';
import { BehaviorSubject, Observable, Subject, of, throwError } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { SPLIT_OUTLET } from '../../core/navigation/detail-pane';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PAGE_TABLES } from '../../core/pages/page-metadata';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { APP_IS_READY$ } from '../auth.tokens';
import { requiresAuth } from '.';

@Component({ selector: 'pxa-person', template: '' })
class PersonPage {}

let session: FakeSession;
/**
 * The stub reads this at each call of isOn(), so a test can replace it between two navigations.
 */
let isOn: Observable<boolean>;
const flagsLoaded = new Subject<void>();
/**
 * Answers every select() of the store; the guard uses it for selectPostloginLoaded. While false, a
 * decision isn't remembered.
 */
const areUserFlags = new BehaviorSubject(true);
const dispatch = vi.fn();
const navigation = { popToRoot: vi.fn(), popToLogin: vi.fn(), popToLoginRedirect: vi.fn() };

beforeEach(() => {
  // The mocks are shared by all tests; without this their calls would add up and break the "once"
  // checks.
  vi.clearAllMocks();
  session = new FakeSession();
  isOn = of(true);
  areUserFlags.next(true);
  // The only page in the table, so the routes for "persons" and "job" have none.
  const page = { id: 'PersonHubPage', route: 'person/:id', featureFlags: { required: ['PROFILE'] } };
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      provideRouter([
        { path: 'person/:id', component: PersonPage, canActivate: [requiresAuth] },
        { path: 'home', component: PersonPage },
        { path: 'persons/:id', component: PersonPage, canActivate: [requiresAuth] },
        { path: 'job/:id', outlet: SPLIT_OUTLET, component: PersonPage, canActivate: [requiresAuth] },
      ]),
      { provide: PAGE_TABLES, useValue: [page], multi: true },
      { provide: APP_IS_READY$, useValue: of(undefined) },
      { provide: Store, useValue: { select: () => areUserFlags, dispatch } },
      { provide: AuthDataService, useValue: session },
      { provide: NavigationService, useValue: navigation },
      { provide: LoggerService, useValue: { debug: vi.fn(), error: vi.fn() } },
      { provide: FeatureFlagsService, useValue: { isOn: () => isOn, onAnyFeatureFlagsLoaded: () => flagsLoaded } },
    ],
  });
});

/** Whether the page opens, asked anew each time. */
async function opens(url = '/person/7?tab=pay'): Promise<boolean> {
  const router = TestBed.inject(Router);
  // Leaves the page first: by default the router doesn't run a guard again when just the query
  // changes.
  await router.navigateByUrl('/home');
  return (await router.navigateByUrl(url)) === true;
}

// The second address has a detail pane open beside the page. Sign-in must still lead to the main
// page, with the pane kept in `url` and the query handed over separately.
test.each(['/person/7', '/person/7(split:job/3)'])(
  'who is signed out signs in first, and finds %s with its parameters and query afterwards',
  async (url) => {
    session.isLoggedIn.next(false);
    expect(await opens(`${url}?tab=pay`)).toBe(false);
    expect(navigation.popToLoginRedirect).toHaveBeenCalledExactlyOnceWith({
      component: 'PersonHubPage',
      params: { id: '7' },
      url,
      queryParams: { tab: 'pay' },
    });
  },
);

test('a page whose flag is off leads back and says why', async () => {
  isOn = of(false);
  expect(await opens()).toBe(false);
  expect(navigation.popToRoot).toHaveBeenCalledOnce();
  // Matched in part, as the payload also has a random id.
  const payload = expect.objectContaining({ translationKey: 'mobile.http.noPermission', delay: 500 }) as unknown;
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ payload }));
});

// The router knows "persons/:id" but the page table doesn't, so the guard finds no node and
// refuses whatever the flags say.
test('an address that no page has opens for nobody', async () => {
  expect(await opens('/persons/7')).toBe(false);
  expect(navigation.popToRoot).toHaveBeenCalledOnce();
});

// The first visit remembers true for "/person/7". With the flag off, "?tab=job" still opens, since
// the query isn't part of the key, while "/person/8" is decided afresh and refused. Loaded flags
// clear the memory, and "/person/7" is refused as well.
test('a decision holds for the path until flags are loaded anew', async () => {
  expect(await opens()).toBe(true);
  isOn = of(false);
  expect(await opens('/person/7?tab=job')).toBe(true);
  expect(await opens('/person/8')).toBe(false);
  flagsLoaded.next();
  expect(await opens()).toBe(false);
});

// Both refusals come with `holds` false, so they aren't stored; a stored one would make the second
// visit fail although the flag is on by then.
test.each([
  ['an error', () => (isOn = throwError(() => new Error('broken')))],
  ['the flags of nobody in particular', () => [(isOn = of(false)), areUserFlags.next(false)]],
])('a decision that came from %s is made anew the next time', async (_name, refuse) => {
  refuse();
  expect(await opens()).toBe(false);
  isOn = of(true);
  areUserFlags.next(true);
  expect(await opens()).toBe(true);
});
