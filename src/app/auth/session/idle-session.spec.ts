/*
 * Runs the idle limit of a signed-in session on a fake clock: twenty minutes of silence end it,
 * and the question comes three minutes earlier. Time moves through `pass`, while signs of life
 * come in as key events, as a time in localStorage or by closing the question; `resume$` plays the
 * return of a sleeping app. The outcome is read from the fake modal's `present` and from the
 * store.
 */
import { TestBed } from '@angular/core/testing';
import { provideState } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppIsReady, AppNetworkStatusChange } from '../../core/app-state';
import { featureFlagsFeature } from '../../core/flags/feature-flags.state';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { OfflineStrip } from '../../core/pages/standing-task';
import { authForTests, tenant, tokenSet } from '../auth.fixtures';
import { APP_IS_READY$, PLATFORM_RESUME$ } from '../auth.tokens';
import { SignOut } from './auth.actions';
import { selectIsLoggedIn } from './auth.selectors';

const NOW = Date.parse('2024-03-18T09:00:00Z');
const MINUTE = 60_000;

describe('a session that nobody uses', () => {
  const resume$ = new Subject<void>();
  const present = vi.fn();
  let closeQuestion: () => void;
  let app: ReturnType<typeof authForTests>;

  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
    // `present` is made once for the whole block, so its calls would add up from test to test
    // without this.
    vi.clearAllMocks();
    localStorage.clear();
    const ready$ = new Subject<void>();
    // The question stays open until a test calls `closeQuestion`, which belongs to the question
    // shown last.
    const onWillDismiss = () => new Promise<void>((resolve) => (closeQuestion = resolve));
    app = authForTests({}, [
      provideState(featureFlagsFeature),
      { provide: APP_IS_READY$, useValue: ready$ },
      { provide: PLATFORM_RESUME$, useValue: resume$ },
      { provide: ModalController, useValue: { create: () => Promise.resolve({ present, onWillDismiss }) } },
    ]);
    // An access token without an end keeps expiry out of the picture: a sign-out here comes from
    // silence.
    app.restore({ currentTenant: { tenant: tenant() }, auth: { tokens: tokenSet('good', Infinity) } });
    app.store.dispatch(AppIsReady());
    ready$.next();
  });
  afterEach(() => {
    // its timers end with it
    app.store.dispatch(SignOut());
    vi.useRealTimers();
  });
  const isSignedIn = () => app.store.selectSignal(selectIsLoggedIn)();
  const pass = async (minutes: number) => {
    await vi.advanceTimersByTimeAsync(minutes * MINUTE);
    // Fake time doesn't wait for a lazy import, so the expectations could run before the loaded
    // code has.
    await vi.dynamicImportSettled();
  };

  it('is asked about three minutes before its end', async () => {
    await pass(16.9);
    expect(present).not.toHaveBeenCalled();
    // 16.9 and 0.2 make 17.1 minutes, just past 20 - 3 = 17.
    await pass(0.2);
    expect(present).toHaveBeenCalledOnce();
    expect(isSignedIn()).toBe(true);
  });

  it('goes on with each sign of life, also in another tab', async () => {
    await pass(15);
    document.dispatchEvent(new Event('keydown'));
    await pass(15);
    // The page that writes gets no storage event itself, so this time counts only if it is read
    // from storage. Without it the silence would reach 30 minutes.
    localStorage.setItem('orvo.lastActivity', String(Date.now()));
    await pass(15);
    expect(present).not.toHaveBeenCalled();
  });

  it('goes on in every tab once the question is closed, in whichever way, and is asked about again', async () => {
    await pass(18);
    closeQuestion();
    // No time passes here; it lets the promise of the closed question run its course.
    await pass(0);
    expect(localStorage.getItem('orvo.lastActivity')).toBe(String(Date.now()));
    await pass(16.9);
    expect(present).toHaveBeenCalledOnce();
    await pass(0.2);
    expect(present).toHaveBeenCalledTimes(2);
  });

  it('waits for a connection with whoever may punch without one, and is judged then', async () => {
    const { isOfUse } = TestBed.inject(OfflineStrip);
    isOfUse.set(true);
    await pass(18);
    expect(present).toHaveBeenCalledOnce();
    app.store.dispatch(AppNetworkStatusChange({ online: false }));
    await pass(60);
    expect(isSignedIn()).toBe(true);
    app.store.dispatch(AppNetworkStatusChange({ online: true }));
    // 78 minutes of silence are far beyond 20, and nothing waits to be sent, so the end comes at
    // once.
    await pass(0);
    expect(isSignedIn()).toBe(false);
  });

  it.each([
    ['is sent', 1, null, 'mobile.session.timedOut'],
    ['can’t be sent for five minutes', 5, 'waits', 'waits'],
  ])('goes on until that which was done without a connection %s', async (_name, minutes, left, told) => {
    const tell = vi.spyOn(TestBed.inject(AlertsService), 'tell').mockResolvedValue();
    const { isOfUse, waiting } = TestBed.inject(OfflineStrip);
    isOfUse.set(true);
    waiting.set('waits');
    app.store.dispatch(AppNetworkStatusChange({ online: false }));
    await pass(60);
    app.store.dispatch(AppNetworkStatusChange({ online: true }));
    // Stops 0.1 minutes short of the moment in question. In the second row 4.9 minutes are within
    // LONGEST_DELIVERY and 5.1 are not; the text of what is still waiting then becomes the
    // message.
    await pass(minutes - 0.1);
    expect(isSignedIn()).toBe(true);
    waiting.set(left);
    await pass(0.2);
    expect(isSignedIn()).toBe(false);
    expect(tell).toHaveBeenCalledExactlyOnceWith({ message: told });
  });

  it('counts the first tap after the phone has slept, while its timers stood still', async () => {
    document.dispatchEvent(new Event('keydown'));
    // Moves the clock without firing a timer, as in a sleeping phone. The tap has to count before
    // the resume is judged, or 60 minutes of silence would end the session.
    vi.setSystemTime(NOW + 60 * MINUTE);
    document.dispatchEvent(new Event('keydown'));
    resume$.next();
    await pass(16);
    expect(isSignedIn()).toBe(true);
  });

  it('is over when the app comes back too late, whatever its timers say', () => {
    vi.setSystemTime(NOW + 21 * MINUTE);
    resume$.next();
    // Nothing is awaited after the resume, so the end has to come in the same turn.
    expect(isSignedIn()).toBe(false);
    expect(present).not.toHaveBeenCalled();
  });
});
