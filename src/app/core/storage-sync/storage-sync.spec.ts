/*
 * Runs the real store, meta-reducer and storage service against two in-memory storages under fake
 * timers. `start` plays one launch of the application: it builds a new module, reads the storages,
 * dispatches the restore and clears the lists of writes, so that a test counts only what it causes
 * itself. The fake storages outlive a launch, which is why calling `start` again in a test acts as
 * a restart on the same device. Tests change the state through one generic action, move the clock
 * with `wait`, and then look at the state or at what the storages hold.
 */
import { EnvironmentInjector, EnvironmentProviders, Injector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Action, Store, createAction, props, provideState, provideStore } from '@ngrx/store';
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { PlainStorage, SecureStorage } from '../../platform';
import { AppState, storageSyncActions, provideSlices, rootReducers } from '../app-state';
import { LoggerService } from '../logging/logger.service';
import { StateStorage } from './state-storage';
import { StoredPart } from './stored-part';
import { StorageSyncMetaReducer, provideStorageSync, provideStoredPaths } from './storage-sync.meta-reducer';

/** Lays the given members over the slice of the same name. */
const change = createAction('change', props<{ slice: string; members: object }>());
/**
 * Builds a reducer that answers only to `change` with its own name; other actions leave the state
 * object as it is, so no reference changes without need.
 */
const slice =
  (name: string, initial: object) =>
  (state = initial, action: Action): object => {
    // The cast holds for no other action, so `members` is used only after the type has been
    // compared.
    const { slice: changed, members } = action as ReturnType<typeof change>;
    return action.type === change.type && changed === name ? { ...state, ...members } : state;
  };

const TENANT = { id: 'acme' };
const TOKENS = { accessToken: { value: 'access' }, refreshToken: { value: 'refresh' } };
/**
 * `auth` lies in both storages: the preferences in plain, the tokens in secure. A restore has to
 * merge the two halves into one slice.
 */
const SIGNED_IN = {
  plain: { currentTenant: { tenant: TENANT }, auth: { preferences: { isoCultureCode: 'fr-CA' } } },
  secure: { auth: { tokens: TOKENS } },
};

/**
 * `time` and `people` are there only after a test has opened them; the start provides no reducer
 * for either.
 */
interface TestState {
  readonly app: AppState;
  readonly currentTenant: object;
  readonly auth: { readonly tokens: unknown; readonly preferences: object };
  readonly time: { readonly product: string };
  readonly people: object;
}

/**
 * Stands in for a device storage. It ignores the key and keeps one record; the counters say how
 * many of the next calls fail, and `writeTime` how long a write takes.
 */
class FakeStorage {
  readonly storageReady = new BehaviorSubject(true);
  readonly written: unknown[] = [];
  stored: unknown = null;
  failingReads = 0;
  failingWrites = 0;
  writeTime = 0;

  get(): Promise<unknown> {
    // The counter drops on each call, also below zero. Set to 1, the first read fails and the
    // second succeeds; set to 2, both attempts of a single `read` fail.
    return this.failingReads-- > 0 ? Promise.reject(new Error('locked')) : Promise.resolve(this.stored);
  }
  async set(_key: string, value: unknown): Promise<void> {
    // Text and duration are taken when the call comes in, so a test can change `writeTime` or the
    // state without touching a write already under way.
    const text = JSON.stringify(value);
    const duration = this.writeTime;
    if (duration > 0) await new Promise((resolve) => setTimeout(resolve, duration));
    if (this.failingWrites-- > 0) throw new Error('full');
    this.stored = JSON.parse(text);
    this.written.push(this.stored);
  }
}

describe('storage sync', () => {
  let plain: FakeStorage;
  let secure: FakeStorage;
  let store: Store;
  const errors = vi.fn();

  // Reads the state as it is at this moment, through a new signal on each call.
  const state = () => store.selectSignal((value) => value as TestState)();
  const set = (name: string, members: object) => store.dispatch(change({ slice: name, members }));
  // The default of 100 ms is just the delay after which a change is written. The async variant
  // also lets promises settle between the timers.
  const wait = (time = 100) => vi.advanceTimersByTimeAsync(time);

  /** The application starts on the storages as they are. */
  async function start(early: () => void = () => {}): Promise<void> {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          ...rootReducers,
          currentTenant: slice('currentTenant', { tenant: null, loading: false }),
          auth: slice('auth', { tokens: null, codeVerifier: null, preferences: {}, loginError: null }),
        }),
        provideStorageSync('state'),
        provideStoredPaths({
          persist: ['currentTenant.tenant', 'core.currentTenant.tenant', 'auth.preferences'],
          secure: ['auth.codeVerifier', 'auth.tokens.accessToken', 'auth.tokens.refreshToken', 'core.auth.tokens'],
        }),
        { provide: PlainStorage, useValue: plain },
        { provide: SecureStorage, useValue: secure },
        { provide: LoggerService, useValue: { error: errors } },
      ],
    });
    store = TestBed.inject(Store);
    // Runs with the store in place but before the storages are read, for slices or paths that must
    // be there by then.
    early();
    const restoring = TestBed.inject(StateStorage).restore();
    // Five seconds are the limit for a storage that doesn't answer, so `restoring` has settled by
    // now even if one hangs.
    await wait(5_000);
    store.dispatch(storageSyncActions.restore({ payload: await restoring }));
    // Only the lists are emptied; `stored` keeps what the device holds.
    plain.written.length = secure.written.length = 0;
  }

  /** A lazily loaded area: its slice `time` and, unless left out, the paths that it keeps. */
  function openTime(...persist: string[]): void {
    // Creating a child injector runs its environment initializers, as entering a lazy route would:
    // the slice joins the running store and its paths are registered.
    createEnvironmentInjector(
      [
        provideState('time', slice('time', { product: 'CORE', filters: { team: null }, open: [] })),
        provideStoredPaths({ persist }),
      ],
      TestBed.inject(EnvironmentInjector),
    );
  }

  beforeEach(() => {
    // Faked before anything is created, so that no real timer slips in.
    vi.useFakeTimers();
    errors.mockReset();
    plain = new FakeStorage();
    secure = new FakeStorage();
    plain.stored = SIGNED_IN.plain;
    secure.stored = SIGNED_IN.secure;
  });
  afterEach(() => void vi.useRealTimers());

  it('brings back what was stored, each value from its own storage', async () => {
    await start();
    // `loading` and `loginError` were never stored; they come from the initial state, which shows
    // that restored values are merged in and don't replace the slice.
    expect(state()).toMatchObject({
      app: { stateRestored: true },
      currentTenant: { tenant: TENANT, loading: false },
      auth: { tokens: TOKENS, preferences: { isoCultureCode: 'fr-CA' }, loginError: null },
    });
  });

  it('writes a burst of changes once, 100 ms after the last, and only the declared paths', async () => {
    plain.stored = secure.stored = null;
    await start();
    await wait();
    expect(plain.written).toEqual([]);

    // Ten changes, 5 ms apart. Each one starts the delay anew, so the first of them isn't written
    // on its own.
    for (let i = 1; i <= 10; i++) {
      set('currentTenant', { tenant: { id: `t${i}` }, loading: true });
      set('auth', { tokens: { ...TOKENS, username: 'jane' } });
      await wait(5);
    }
    // The loop ended 5 ms after the last change; 94 more make 99, one short of the delay.
    await wait(94);
    expect(plain.written).toEqual([]);
    await wait(1);
    // Only `t10`, the last value, is written. `loading` isn't declared and stays out. The `core`
    // path finds no value in the state and leaves just its empty parent.
    expect(plain.written).toEqual([
      { currentTenant: { tenant: { id: 't10' } }, core: { currentTenant: {} }, auth: { preferences: {} } },
    ]);
    // `username` is missing because only the two tokens are declared, not the whole of
    // `auth.tokens`.
    expect(secure.written).toEqual([{ auth: { tokens: TOKENS, codeVerifier: null }, core: { auth: {} } }]);
  });

  it('leaves the storages alone while nothing that they hold has changed', async () => {
    await start();
    set('currentTenant', { loading: true });
    await wait();
    // The first write may differ from what was read, as it adds the empty `core` parent. So the
    // count is taken after it, and the `loginError` changes must add nothing.
    const { length } = plain.written;
    for (let i = 0; i < 3; i++) {
      set('auth', { loginError: i });
      await wait();
    }
    expect(plain.written).toHaveLength(length);
    expect(secure.written.length).toBeLessThanOrEqual(1);
  });

  describe('features that open later', () => {
    beforeEach(() => {
      plain.stored = {
        ...SIGNED_IN.plain,
        core: { currentTenant: { tenant: 'old' } },
        time: { product: 'WFM', filters: { team: 'Night' } },
      };
      secure.stored = { ...SIGNED_IN.secure, people: { recents: ['jane'] }, core: { auth: { tokens: 'old' } } };
    });

    it('keep their stored values while nobody opens them; the former layout is emptied', async () => {
      await start();
      set('currentTenant', { tenant: { id: 'new' } });
      // Changes a value in secure storage as well, so that both records are written anew.
      set('auth', { codeVerifier: 'v' });
      await wait();
      expect(plain.stored).toMatchObject({
        currentTenant: { tenant: { id: 'new' } },
        time: { product: 'WFM', filters: { team: 'Night' } },
        core: { currentTenant: {} },
      });
      // `people` has no reducer and no declared path here; it survives because each part carries
      // over what it read for features that haven't been opened.
      expect(secure.stored).toMatchObject({ people: { recents: ['jane'] }, core: { auth: {} } });
      expect(plain.stored).not.toHaveProperty('people');
      // `core` is the exception to that carrying over: its old values are dropped at the first
      // write.
      expect(JSON.stringify([plain.stored, secure.stored])).not.toContain('old');
    });

    it('get them over their initial state when they open, and store their own changes from then on', async () => {
      await start();
      // Declares `product` alone, although the stored slice also holds `filters`.
      openTime('time.product');
      expect(state().time).toEqual({ product: 'WFM', filters: { team: 'Night' }, open: [] });

      set('time', { product: 'TAVRO', filters: { team: 'Day' } });
      await wait();
      // the page that keeps the filters hasn't been opened: they stay as they were stored
      expect(plain.stored).toMatchObject({ time: { product: 'TAVRO', filters: { team: 'Night' } } });
    });

    it('bring their topics one by one: each gets its stored values, and the others stay as they are', async () => {
      const open = (...providers: EnvironmentProviders[]) =>
        createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
      secure.stored = { ...SIGNED_IN.secure, people: { orgChart: { recents: ['jane'] } } };
      await start();
      // Opens `people` with one topic only. The stored `orgChart` has no reducer yet and has to go
      // on waiting.
      open(provideSlices('people', { hub: slice('hub', { tab: 'job' }) }));
      // This write happens while `orgChart` waits; its stored values must still be there
      // afterwards.
      set('hub', { tab: 'pay' });
      await wait();
      // The second visit opens the same topic again, which must neither reset it nor restore it
      // once more.
      for (let visit = 0; visit < 2; visit++) {
        open(
          provideSlices('people', { orgChart: slice('orgChart', { recents: [], isOpen: false }) }),
          provideStoredPaths({ secure: ['people.orgChart.recents'] }),
        );
        expect(state().people).toEqual({ hub: { tab: 'pay' }, orgChart: { recents: ['jane'], isOpen: false } });
      }
      set('orgChart', { recents: ['jane', 'raj'] });
      await wait();
      expect(secure.stored).toMatchObject({ people: { orgChart: { recents: ['jane', 'raj'] } } });
    });

    it('get it as well when another topic was there before the storage had been read', async () => {
      const open = (...providers: EnvironmentProviders[]) =>
        createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
      secure.stored = { ...SIGNED_IN.secure, people: { orgChart: { recents: ['jane'] } } };
      // Here `people` already has a state when the restore arrives, so the stored slice is split
      // during the restore itself and not when the feature opens.
      await start(() => void open(provideSlices('people', { hub: slice('hub', { tab: 'job' }) })));
      open(provideSlices('people', { orgChart: slice('orgChart', { recents: [], isOpen: false }) }));
      expect(state().people).toEqual({ hub: { tab: 'job' }, orgChart: { recents: ['jane'], isOpen: false } });
    });

    it('get it also where a slice is open in turn', async () => {
      const open = (...providers: EnvironmentProviders[]) =>
        createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector));
      secure.stored = { ...SIGNED_IN.secure, people: { orgChart: { recents: ['jane'], filter: { team: 'Night' } } } };
      await start();
      open(provideSlices('people.orgChart', { shown: slice('shown', {}) }));
      // The stored `recents` and `filter` belong to slices nobody has opened, so neither shows up,
      // although their parent is there.
      expect(state().people).toEqual({ orgChart: { shown: {} } });
      open(provideSlices('people.orgChart', { filter: slice('filter', { team: 'Day' }) }));
      expect(state().people).toEqual({ orgChart: { shown: {}, filter: { team: 'Night' } } });
    });

    it('get nothing of a user who has signed out', async () => {
      await start();
      set('auth', { tokens: null });
      // Signing out in the state isn't enough: the values of unopened features must be let go as
      // well, or they would be carried into the next write.
      TestBed.inject(StateStorage).forgetUser();
      await wait();
      expect(plain.stored).not.toHaveProperty('time');
      // With `tokens` null the two declared token paths find nothing and leave an empty record,
      // while `people` is gone altogether.
      expect(secure.stored).toEqual({ auth: { tokens: {}, codeVerifier: null }, core: { auth: {} } });

      openTime('time.product');
      // The initial value shows that the slices waiting in memory were dropped too, not just the
      // stored ones.
      expect(state().time.product).toBe('CORE');
    });
  });

  describe('a storage that fails', () => {
    it('is read once more', async () => {
      // One failure each: the second attempt within the same read succeeds, so no error is logged.
      plain.failingReads = secure.failingReads = 1;
      await start();
      expect(state().auth.tokens).toEqual(TOKENS);
      expect(errors).not.toHaveBeenCalled();
    });

    it('keeps its tokens until there are new ones', async () => {
      // Two failures use up both attempts, while plain storage is still restored.
      secure.failingReads = 2;
      await start();
      expect(errors).toHaveBeenCalledWith('Error fetching synced state from secure storage', expect.anything());
      expect(state()).toMatchObject({ currentTenant: { tenant: TENANT }, auth: { tokens: null } });

      // Neither tokens nor a verifier are in the state, so plain storage takes the change and the
      // unreadable secure record is left alone.
      set('auth', { preferences: { isoCultureCode: 'en-US' } });
      await wait();
      expect(plain.stored).toMatchObject({ auth: { preferences: { isoCultureCode: 'en-US' } } });
      expect(secure.stored).toEqual(SIGNED_IN.secure);

      // A verifier is worth keeping, so from here on the secure record may be replaced, old tokens
      // included.
      set('auth', { codeVerifier: 'v' });
      await wait();
      expect(secure.stored).toMatchObject({ auth: { codeVerifier: 'v', tokens: {} } });
    });

    it('keeps tenant and tokens when the tenant cannot be read, and signs nobody in without one', async () => {
      plain.failingReads = 2;
      await start();
      expect(errors).toHaveBeenCalledWith('Error fetching synced state storage', expect.anything());
      // Secure storage could be read, yet its tokens aren't used without a tenant; both records
      // are then kept from being overwritten.
      expect(state().auth.tokens).toBeNull();
      set('auth', { preferences: { isoCultureCode: 'en-US' } });
      await wait();
      expect([plain.stored, secure.stored]).toEqual([SIGNED_IN.plain, SIGNED_IN.secure]);

      // The two failures are used up, so this launch reads both storages and the session is back.
      await start();
      expect(state()).toMatchObject({ currentTenant: { tenant: TENANT }, auth: { tokens: TOKENS } });
    });

    it('is emptied by a sign-out all the same', async () => {
      secure.failingReads = 2;
      await start();
      // The restore itself isn't handed to the storage; this dispatch gives it a state to write.
      set('auth', { loginError: null });
      // Forgetting the user lifts the protection of an unread record, so the tokens go although
      // the state holds nothing to put in their place.
      TestBed.inject(StateStorage).forgetUser();
      await wait();
      expect(secure.stored).toMatchObject({ auth: { tokens: {} } });
    });

    it('does not hold up the start for ever', async () => {
      // A storage that never reports ready must not block the launch, and what it holds must
      // outlast the next change.
      plain.storageReady.next(false);
      await start();
      expect(state().app.stateRestored).toBe(true);
      set('auth', { loginError: 1 });
      await wait();
      expect(plain.stored).toEqual(SIGNED_IN.plain);
    });

    it('is not given up by a device that slept, or was busy, before it handed over the answer', async () => {
      let answer = (_: unknown): void => undefined;
      const storage = { get: () => new Promise((resolve) => (answer = resolve)), set: () => Promise.resolve() };
      // Tests the part by itself, because the answer has to come at an exact point between two
      // timers.
      const part = new StoredPart({ key: 'state', storage: () => storage, vitalPaths: [], onWriteError: errors });
      // `read` runs up to the storage's `get` before it returns, so `answer` is already the
      // resolver of that promise.
      const reading = part.read();
      // whatever was due meanwhile runs once, and before everything else
      vi.advanceTimersToNextTimer();
      // The limit is counted in ten steps of 500 ms and only one has passed. With a single timer
      // of 5 s, the tick above would have ended the read before this answer.
      answer(SIGNED_IN.secure);
      expect(await reading).toEqual(SIGNED_IN.secure);
    });

    it('gets a lost write again, by itself or else with the next change', async () => {
      await start();
      // The tries fall at 100, 1,100 and 2,100 ms: two fail, and the third succeeds just as the
      // second wait ends.
      secure.failingWrites = 2;
      set('auth', { codeVerifier: 'v' });
      await wait();
      expect(errors).toHaveBeenCalledWith('Error saving state to storage.', { error: new Error('full') });
      await wait(2_000);
      expect(secure.stored).toMatchObject({ auth: { codeVerifier: 'v' } });

      // Three failures use up all tries. The record holds a verifier, so no later attempt is
      // planned and the next change must bring it, even one that isn't stored itself.
      secure.failingWrites = 3;
      set('auth', { codeVerifier: 'w' });
      await wait(10_000);
      expect(secure.written).toHaveLength(1);
      set('auth', { loginError: 'anything' });
      await wait();
      expect(secure.stored).toMatchObject({ auth: { codeVerifier: 'w' } });
    });

    it('gets a sign-out without another change, however long it refuses that', async () => {
      await start();
      // Tries fail at 0.1, 1.1 and 2.1 s, after a pause of 15 s at 17.1, 18.1 and 19.1 s, and
      // after 30 s more at 49.1 s; the one at 50.1 s succeeds.
      secure.failingWrites = 7;
      set('auth', { tokens: null });
      await wait(60_000);
      expect(secure.stored).toMatchObject({ auth: { tokens: {} } });
      // Eight calls took the counter from 7 to -1: seven failures, one success and no write after
      // it.
      expect(secure.failingWrites).toBe(-1);
    });
  });

  it('drops what an earlier installation left in the key store', async () => {
    // Secure storage can outlast an uninstall while plain storage is emptied, so tokens without
    // any plain record count as leftovers.
    plain.stored = null;
    secure.stored = { ...SIGNED_IN.secure, people: { recents: ['jane'] } };
    await start();
    expect(state().auth.tokens).toBeNull();
    set('currentTenant', { tenant: { id: 'new' } });
    await wait();
    expect(secure.stored).toEqual({ auth: { tokens: {}, codeVerifier: null }, core: { auth: {} } });
  });

  it('ends a session whose sign-out only plain storage had heard of when the app was closed', async () => {
    // The sign-out reached plain storage only; secure storage still has the tokens and the values
    // of `people`.
    plain.stored = { ...SIGNED_IN.plain, auth: { userLoggedOut: true } };
    secure.stored = { ...SIGNED_IN.secure, people: { recents: ['jane'] } };
    await start();
    expect(state()).toMatchObject({ currentTenant: { tenant: TENANT }, auth: { tokens: null } });
    // the next sign-in has begun
    set('auth', { codeVerifier: 'v' });
    await wait();
    expect(secure.stored).toEqual({ auth: { tokens: {}, codeVerifier: 'v' }, core: { auth: {} } });
    // The next launch must not end the sign-in under way: the verifier is still there.
    await start();
    expect(state().auth).toMatchObject({ codeVerifier: 'v' });
  });

  it('keeps whoever has signed in since, though a full storage still says that somebody has signed out', async () => {
    // Keeps the values by key, as more than one key is in use in plain storage here.
    const stored = new Map<string, unknown>([['state', SIGNED_IN.plain]]);
    let isFull = false;
    const storage = {
      storageReady: new BehaviorSubject(true),
      written: [],
      get: (key: string) => Promise.resolve(stored.get(key) ?? null),
      set: (key: string, value: unknown) => {
        // A full storage refuses new values but can still delete, and null means delete.
        if (value !== null && isFull) return Promise.reject(new Error('full'));
        if (value === null) stored.delete(key);
        else stored.set(key, value);
        return Promise.resolve();
      },
    };
    plain = storage as unknown as FakeStorage;
    // The path has to be registered at every launch, since each builds a new storage service.
    const restart = () => start(() => TestBed.inject(StateStorage).register({ persist: ['auth.userLoggedOut'] }));
    await restart();
    // The tokens stay in the state, so it is the flag alone that ends the session at the restart.
    set('auth', { userLoggedOut: true });
    await wait();
    await restart();
    expect(state().auth.tokens).toBeNull();

    isFull = true;
    set('auth', { userLoggedOut: false, tokens: TOKENS });
    // Long enough for all three tries to fail, so the `state` record still says signed out.
    await wait(10_000);
    await restart();
    expect(state().auth.tokens).toEqual(TOKENS);
  });

  it('keeps a session whose end alone can’t be read', async () => {
    const get = (key: string) =>
      key === 'state' ? Promise.resolve(SIGNED_IN.plain) : Promise.reject(new Error('damaged'));
    // Only the other key fails to read. An unreadable sign-out mark must not count as a sign-out.
    plain = Object.assign(new FakeStorage(), { get });
    await start(() => TestBed.inject(StateStorage).register({ persist: ['auth.userLoggedOut'] }));
    expect(state()).toMatchObject({ currentTenant: { tenant: TENANT }, auth: { tokens: TOKENS } });
  });

  describe('order of writes', () => {
    it('never lets an older state land after a newer one', async () => {
      await start();
      secure.writeTime = 500;
      set('auth', { tokens: { accessToken: { value: 'renewed' } } });
      await wait();
      // The write under way keeps its 500 ms. A write of 10 ms started beside it would land first
      // and then be overwritten by the older state.
      secure.writeTime = 10;
      set('auth', { tokens: { accessToken: { value: 'skipped' } } });
      store.dispatch(storageSyncActions.saveNow());
      // Replaces `skipped`, which was still queued behind the running write; so only two writes
      // take place.
      set('auth', { tokens: null });
      store.dispatch(storageSyncActions.saveNow());
      await wait(1_000);
      expect(secure.written).toMatchObject([
        { auth: { tokens: { accessToken: { value: 'renewed' } } } },
        { auth: { tokens: {} } },
      ]);
    });

    it('replaces the delayed write by an immediate one', async () => {
      await start();
      set('auth', { codeVerifier: 'v' });
      store.dispatch(storageSyncActions.saveNow());
      // Lets through just what is due at once, without the delay of 100 ms.
      await wait(0);
      expect(secure.stored).toMatchObject({ auth: { codeVerifier: 'v' } });
      await wait();
      expect(secure.written).toHaveLength(1);
    });

    it('tells when everything is stored', async () => {
      await start();
      secure.writeTime = 300;
      set('auth', { codeVerifier: 'v' });
      const stored = vi.fn();
      void TestBed.inject(StateStorage).flush().then(stored);
      // The write takes 300 ms and is done 300 ms after the change: `flush` starts it straight
      // away and doesn't sit out the delay first.
      await wait(299);
      expect(stored).not.toHaveBeenCalled();
      await wait(1);
      expect(stored).toHaveBeenCalled();
      expect(secure.stored).toMatchObject({ auth: { codeVerifier: 'v' } });
    });

    it('lets nobody wait for a storage that hangs', async () => {
      await start();
      secure.writeTime = 60_000;
      set('auth', { codeVerifier: 'v' });
      const given = vi.fn();
      void TestBed.inject(StateStorage).flush().then(given);
      // The write would take 60 s, but `flush` gives up waiting after 5 s; the write itself isn't
      // cancelled.
      await wait(5_000);
      expect(given).toHaveBeenCalled();
    });
  });

  it.each([
    ['text in the place of a record', '{"currentTenant":{"tenant":{}},"auth":{"preferences":"fr-CA"}}'],
    ['a way to the prototype', '{"currentTenant":{"tenant":{}},"auth":{"preferences":{"__proto__":{"admin":true}}}}'],
    ['a list in the place of everything', '["acme"]'],
  ])('takes no harm from %s', async (_, stored) => {
    // Parsed from text on purpose: `JSON.parse` makes `__proto__` an ordinary own key, while an
    // object literal would set the prototype.
    plain.stored = JSON.parse(stored);
    await start();
    expect(state().auth.preferences).toEqual({});
    expect(state().auth.preferences).not.toHaveProperty('admin');
  });

  it.each([
    [null, 'state', Injector.NULL, 'No StorageSyncMetaReducerConfig[] provided.'],
    [[], null, Injector.NULL, 'No syncStorageKey (string) provided.'],
    [[], 'state', null, 'No Injector provided.'],
  ])('refuses to start without its settings', (configs, key, injector, reason) => {
    // `Injector.NULL` throws on any lookup, so these messages also show that the settings are
    // checked before the injector is used. An empty list of configs passes; only null is refused.
    expect(() => StorageSyncMetaReducer(configs, key, injector)).toThrow(
      `StorageSyncMetaReducer failed to initialize. ${reason}`,
    );
  });
});
