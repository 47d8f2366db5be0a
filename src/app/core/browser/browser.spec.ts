/*
 * Checks how addresses are opened, when the device's store is launched, and which title the
 * document gets, using services from Angular's TestBed. The opening tests put a fake object into
 * the service's `window` field and inspect the calls made on it, while the store test replaces the
 * whole opener. The title tests read Angular's `Title` after translations or real router
 * navigations have run. Where a test needs its own providers or imports, it configures them before
 * its first inject, because TestBed accepts no more once it has created its injector.
 */
import { TestBed } from '@angular/core/testing';
import { Title } from '@angular/platform-browser';
import { Router, provideRouter } from '@angular/router';
import { TranslocoService, TranslocoTestingModule } from '@jsverse/transloco';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { DeviceInformation, OPEN_OUTSIDE } from '../../platform';
import { LoggerService } from '../logging/logger.service';
import { runningInQuillon } from '../session/session';
import { AppStoreService } from './app-store.service';
import { OpenUrlWindowService } from './open-url-window.service';
import { PageTitleService } from './page-title.service';
import { UrlOpenerService } from './url-opener.service';

it('hands addresses to an iPhone itself, which lets no page open a window once a server has answered', async () => {
  // `openOutside` answers true for the https address and false for 'unknown:1', so one run covers
  // both an address that the device took and one that it couldn't open.
  const [open, openOutside] = [vi.fn(), vi.fn((url: string) => Promise.resolve(url.startsWith('https:')))];
  TestBed.configureTestingModule({ providers: [{ provide: OPEN_OUTSIDE, useValue: openOutside }] });
  const opener = TestBed.inject(OpenUrlWindowService);
  opener.window = { open } as unknown as Window;
  for (const url of ['https://x.example', 'unknown:1']) opener.openInSystemBrowser(url);
  // The fallback runs in a promise callback after `openInSystemBrowser` has already returned null,
  // hence the wait. "Exactly once" also shows that the https address opened no window besides.
  await vi.waitFor(() => expect(open).toHaveBeenCalledExactlyOnceWith('unknown:1', '_system', 'noopener'));
  expect(openOutside).toHaveBeenCalledTimes(2);
});

// Each row holds the host flag and the complete list of expected calls. `mock.calls` keeps one
// argument list per call, so the first row means one call with one argument, and the second none.
it.each([
  [true, [[expect.stringMatching(/^itms-apps:.*\/id7\?/)]]],
  [false, []],
])(
  'opens the device’s store where it runs in the host application (%s), not in a browser',
  async (isInHost, opened) => {
    const openInSystemBrowser = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: runningInQuillon, useValue: isInHost },
        { provide: DeviceInformation, useValue: {} },
        { provide: LoggerService, useValue: { debug: vi.fn() } },
        { provide: UrlOpenerService, useValue: { openInSystemBrowser } },
      ],
    });
    await TestBed.inject(AppStoreService).launchAppMarket('7', 'com.other');
    expect(openInSystemBrowser.mock.calls).toEqual(opened);
  },
);

describe('OpenUrlWindowService', () => {
  let opener: OpenUrlWindowService;
  // Created once for the whole block, so it collects calls until `afterEach` resets it; without
  // that, the next row would compare its single expected call with a longer list.
  const open = vi.fn();

  beforeEach(() => {
    opener = TestBed.inject(OpenUrlWindowService);
    opener.window = { open } as unknown as Window;
    vi.spyOn(console, 'warn').mockReturnValue();
  });
  afterEach(() => {
    open.mockReset();
    vi.restoreAllMocks();
  });

  it.each([
    ['a bare host, in this window', () => opener.open('news.example/a'), ['http://news.example/a', '_self', undefined]],
    [
      'a bare host that leads on to another',
      () => opener.open('news.example?to=https://x.example'),
      ['http://news.example?to=https://x.example', '_self', undefined],
    ],
    [
      'an address, outside',
      () => opener.open('HTTPS://x.example', { external: true }),
      ['HTTPS://x.example', '_blank', 'noopener'],
    ],
    ['a path', () => opener.open('/terms-of-use'), ['/terms-of-use', '_self', undefined]],
    ['a link as it is', () => opener.open('tel:1', { normalize: false }), ['tel:1', '_self', undefined]],
    [
      'the system browser',
      () => opener.openInSystemBrowser('market://details'),
      ['market://details', '_system', 'noopener'],
    ],
    ['a link to a host', () => opener.openOuterLink('//x.example'), ['https://x.example', '_system', 'noopener']],
    ['an e-mail address', () => opener.openMailTo('a@b.example'), ['mailto:a@b.example', '_blank', 'noopener']],
    ['a mail link', () => opener.openMailTo('mailto:a@b.example'), ['mailto:a@b.example', '_blank', 'noopener']],
  ])('opens %s', (_, act, call) => {
    // The calls are read without waiting. The '_blank' and '_system' rows therefore need a falsy
    // OPEN_OUTSIDE here: given a function, `openIn` would reach the window only after its promise.
    act();
    expect(open.mock.calls).toEqual([call]);
  });

  it.each([
    '',
    'javascript://x.example/%0aalert(1)',
    ' \u0001JavaScript:alert(1)',
    'java\nscript:alert(1)',
    'data:text/html,<script>alert(1)</script>',
    'vbscript:x',
  ])('refuses %j', (url) => {
    // With `normalize` false the address arrives unchanged, so the refusal has to come from the
    // scheme check itself, or from the test for an empty address in the first row.
    opener.open(url, { normalize: false });
    opener.open(url.includes('://') ? url : '');
    // Only `open` tests for an empty address, so that row leaves this call out.
    if (url) opener.openInSystemBrowser(url);
    expect(open).not.toHaveBeenCalled();
    expect(console.warn).toHaveBeenCalled();
  });
});

it('titles the page in the language of the user', () => {
  TestBed.configureTestingModule({
    imports: [
      TranslocoTestingModule.forRoot({
        langs: { en: { 'mobile.pay': 'Pay of {{year}}' }, fr: { 'mobile.pay': 'Paie de {{year}}' } },
        translocoConfig: { availableLangs: ['en', 'fr'], defaultLang: 'en', reRenderOnLangChange: true },
        preloadLangs: true,
      }),
    ],
  });
  const [pages, title] = [TestBed.inject(PageTitleService), TestBed.inject(Title)];
  pages.setTitleByKey('mobile.pay', { year: 2024 });
  expect(title.getTitle()).toBe('Pay of 2024 | Orvo Halvo');
  // The subscription behind the title is still alive, so the new language reaches it without
  // another call to `setTitleByKey`.
  TestBed.inject(TranslocoService).setActiveLang('fr');
  expect(title.getTitle()).toBe('Paie de 2024 | Orvo Halvo');
  // Showing a new title ends the subscription to the translated one. Switching the language
  // afterwards must therefore leave 'Sign in' as it is.
  pages.setTitleNoBranding('Sign in');
  TestBed.inject(TranslocoService).setActiveLang('en');
  expect(title.getTitle()).toBe('Sign in');
});

it('gives a page its title back when the user returns to it', async () => {
  TestBed.configureTestingModule({
    imports: [TranslocoTestingModule.forRoot({ langs: {} })],
    providers: [provideRouter([{ path: '**', children: [] }])],
  });
  const [pages, title, router] = [TestBed.inject(PageTitleService), TestBed.inject(Title), TestBed.inject(Router)];
  // Titles are kept under the router's current path, so the navigation must have ended before the
  // title is set.
  await router.navigateByUrl('/pay');
  pages.setTitle('Pay');
  // The query is cut off before the lookup: '/pay?year=2024' finds what was kept for '/pay'.
  await router.navigateByUrl('/pay?year=2024');
  await router.navigateByUrl('/pay/statements');
  pages.setTitle('Pay statements');
  // The page sets nothing this time. NavigationEnd alone must bring 'Pay' back in place of 'Pay
  // statements'.
  await router.navigateByUrl('/pay?year=2024');
  expect(title.getTitle()).toBe('Pay | Orvo Halvo');
});

it('calls a page as its header does, unless the page says a title itself', async () => {
  TestBed.configureTestingModule({
    imports: [TranslocoTestingModule.forRoot({ langs: {} })],
    providers: [provideRouter([{ path: '**', children: [] }])],
  });
  const [pages, title, router] = [TestBed.inject(PageTitleService), TestBed.inject(Title), TestBed.inject(Router)];
  await router.navigateByUrl('/jobs');
  pages.setHeading('Jobs');
  await router.navigateByUrl('/article');
  pages.setTitle('Pay days');
  // The heading comes after the title and must not replace it: it is stored for '/article', but
  // not shown, because that path has a title.
  pages.setHeading('Article');
  expect(title.getTitle()).toBe('Pay days | Orvo Halvo');
  // No title was ever set for '/jobs', so the lookup goes on to the heading kept there.
  await router.navigateByUrl('/jobs');
  expect(title.getTitle()).toBe('Jobs | Orvo Halvo');
});
