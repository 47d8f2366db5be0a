/*
 * Sets up the auth providers in `TestBed` over stubs for storage, browser, other tabs, flags and
 * navigation, and hands the test the means to play them. The NgRx store and its root reducers are
 * in use, with two meta-reducers around them: one merges restored state, the other records
 * actions. What the code under test does is gathered in plain arrays and counters, and what it is
 * to meet is set through subjects and fields. `authForTests` has to run before anything else is
 * injected, for `TestBed` takes no more providers after that.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Action, ActionReducer, META_REDUCERS, Store, provideState, provideStore } from '@ngrx/store';
import { BehaviorSubject, NEVER, Observable, Subject, of } from 'rxjs';
import { storageSyncActions, rootReducers } from '../core/app-state';
import { AppConfig, RuntimeAppConfigService } from '../core/configuration/runtime-app-config.service';
import { MyselfDataService } from '../core/employee-data/myself/myself-data.service';
import { FeatureFlagsService } from '../core/flags/feature-flags.service';
import { RecordingLogger } from '../core/http/gateway.fixtures';
import { LoggerService } from '../core/logging/logger.service';
import { NavigationService } from '../core/navigation/navigation.service';
import { navigationFeature } from '../core/navigation/navigation.state';
import { RouterService } from '../core/navigation/router.service';
import { AlertsService } from '../core/overlays/alerts.service';
import { StateStorage } from '../core/storage-sync/state-storage';
import { mergeRestored } from '../core/storage-sync/state-paths';
import { SecureStorage, SystemBrowser } from '../platform';
import { provideAuth } from './provide-auth';
import { OtherTabs } from './session/other-tabs.service';
import { TokenSet } from './session/token.model';
import { ServiceInstance, Tenant } from './tenant/tenant.model';

export const IDENTITY = 'https://identity.example';
export const ISSUER = `${IDENTITY}/oauth2/t/acme`;
/**
 * The tenant lists this address with a slash at its end, so a request address built by mere
 * joining would show a double slash.
 */
export const GATEWAY = 'https://gateway.example';

/**
 * `changes` replaces whole fields: passing `instances` there drops the two defaults and whatever
 * is given in `more`. To add a service beside the defaults, use `more`.
 */
export const tenant = (changes: Partial<Tenant> = {}, ...more: ServiceInstance[]): Tenant => ({
  id: 'tenant-1',
  alias: 'acme',
  instances: [
    { serviceCode: 'identity', url: IDENTITY },
    { serviceCode: 'mobile.gateway', url: `${GATEWAY}/` },
    ...more,
  ],
  supportedAuthTypes: ['openid', 'authN'],
  ...changes,
});

/** Unsigned: the app reads its tokens, it doesn't verify them. */
export const jwt = (claims: Readonly<Record<string, unknown>>): string =>
  [{ alg: 'none' }, claims, 'signature'].map((part) => btoa(JSON.stringify(part)).replace(/=+$/, '')).join('.');

/**
 * `name` ends up in the claims of each of the three tokens, so sets with different names differ in
 * their values and can be told apart. The refresh token practically doesn't expire unless a time
 * is given.
 */
export const tokenSet = (name: string, expireTime: number, refreshExpireTime = Number.MAX_SAFE_INTEGER): TokenSet => ({
  accessToken: { value: jwt({ sub: 'maya', name }), sub: 'maya', expireTime },
  refreshToken: { value: jwt({ refresh: name }), expireTime: refreshExpireTime },
  idToken: { value: jwt({ id: name }) },
});

/** Lays what was stored under the state, as the storage sync does. */
const mergesRestored =
  (reducer: ActionReducer<unknown>): ActionReducer<unknown> =>
  (state, action) =>
    reducer(
      action.type === storageSyncActions.restore.type ? mergeRestored(state, (action as RestoreAction).payload) : state,
      action,
    );
type RestoreAction = ReturnType<typeof storageSyncActions.restore>;

/**
 * Notes the action before the reducer runs, so it is on the list even if the reducer throws. It
 * sits around the reducers, so actions that the store sends by itself, such as its initial one,
 * are recorded as well.
 */
const records =
  (actions: Action[]) =>
  (reducer: ActionReducer<unknown>): ActionReducer<unknown> =>
  (state, action) => {
    actions.push(action);
    return reducer(state, action);
  };

/**
 * Flags that have loaded without error and are all off. A test moves the subjects to play loading
 * or failure.
 */
class FakeFlags {
  readonly loaded = new BehaviorSubject(true);
  readonly loading = new BehaviorSubject(false);
  readonly error = new BehaviorSubject<unknown>(null);
  /**
   * Read at each call of `loadPostLoginFeatureFlags`, so a test can put in an observable that
   * fails or stays silent before the sign-in gets there.
   */
  postLogin: Observable<void> = of(undefined);
  /**
   * Counts the calls, since the stub loads nothing by which they could be noticed.
   */
  preLoginLoads = 0;

  isOn = () => of(false);
  getFeatureFlagPreloginLoaded = () => this.loaded;
  getFeatureFlagPreloginError = () => this.error;
  getFeatureFlagsIsLoading = () => this.loading;
  loadPostLoginFeatureFlags = () => this.postLogin;
  loadPreLoginFeatureFlags = () => void this.preLoginLoads++;
  clearFeatureFlags = () => undefined;
}

/** The whole room over peers, pages and a device that the test plays. */
export function authForTests(config: AppConfig = {}, more: readonly (Provider | EnvironmentProviders)[] = []) {
  // These objects are made anew for each call, so nothing is carried over from one test to the
  // next. The stubs below close over them, and the test gets most of them back in the result.
  const flags = new FakeFlags();
  const logger = new RecordingLogger();
  const otherTabs = {
    news: new Subject<TokenSet | null>(),
    told: [] as (TokenSet | null)[],
    /** What one of them has put into secure storage. */
    stored: null as TokenSet | null,
    joined: 0,
  };
  // Isn't part of the result: a test reaches it through the injected `SecureStorage`.
  const secured = new Map<string, unknown>();
  const pages: string[] = [];
  const actions: Action[] = [];
  // Kept as `URL` objects, so that a test can look at single query parameters. An address that
  // isn't absolute throws here.
  const opened: URL[] = [];
  const browserClosed = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore(rootReducers),
      provideState(navigationFeature),
      { provide: META_REDUCERS, useValue: mergesRestored, multi: true },
      { provide: META_REDUCERS, useValue: records(actions), multi: true },
      provideEffects(),
      { provide: LoggerService, useValue: logger },
      { provide: FeatureFlagsService, useValue: flags },
      { provide: RuntimeAppConfigService, useValue: { get: (key: keyof AppConfig) => of(config[key] ?? null) } },
      {
        provide: NavigationService,
        useValue: { setRootPage: (pageId: string) => pages.push(pageId), onPagePushed: () => NEVER },
      },
      { provide: RouterService, useValue: { componentTree: of([]) } },
      { provide: MyselfDataService, useValue: { postLoginLoadMyself: () => undefined } },
      {
        provide: StateStorage,
        useValue: {
          flush: () => Promise.resolve(),
          // Looks at `stored` when it is called, so a test can let another tab renew the tokens
          // halfway through.
          readSecured: () => Promise.resolve(otherTabs.stored),
          forgetUser: () => undefined,
        },
      },
      {
        provide: SecureStorage,
        useValue: {
          // A key that was not set gives null, not undefined.
          get: (key: string) => Promise.resolve(secured.get(key) ?? null),
          set: (key: string, value: unknown) => Promise.resolve(void secured.set(key, value)),
        },
      },
      { provide: AlertsService, useValue: { tell: () => NEVER, ask: () => NEVER } },
      {
        provide: SystemBrowser,
        useValue: {
          closed: browserClosed,
          // Resolves at once, as soon as the address is noted. The user's return or the closing of
          // the browser is for the test to play, the latter through `browserClosed`.
          openForReturn: (url: string) => Promise.resolve(void opened.push(new URL(url))),
          close: () => Promise.resolve(),
        },
      },
      {
        provide: OtherTabs,
        useValue: {
          news: otherTabs.news,
          // Just notes what was told. It doesn't come back through `news`, which the test feeds
          // itself.
          tell: (tokens: TokenSet | null) => otherTabs.told.push(tokens),
          // Hands the work back as it is, without waiting for a turn, so the order between tabs
          // isn't played here.
          inTurn: <T>(work: Observable<T>) => work,
          join: () => void otherTabs.joined++,
        },
      },
      provideAuth(),
      ...more,
    ],
  });
  // Builds the injector from the providers above. Those in `more` come last there, so they win
  // over a stub for the same token.
  const store = TestBed.inject(Store);
  return {
    flags,
    logger,
    otherTabs,
    pages,
    opened,
    browserClosed,
    actions,
    store,
    http: TestBed.inject(HttpTestingController),
    /** The app's start, with what an earlier run has stored. */
    restore: (state: Readonly<Record<string, unknown>>) =>
      store.dispatch(storageSyncActions.restore({ payload: state })),
  };
}
