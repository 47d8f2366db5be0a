/*
 * Runs QarnIframeService against stubbed surroundings and checks what it does with real iframe
 * elements in the test document. The tests push values into subjects for the id token, the user,
 * the web address and the connection, then read the outcome from the frames on the page and the
 * recorded calls of the messaging and plug-in stubs. Time is faked, so pauses of a minute or an
 * hour pass at once. Most steps follow one order: signIn makes the frame appear, load lets its
 * page answer, and only then is a login expected.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, NEVER, Observable, Subject, TimeoutError, defer, map, of, throwError } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { selectIdTokenValue } from '../../auth/session/auth.selectors';
import { getAppIsOffline } from '../../core/app-state';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { DevicePlugins } from '../../platform/plugins/device-plugins';
import { FakeFlags, fakeLogger, provideFakes } from '../embedded.fixtures';
import { QarnUrlProvider } from '../navigation/qarn-url-provider';
import { QarnPluginService } from '../plugin/qarn-plugin.service';
import { WindowRelay } from '../plugin/window-relay';
import { QarnEmbeddedAppService } from './qarn-embedded-app.service';
import { QarnEmbeddedAppState } from './qarn-embedded-app.state';
import { QarnIframeMessagingService } from './qarn-iframe-messaging.service';
import { QarnIframeService } from './qarn-iframe.service';

/**
 * The access token follows the signed-in user: null as long as sub is null, otherwise a token that
 * doesn't expire.
 */
class Session extends FakeSession {
  readonly sub = new BehaviorSubject<string | null>(null);
  override getAccessToken = () =>
    this.sub.pipe(map((sub) => sub && { value: 't', sub, expireTime: Infinity })) as never;
}

let session: Session;
/**
 * These subjects are created once for all tests and keep their last value, so beforeEach has to
 * put them back.
 */
const idToken = new BehaviorSubject<string | null>(null);
const isOffline = new BehaviorSubject(false);
const webUrl = new BehaviorSubject<string | undefined>(undefined);
const clearCookies = vi.fn(() => Promise.resolve());
const messaging = {
  login: vi.fn<(...args: unknown[]) => Observable<unknown>>(),
  logout: vi.fn<() => Observable<unknown>>(),
  getHandlerReady: vi.fn(() => of(['getAllMenuItems'])),
  getSessionRestarts: () => NEVER,
};
const initSession = vi.fn(() => Promise.resolve(true));
const frames = () => [...document.querySelectorAll('iframe')];
/** By ids and tokens: a removed frame can't be printed. */
const ids = () => frames().map(({ id }) => id);
/**
 * The token is the third argument of login, after the frame and the target origin.
 */
const tokens = () => messaging.login.mock.calls.map(([, , token]) => token);

/** The frame's page has loaded, and says that it is ready. */
async function load(): Promise<void> {
  // Only the newest frame gets the event; where there is none, just the time passes.
  frames().at(-1)?.dispatchEvent(new Event('load'));
  await vi.advanceTimersByTimeAsync(200);
}
async function signIn(user: string): Promise<void> {
  // The id token comes first, so that it is already there when the session names its user.
  idToken.next(`token of ${user}`);
  session.sub.next(user);
  await vi.advanceTimersByTimeAsync(0);
}
function signOut(): void {
  idToken.next(null);
  session.sub.next(null);
  session.signedOut.next();
}

beforeEach(() => {
  // Has to come before the service is initialized, or its timers would run on the real clock.
  vi.useFakeTimers();
  vi.clearAllMocks();
  session = new Session();
  // Set before the service subscribes, so that it doesn't start with what the previous test left
  // behind.
  for (const [subject, value] of [
    [idToken, null],
    [webUrl, 'https://workforce.example'],
    [isOffline, false],
  ] as const)
    (subject as Subject<unknown>).next(value);
  messaging.login.mockReturnValue(of({ result: true }));
  messaging.logout.mockReturnValue(of({ result: true }));
  // The store stub finds a stream by the identity of the selector, so a selector missing here
  // yields undefined.
  const streams = new Map<unknown, unknown>([
    [selectIdTokenValue, idToken],
    [getAppIsOffline, isOffline],
  ]);
  TestBed.configureTestingModule({
    providers: [
      ...provideFakes(new FakeFlags(), fakeLogger()),
      { provide: Store, useValue: { select: (selector: unknown) => streams.get(selector) } },
      { provide: AuthDataService, useValue: session },
      { provide: QarnUrlProvider, useValue: { getQarnWebUrl: () => webUrl } },
      { provide: QarnIframeMessagingService, useValue: messaging },
      { provide: QarnEmbeddedAppService, useValue: { initializeMenuItems: () => of([]), forget: vi.fn() } },
      { provide: QarnPluginService, useValue: { initSession, clearSession: vi.fn() } },
      { provide: DevicePlugins, useValue: { canClearCookies: true, clearCookies } },
    ],
  });
  // Comes last, because the service must find all stubs and starting values in place.
  TestBed.inject(QarnIframeService).initialize();
});
afterEach(() => {
  // The document outlives a test: a frame left in it would be counted by frames() in the next one.
  for (const frame of frames()) frame.remove();
  vi.useRealTimers();
});

test('nobody signed in, no frame; then one that signs in by the id token', async () => {
  expect(frames()).toHaveLength(0);
  const ready = vi.fn();
  TestBed.inject(QarnEmbeddedAppState).isReady.subscribe(ready);
  await signIn('ann');
  expect(frames().map(({ src }) => src)).toEqual(['https://workforce.example/mobileapp/session']);
  await load();
  expect(messaging.login).toHaveBeenCalledExactlyOnceWith(
    expect.anything(),
    'https://workforce.example',
    'token of ann',
  );
  expect(ready).toHaveBeenCalledExactlyOnceWith('https://workforce.example');
});

test('a renewed token signs in again in the same frame, for a session that the plug-in has to learn', async () => {
  await signIn('ann');
  await load();
  const before = ids();
  expect(initSession).toHaveBeenCalledOnce();
  // No time passes before the expectations, as the stubbed login answers synchronously.
  idToken.next('newer');
  expect(tokens()).toEqual(['token of ann', 'newer']);
  expect(ids()).toEqual(before);
  expect(initSession).toHaveBeenCalledTimes(2);
});

test('after hours a refused request has the token renewed and the frame signed in again, once', async () => {
  await signIn('ann');
  await load();
  const relay = TestBed.inject(WindowRelay);
  const refuse = () => relay.refused$.next(frames()[0].contentWindow!);
  // Right after the sign-in a refusal changes nothing: there is still one login.
  refuse();
  expect(tokens()).toHaveLength(1);
  // Moves the clock by three hours without firing timers, so the sign-in looks old but no pause
  // has run out.
  vi.setSystemTime(Date.now() + 3 * 3_600_000);
  // Deferred, so that the newer token appears only when somebody subscribes to ask for it, not
  // when the test is set up.
  session.usableToken = defer(() => {
    idToken.next('newer');
    return of('t');
  });
  refuse();
  // The second refusal in a row must not cause a third login: one from the start and one for both
  // refusals make two.
  refuse();
  expect(tokens()).toEqual(['token of ann', 'newer']);
  expect(initSession).toHaveBeenCalledTimes(2);
});

test('nobody signs in with an id token that couldn’t be renewed: that is tried again', async () => {
  session.usableToken = throwError(() => new Error('no connection'));
  await signIn('ann');
  await load();
  expect(messaging.login).not.toHaveBeenCalled();
  // Only a try that begins after this line can succeed; the pause of 60 seconds brings it.
  session.usableToken = of('t');
  await vi.advanceTimersByTimeAsync(60_000);
  await load();
  expect(tokens()).toEqual(['token of ann']);
});

test('the plug-in’s session is asked for again after a pause, and when the connection is back', async () => {
  // Two refusals are queued; from the third call on the stub answers true again.
  initSession.mockResolvedValueOnce(false).mockResolvedValueOnce(false);
  await signIn('ann');
  await load();
  const tries = [];
  // Running totals: one call after the load, a second after 60 seconds, still two a second later.
  // Going offline and back makes it three.
  for (const pass of [0, 60_000, 1_000]) {
    await vi.advanceTimersByTimeAsync(pass);
    tries.push(initSession.mock.calls.length);
  }
  isOffline.next(true);
  isOffline.next(false);
  // An hour would have room for sixty more pauses, but the third call got true, so the count stays
  // at three.
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect([...tries, initSession.mock.calls.length]).toEqual([1, 2, 2, 3]);
});

test('a frame that has fallen silent makes room for a new one; one in which nobody answers the sign-in, after a pause', async () => {
  await signIn('ann');
  await load();
  const [silent] = ids();
  // Holds for the next login alone, which is the one in the replacement frame.
  messaging.login.mockReturnValueOnce(throwError(() => new TimeoutError()));
  TestBed.inject(WindowRelay).silent$.next(frames()[0].contentWindow!);
  await vi.advanceTimersByTimeAsync(0);
  await load();
  const [unanswered] = ids();
  expect(unanswered).not.toBe(silent);
  // The unanswered frame is replaced only after this pause, whereas the silent one was replaced
  // without any.
  await vi.advanceTimersByTimeAsync(60_000);
  await load();
  expect(ids()).toHaveLength(1);
  expect(ids()).not.toEqual([unanswered]);
  // One login in each of the three frames: the first, the one that timed out and its successor.
  expect(tokens()).toHaveLength(3);
});

test('where nobody answers the sign-out, nothing of the session is left when the next user signs in', async () => {
  await signIn('ann');
  await load();
  const left = ids();
  // The sign-out stays open for good, so the old frame is still there when bob arrives.
  messaging.logout.mockReturnValue(NEVER);
  // Even a rejected clearing of cookies must not keep bob from getting a frame of his own.
  clearCookies.mockRejectedValueOnce(new Error('The device refuses'));
  signOut();
  await vi.advanceTimersByTimeAsync(0);
  expect(ids()).toEqual(left);

  // Drops ann's login from the record, so that tokens() shows only what happens from here on.
  messaging.login.mockClear();
  await signIn('bob');
  expect(clearCookies).toHaveBeenCalledOnce();
  expect(frames()).toHaveLength(1);
  expect(ids()).not.toEqual(left);
  await load();
  expect(tokens()).toEqual(['token of bob']);
});

test('a failed sign-in says so, and another try begins anew', async () => {
  // The sign-in is answered, but with a refusal: a different path from the timeout, where login
  // throws.
  messaging.login.mockReturnValue(of({ result: false }));
  const failed = vi.fn();
  TestBed.inject(QarnEmbeddedAppState).hasError.subscribe(failed);
  await signIn('ann');
  await load();
  expect(failed).toHaveBeenLastCalledWith(true);
  messaging.login.mockReturnValue(of({ result: true }));
  TestBed.inject(QarnEmbeddedAppState).retryLogin();
  // The login of the second try needs a load event, too.
  await load();
  expect(failed).toHaveBeenLastCalledWith(false);
});
