/*
 * Checks navigation from the service down to the address in the router, and the bookkeeping of
 * `PageTrail` by itself. The first group runs the real store, effects and router over a small
 * table of routes; session, feature flags and room for a detail are replaced by values that a test
 * can steer. Its tests call `NavigationService`, wait until the router shows the expected address
 * and only then go on, except where a second call is meant to overtake the first. The second group
 * feeds records straight into a trail and needs no injector.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Actions, provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { BehaviorSubject, EMPTY, Subject, firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppIsReady, AppPlatformResume } from '../app-state/app.actions';
import { provideFeatureFlags } from '../flags/feature-flags.providers';
import { FeatureFlagsApiService } from '../flags/feature-flags-api.service';
import { PageCovers } from '../pages/page-covers';
import { PAGE_TABLES } from '../pages/page-metadata';
import { AuthDataService } from '../session/session';
import { HAS_ROOM_FOR_DETAIL } from './detail-pane';
import { navigatedToPage } from './navigated-to-page';
import { NavigationEvent } from './navigation.model';
import { provideNavigation } from './navigation.providers';
import { NavigationService } from './navigation.service';
import { PageStack } from './page-stack';
import { PageTrail } from './page-trail';
import { RouterService } from './router.service';

/**
 * One component serves all routes, since the tests judge a page by its address and its id.
 */
@Component({ selector: 'app-any-page', template: '' })
class AnyPage {}

/**
 * The routes have to agree with the paths given to `provideRouter` below: the ids lead to
 * addresses through this table, and the router must know those addresses.
 */
const PAGES = [
  { id: 'HomePage', route: 'home' },
  { id: 'LoginPage', route: 'login' },
  { id: 'PersonHubPage', route: 'person/:id' },
  { id: 'GivingPage', route: 'giving' },
  { id: 'CampaignsPage', route: 'giving/campaigns' },
  { id: 'ScanPage', route: 'scan' },
  { id: 'SlowPage', route: 'slow' },
];

describe('navigation', () => {
  const logout$ = new Subject<void>();
  // A `BehaviorSubject`, because the effect that reads it needs a value at once. It outlives the
  // single test, so a test that sets it to false has to set it back.
  const isLoggedIn$ = new BehaviorSubject(true);
  // The guard and the room check read these two variables at each call, so a test can change them
  // between two navigations.
  let mayScan = true;
  let hasRoom = true;
  let navigation: NavigationService;
  let router: Router;

  beforeEach(() => {
    mayScan = true;
    hasRoom = true;
    sessionStorage.clear();
    // When `scan` is refused, its guard first calls `popToRoot` and then yields false, by way of
    // the comma expression. The component of `slow` never loads, so a navigation there stays under
    // way until another replaces it. The two routes with the `split` outlet are the details that
    // can stand beside a page.
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'home', component: AnyPage },
          { path: 'login', component: AnyPage },
          { path: 'person/:id', component: AnyPage },
          {
            path: 'giving',
            children: [
              { path: '', component: AnyPage },
              { path: 'campaigns', component: AnyPage },
            ],
          },
          {
            path: 'scan',
            component: AnyPage,
            data: { overlay: true },
            canActivate: [() => mayScan || (navigation.popToRoot(), false)],
          },
          { path: 'slow', loadComponent: () => new Promise<typeof AnyPage>(() => undefined) },
          { path: 'giving/campaigns', outlet: 'split', component: AnyPage },
          { path: 'home', outlet: 'split', component: AnyPage },
        ]),
        provideStore(),
        provideEffects(),
        provideFeatureFlags(),
        provideNavigation(),
        { provide: FeatureFlagsApiService, useValue: { getPreLogin: () => EMPTY } },
        { provide: AuthDataService, useValue: { onLogout: () => logout$, getIsLoggedIn: () => isLoggedIn$ } },
        { provide: PAGE_TABLES, multi: true, useValue: PAGES },
        { provide: HAS_ROOM_FOR_DETAIL, useValue: () => hasRoom },
      ],
    });
    navigation = TestBed.inject(NavigationService);
    router = TestBed.inject(Router);
    // The tests don't run the router's initial navigation, which would otherwise set this up.
    // Without it the router wouldn't hear of `Location.back()`.
    router.setUpLocationChangeListener();
  });

  // The methods of the service return before the page has changed, so the address is polled until
  // it fits.
  const address = (url: string) => vi.waitFor(() => expect(router.url).toBe(url));

  it('fills the route of a page and leaves out absent query parameters', async () => {
    // The id must stay one segment: its slash becomes `%2F`, the bar `%7C` and the space `%20`. In
    // the query `&` becomes `%26`, and `none` is left out.
    navigation.forward('PersonHubPage', { params: { id: '7/1|C 1' }, queryParams: { q: 'a&b', none: undefined } });
    await address('/person/7%2F1%7CC%201?q=a%26b');
    // `merge` keeps `q` from the page before and adds `year`.
    navigation.forward('CampaignsPage', { queryParams: { year: 2024 }, queryParamsHandling: 'merge' });
    await address('/giving/campaigns?q=a%26b&year=2024');
  });

  it.each([{}, { id: '' }, { id: '..' }] as Record<string, string>[])(
    'stays where it is when a page lacks a parameter: %o',
    async (params) => {
      navigation.forward('PersonHubPage', { params });
      navigation.forward('NoSuchPage');
      // A refused call changes nothing that could be waited for, so a valid one follows and its
      // arrival ends the test.
      navigation.forward('HomePage');
      await address('/home');
    },
  );

  it('lays new query parameters over the current ones', async () => {
    navigation.forward('GivingPage', { queryParams: { selfHref: '/a', q: 'x' } });
    await address('/giving?selfHref=%2Fa&q=x');
    navigation.replaceQueryParams({ day: '2024-05-01' });
    // Called without waiting for the change before. `day` is added first, then `q` is removed from
    // that result, so `selfHref` and `day` remain.
    navigation.replaceQueryParams({ q: undefined });
    await address('/giving?selfHref=%2Fa&day=2024-05-01');
  });

  it('opens the page that was tapped, though the one before still changes its address', async () => {
    navigation.forward('GivingPage');
    await address('/giving');
    navigation.forward('CampaignsPage');
    // The push is still under way here. The change of query belongs to the page being left and
    // must not bring the user back to it, nor put `q` on the new page.
    navigation.replaceQueryParams({ q: 'x' });
    await address('/giving/campaigns');
  });

  it('leaves nothing beneath a root page, also when another page was still on its way', async () => {
    navigation.setRootPage('HomePage');
    await address('/home');
    navigation.forward('GivingPage');
    await address('/giving');
    // This page never arrives, so the new root has to replace a pending navigation as well as the
    // two pages already open.
    navigation.forward('SlowPage');
    navigation.setRootPage('LoginPage');
    await address('/login');
    expect(TestBed.inject(PageStack).canGoBack).toBe(false);
  });

  it('opens a detail beside the page where there is room, without a step of its own on the way back', async () => {
    navigation.setRootPage('HomePage');
    await address('/home');
    navigation.forward('GivingPage', { queryParams: { q: 'x' } });
    await address('/giving?q=x');
    // tapped before, and still on its way: what is chosen beside a page doesn't come beside another one
    navigation.forward('SlowPage');
    // The detail goes beside `giving`, the page on the screen, and the pending `slow` is given up.
    // Its `year` joins the `q` of that page in one common query.
    navigation.forward('CampaignsPage', { inSplit: true, queryParams: { year: 2024 } });
    await address('/giving(split:giving/campaigns)?q=x&year=2024');
    const { splitViewRoute, componentTree } = TestBed.inject(RouterService);
    expect(await firstValueFrom(splitViewRoute)).toBe('giving/campaigns');
    // The page comes first and its detail last.
    expect((await firstValueFrom(componentTree)).map(({ component }) => component)).toEqual([
      'GivingPage',
      'CampaignsPage',
    ]);

    // A push without `inSplit` covers both panes; the way back restores them together.
    navigation.forward('PersonHubPage', { params: { id: 7 } });
    await address('/person/7');
    navigation.back();
    await address('/giving(split:giving/campaigns)?q=x&year=2024');
    // One step leads from page and detail to home. Had the detail been a step of its own,
    // `/giving?q=x` would come first.
    navigation.back();
    await address('/home');

    // The same request without room gives a page of its own, at the plain address.
    hasRoom = false;
    navigation.forward('CampaignsPage', { inSplit: true });
    await address('/giving/campaigns');
  });

  // Each row holds the page opened in place of `campaigns`, its options, the address on arrival
  // and the address one step further back. In the first row the page beneath is returned to with
  // its `q=x`, so home comes next. In the others a new page takes the place of `campaigns`, and
  // `/giving?q=x` still lies beneath.
  it.each([
    ['leads back to the page right beneath', 'GivingPage', {}, '/giving?q=x', '/home'],
    ['hands something over to it', 'GivingPage', { state: { done: true } }, '/giving', '/giving?q=x'],
    ['asks it for something', 'GivingPage', { queryParams: { q: 'y' } }, '/giving?q=y', '/giving?q=x'],
    ['opens another page', 'ScanPage', {}, '/scan', '/giving?q=x'],
  ])('in place of a page that is done %s', async (_, pageId, options, arrival, before) => {
    navigation.setRootPage('HomePage');
    await address('/home');
    navigation.forward('GivingPage', { queryParams: { q: 'x' } });
    await address('/giving?q=x');
    navigation.forward('CampaignsPage');
    await address('/giving/campaigns');
    navigation.forward(pageId, { ...options, replaceUrl: true });
    await address(arrival);
    // Uses the browser's history rather than the service, so the entries themselves are checked.
    TestBed.inject(Location).back();
    await address(before);
  });

  it('leads back by one step, though “Back” is tapped before a page that is done has gone', async () => {
    for (const pageId of ['HomePage', 'GivingPage', 'CampaignsPage']) {
      navigation.forward(pageId);
      // Turns the id into a part of the address, such as `CampaignsPage` into `campaigns`.
      await vi.waitFor(() => expect(router.url).toContain(pageId.replace('Page', '').toLowerCase()));
    }
    // The spy still calls the real method, so the page does move while the calls are counted.
    const back = vi.spyOn(TestBed.inject(Location), 'back');
    navigation.forward('GivingPage', { replaceUrl: true });
    // Follows at once, while the replacement is leading back to `giving`. A second step would end
    // on home.
    navigation.back();
    await address('/giving');
    expect(back).toHaveBeenCalledOnce();
  });

  it('leads home from a root page that the user may no longer see', async () => {
    navigation.setRootPage('ScanPage');
    await address('/scan');
    navigation.forward('GivingPage');
    await address('/giving');
    // From here on the root itself is refused. `popToRoot` returns to `/scan`, the guard refuses
    // and calls `popToRoot` again, and as `/scan` is then the page being opened, the home page
    // becomes the root instead.
    mayScan = false;
    navigation.popToRoot();
    await address('/home');
  });

  it('opens the page asked for while signed out on top of the home page, once', async () => {
    // The url lacks the query, which comes from `queryParams` when the page is opened.
    const target = {
      component: 'PersonHubPage',
      params: { id: '7' },
      url: '/person/7',
      queryParams: { selfHref: '/x' },
    };
    navigation.popToLoginRedirect(target);
    await address('/login');
    navigation.setRootPage('HomePage');
    await address('/person/7?selfHref=%2Fx');
    // Goes through `explicitlyBack`, which doesn't look for a redirect.
    navigation.home();
    await address('/home');

    navigation.popToLoginRedirect(target);
    await address('/login');
    // The logout falls between registering the target and opening the home page, so the target is
    // gone and home stays on the screen.
    logout$.next();
    navigation.setRootPage('HomePage');
    await address('/home');
  });

  it('opens it with the detail that was asked for beside it', async () => {
    const url = '/giving(split:giving/campaigns)';
    navigation.popToLoginRedirect({ component: 'GivingPage', params: {}, url, queryParams: { q: 'x' } });
    await address('/login');
    // The url has a `split` part, so it is pushed as a whole instead of being rebuilt from page id
    // and parameters, which would lose the detail.
    navigation.setRootPage('HomePage');
    await address(`${url}?q=x`);
    navigation.back();
    await address('/home');
  });

  it.each([
    ['a link', () => navigation.fromOutside(() => navigation.forward('GivingPage')), '/giving'],
    ['the browser’s back button', () => Promise.resolve(TestBed.inject(Location).back()), '/home'],
  ])(
    'calls off questions about the page from which %s leads, but no typed text, nor what only tells',
    async (...way) => {
      const [, leave, arrival] = way;
      navigation.forward('HomePage');
      await address('/home');
      navigation.forward('CampaignsPage');
      await address('/giving/campaigns');
      const [cancel, ok] = ['alert-button-role-cancel', ''].map(
        (role) => `<button class="alert-button ${role}"></button>`,
      );
      // `question` can be cancelled or confirmed, while `told` has a single button and nothing to
      // decide. `text` holds typed words and `noText` an empty field. `choice` has no cancel
      // button, so it can't be called off by a click on one.
      const alerts = {
        question: `${cancel}${ok}`,
        told: cancel,
        text: `<textarea class="alert-input">Because</textarea><p>${cancel}${ok}</p>`,
        noText: `<textarea class="alert-input"></textarea><p>${cancel}${ok}</p>`,
        choice: `<button class="alert-radio"></button><p>${ok}</p>`,
      };
      const calledOff: string[] = [];
      for (const [name, content] of Object.entries(alerts)) {
        // Both ways of calling off are recorded under the same name: `dismiss` here, and the click
        // on the cancel button below.
        const alert = Object.assign(document.createElement('ion-alert'), { dismiss: () => calledOff.push(name) });
        alert.innerHTML = `<div>${content}</div>`;
        // Takes the alert out of the page as a closing alert would go, so that it isn't found a
        // second time.
        alert.querySelector('.alert-button-role-cancel')?.addEventListener('click', () => {
          alert.remove();
          calledOff.push(name);
        });
        document.body.append(alert);
      }
      await leave();
      await address(arrival);
      // With the browser's button the questions are called off at the start of the navigation and
      // again after its guards. An alert that is dismissed stays in the page here and can be
      // recorded twice, hence the set.
      expect([...new Set(calledOff)]).toEqual(['question', 'noText', 'choice']);
      // `told` and `text` are still in the page and would otherwise be there for the next case.
      document.body.innerHTML = '';
    },
  );

  it('closes the menu before a notification opens its page', async () => {
    const close = vi.fn();
    // The callback is optional on `PageCovers`; the test sets it in place of a menu.
    TestBed.inject(PageCovers).closeBeside = close;
    await navigation.fromOutside(() => navigation.forward('GivingPage'));
    await address('/giving');
    expect(close).toHaveBeenCalledOnce();
  });

  it('tells features which page a navigation shows, once navigation is ready', async () => {
    const events: NavigationEvent[] = [];
    TestBed.runInInjectionContext(() =>
      TestBed.inject(Actions)
        .pipe(navigatedToPage(['CampaignsPage', 'GivingPage']))
        .subscribe((event) => events.push(event)),
    );
    navigation.forward('GivingPage');
    await address('/giving');
    // some links name a parameter twice
    await TestBed.inject(Router).navigateByUrl('/giving/campaigns?q=x&q=y');
    // Two watched pages have been shown, but nothing is delivered before `AppIsReady`.
    expect(events).toEqual([]);
    TestBed.inject(Store).dispatch(AppIsReady());
    // Only the page on the screen at that moment is told, not `GivingPage` before it. Of the two
    // values for `q` the first is kept.
    expect(events.map(({ pageId, queryParams }) => [pageId, queryParams])).toEqual([['CampaignsPage', { q: 'x' }]]);

    navigation.forward('ScanPage');
    await address('/scan');
    navigation.forward('GivingPage');
    await address('/giving');
    // `scan` is marked as an overlay in its route data. Coming back from it to a watched page
    // isn't a new visit, so the count stays at one.
    expect(events).toHaveLength(1);
    const tree = await firstValueFrom(TestBed.inject(RouterService).componentTree);
    expect(tree.map(({ component }) => component)).toEqual(['GivingPage']);
  });

  it('counts a page as opened anew when the app comes to the front on another day', async () => {
    // Only `Date` is faked; the timers remain real, as the polling for an address and the wait
    // below depend on them. Months count from zero, so this is 31 March, one minute before
    // midnight.
    vi.useFakeTimers({ now: new Date(2024, 2, 31, 23, 59), toFake: ['Date'] });
    const store = TestBed.inject(Store);
    store.dispatch(AppIsReady());
    let visits = 0;
    TestBed.runInInjectionContext(() =>
      TestBed.inject(Actions)
        .pipe(navigatedToPage('GivingPage'))
        .subscribe(() => visits++),
    );
    const visitsAfterResume = async () => {
      store.dispatch(AppPlatformResume());
      // The effect emits through `asapScheduler`, which is later than the dispatch but before this
      // timeout.
      await new Promise((resolve) => setTimeout(resolve));
      return visits;
    };
    navigation.forward('GivingPage');
    await address('/giving');
    expect(await visitsAfterResume()).toBe(1);
    vi.setSystemTime(new Date(2024, 3, 1, 0, 1));
    // Two minutes have passed, yet it is 1 April: the day counts, not the time elapsed.
    expect(await visitsAfterResume()).toBe(2);
    // The repeated `RouterNavigated` has also renewed the remembered day, so a second resume on 1
    // April adds nothing.
    expect(await visitsAfterResume()).toBe(2);
    vi.setSystemTime(new Date(2024, 3, 2));
    // It is another day again, but a signed-out user gets no new visit.
    isLoggedIn$.next(false);
    expect(await visitsAfterResume()).toBe(2);
    isLoggedIn$.next(true);
    vi.useRealTimers();
  });
});

describe('the trail of pages', () => {
  // In the second row `pay` returns to its old place above home, but the browser's entry before it
  // is `inbox`, so the page beneath can't be reached by one step of history.
  it.each([
    ['a page opened on top', ['home', 'pay'], { beneath: 'home', byHistory: true }],
    ['a page opened again from above it', ['home', 'pay', 'inbox', 'pay'], { beneath: 'home', byHistory: false }],
    ['the root page', ['home'], { beneath: undefined, byHistory: false }],
  ])('knows how to go back from %s', (_, paths, expected) => {
    const trail = new PageTrail();
    paths.forEach((path, id) => trail.record({ id, path, direction: 'forward', replaced: false }));
    expect({ beneath: trail.pathBeneath, byHistory: trail.historyLeadsBeneath }).toEqual(expected);
  });

  it('follows the browser’s buttons', () => {
    const trail = new PageTrail();
    ['home', 'pay', 'inbox'].forEach((path, id) => trail.record({ id, path, direction: 'forward', replaced: false }));
    // Plays a press of the browser's button: `restoredId` names the navigation that left the entry
    // now returned to, and `id` is the new navigation. The direction is asked before recording,
    // since the record changes the trail.
    const press = (id: number, path: string, restoredId: number) => {
      const direction = trail.directionTo(restoredId);
      trail.record({ id, path, restoredId, direction, replaced: direction !== 'forward' });
      return [direction, trail.pathBeneath, trail.historyLeadsBeneath];
    };
    expect(press(3, 'pay', 1)).toEqual(['back', 'home', true]);
    expect(press(4, 'home', 0)).toEqual(['back', undefined, false]);
    // The first press gave the entry of `pay` the id 3 in place of 1, so going forward finds it
    // under 3. `inbox` wasn't visited since and still answers to 2.
    expect(press(5, 'pay', 3)).toEqual(['forward', 'home', true]);
    expect(press(6, 'inbox', 2)).toEqual(['forward', 'pay', true]);
    // An id that the trail doesn't know counts as back, with nothing beneath.
    expect(press(7, 'elsewhere', 99)).toEqual(['back', undefined, false]);
  });

  it.each([
    ['a detail has come beside it', 'person', 'root'],
    ['its query has changed', 'person', 'forward'],
    ['another page has taken its place', 'thanks', 'forward'],
  ] as const)('brings a page back on top of the one beneath: %s', (_, path, direction) => {
    const trail = new PageTrail();
    trail.record({ id: 0, path: 'team', direction: 'root', replaced: true });
    trail.record({ id: 1, path: 'person', direction: 'forward', replaced: false });
    // Navigation 2 takes the entry of navigation 1, so `person` is to be found under the id 2 from
    // now on, whatever its path or direction.
    trail.record({ id: 2, path, direction, replaced: true });
    trail.record({ id: 3, path: 'team', restoredId: 0, direction: trail.directionTo(0), replaced: true });
    // After the return to `team` the replaced entry must still lie ahead of it.
    expect(trail.directionTo(2)).toBe('forward');
  });
});
