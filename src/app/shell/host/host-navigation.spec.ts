/*
 * Drives the real `HostNavigation` and `ActivatedRouteTracker` against fakes of the services
 * around them. Subjects play the host, the page stream and the router's events, while the arrays
 * `opened` and `sent` record what the app opened and what the host was told. The fakes run
 * synchronously, so a test can call `ask`, `page.next` or `activate` and check the arrays on the
 * next line.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, NavigationCancel, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { BehaviorSubject, Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { ActivatedRouteTracker } from '../../core/navigation/activated-route-tracker';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PagesService } from '../../core/pages/pages.service';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { HostRequest, QuillonEventBusService } from '../../core/quillon/quillon-event-bus.service';
import { AppMenuService } from '../menu/app-menu.service';
import { HostNavigation } from './host-navigation.service';
import { OstrelNavigationService } from './ostrel-navigation.service';
import { QuillonMenuService } from './quillon-menu.service';

function setUp() {
  const requests = new Subject<HostRequest>();
  const background = new Subject<boolean>();
  // Replays the latest page to a late subscriber, so a request made after `HomePage` was pushed
  // goes through at once, while one made during `LoadingPage` waits.
  const page = new BehaviorSubject('LoadingPage');
  const events = new Subject<unknown>();
  const opened: string[] = [];
  const sent: { direction: string; menu: { id?: string; url: string } }[] = [];
  const dispatch = vi.fn();
  /** Whether the user leaves what lies over the page. */
  const user = { leaves: true };
  // Mirrors whether the router has a navigation under way: `open` sets it, `activate` clears it.
  // The service reads it through `currentNavigation` to decide whether the next route belongs to
  // the host's request.
  let isNavigating = false;
  const open = (what: string) => {
    opened.push(what);
    isNavigating = what !== 'ostrel clock';
  };
  TestBed.configureTestingModule({
    providers: [
      ActivatedRouteTracker,
      { provide: LoggerService, useValue: { debug: vi.fn(), info: vi.fn() } },
      { provide: Store, useValue: { dispatch } },
      {
        provide: NavigationService,
        useValue: {
          onPagePushed: () => page,
          shouldBlockSendNavComplete: false,
          // With `leaves` false the callback doesn't run, so neither the navigation nor the answer
          // inside it happens.
          fromOutside: (go: () => void) => user.leaves && go(),
        },
      },
      {
        provide: Router,
        useValue: {
          events,
          parseUrl: (url: string) => url,
          navigateByUrl: open,
          currentNavigation: () => (isNavigating ? {} : null),
        },
      },
      { provide: PagesService, useValue: { getPageByPageName: (path: string) => ({ id: `${path} page` }) } },
      {
        provide: AppMenuService,
        useValue: { findMenuItemById: (id: string) => (id === 'pay' ? { action: () => open('pay') } : null) },
      },
      { provide: QuillonMenuService, useValue: {} },
      { provide: QuillonCommonHelperService, useValue: { getIsInBackground: () => background } },
      {
        provide: OstrelNavigationService,
        useValue: { createDynamicOstrelNavigationFunction: (name: string) => () => open(`ostrel ${name}`) },
      },
      {
        provide: QuillonEventBusService,
        useValue: {
          fromMessage: () => requests,
          // Keeps just the payload: the kind of message and its recipient aren't checked by these
          // tests.
          postMessageWithoutResponse: (_kind: string, _to: null, data: (typeof sent)[0]) => sent.push(data),
        },
      },
    ],
  });
  // Must precede the emissions, as a plain `Subject` doesn't replay what came before the
  // subscription.
  TestBed.inject(HostNavigation).start();
  /** The router has put a page on the screen. */
  const activate = (path: string, url = path) => {
    // One segment serves both lookups: `routeConfig.path` leads to the page name, and `url` is the
    // real path that is joined for the host.
    const segment = { routeConfig: { path }, url: url.split('/') };
    const activatedRoute = { snapshot: { pathFromRoot: [segment] } } as unknown as ActivatedRoute;
    TestBed.inject(ActivatedRouteTracker).update({}, activatedRoute);
    isNavigating = false;
  };
  const ask = (url: string) =>
    requests.next({ action: 'navigateInternally', data: { direction: 'forward', menu: { url } } });
  return { ask, activate, page, background, events, opened, sent, dispatch, user };
}

// Opening and answering are separate results: an empty id and a refused redirect open nothing yet
// are answered, while an unknown id or an unmatched address gets silence.
it.each([
  ['index.html?menuItemRedirect=pay', ['pay'], true],
  ['index.html?menuItemRedirect=unknown', [], false],
  ['index.html?menuItemRedirect=', [], true],
  ['index.html?pageRedirect=true&inPageRedirect=pay%2Fstatements', ['/pay/statements'], true],
  ['index.html?pageRedirect=true&inPageRedirect=%2F%2Fevil.example', [], true],
  ['index.html?inPageRedirect=pay', [], false],
  ['index.html?ostrelNavigation=x&&action=clock', ['ostrel clock'], true],
  ['index.html?ostrelNavigation=x&action=clock', [], false],
])('the host asks for %s: %o opens, and the host is answered: %s', (url, places, isAnswered) => {
  const { ask, page, opened, sent } = setUp();
  ask(url);
  // the first page would take its place
  expect(opened).toEqual([]);
  page.next('HomePage');
  expect(opened).toEqual(places);
  expect(sent).toEqual(isAnswered ? [{ direction: 'forward', menu: { url } }] : []);
});

it('reports each page that the user opens, but not the one that the host asked for', () => {
  const { ask, activate, page, events, sent } = setUp();
  page.next('HomePage');
  // The answer echoes a menu without an id. Activating `pay` then consumes the flag, so `sent`
  // stays at one entry.
  ask('?menuItemRedirect=pay');
  activate('pay');
  expect(sent).toHaveLength(1);
  activate('person/:id', 'person/100245');
  expect(sent[1].menu).toMatchObject({
    id: 'halvo.person/:id page',
    url: 'https://localhost/zaveruvoz/index.html?inPageRedirect=person%2F100245',
  });

  ask('?menuItemRedirect=pay');
  // The cancelled navigation brings no route, so this event must clear the flag. Otherwise
  // `settings` would be taken for the page asked for, and the list below would end after three
  // entries.
  events.next(new NavigationCancel(1, '/pay', 'refused'));
  activate('settings');
  expect(sent.map(({ menu }) => menu.id)).toEqual([
    undefined,
    'halvo.person/:id page',
    undefined,
    'halvo.settings page',
  ]);
});

it.each(['?menuItemRedirect=pay', '?pageRedirect=true&inPageRedirect=pay'])(
  'leaves a form open in which the user wants to stay, though the host asks for %s',
  (url) => {
    const { ask, page, opened, sent, user } = setUp();
    // Past the first page the request no longer waits, so the silence comes from the user's
    // refusal.
    page.next('HomePage');
    user.leaves = false;
    ask(url);
    expect([opened, sent]).toEqual([[], []]);
  },
);

it('pauses and resumes with the host', () => {
  const { background, dispatch } = setUp();
  background.next(true);
  background.next(false);
  expect(dispatch.mock.calls.map(([action]) => (action as { type: string }).type)).toEqual([
    '[App] Platform Pause',
    '[App] Platform Resume',
  ]);
});
