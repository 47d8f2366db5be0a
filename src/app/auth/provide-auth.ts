import { EnvironmentProviders, Provider, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { NEVER, Observable, map, switchMap } from 'rxjs';
import { ENVIRONMENT, Environment } from '../core/configuration/environment';
import { RuntimeAppConfigService } from '../core/configuration/runtime-app-config.service';
import { ApiBaseUrlToken, AuthDataService, LoggingUrlToken, TenantIdToken } from '../core/session/session';
import { StorageSyncMetaReducerConfig } from '../core/storage-sync/state-paths';
import {
  APP_IS_READY$,
  AUDIENCE_AUTHN,
  AUTH_CLIENT_ID,
  CLIENT_ID_AUTHN,
  CONTENT_TYPE_AUTHN,
  CUSTOM_BRANDING_LOGO_DATA$,
  CUSTOM_BRANDING_LOGO_IS_AVAILABLE$,
  DYNAMIC_BANNER_CONTENT_HANDLER,
  DynamicContentHandler,
  EMM_APP_CONFIG_SETTINGS_DETECTED$,
  GRANT_TYPE_AUTHN,
  LOAD_STORAGE_FINISHED$,
  LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER,
  PLATFORM_RESUME$,
  SCOPE_AUTHN,
  USE_ACCESS_CODE,
} from './auth.tokens';
import { CompSettingsEffects } from './company-settings/comp-settings.effects';
import { COMP_SETTINGS_FEATURE, compSettingsReducer } from './company-settings/comp-settings.reducer';
import { AuthEffects } from './session/auth.effects';
import { AUTH_FEATURE, authReducer } from './session/auth.reducer';
import { IdleSessionEffects } from './session/idle-session.effects';
import { SessionEffects } from './session/session.effects';
import { StoreAuthDataService } from './session/store-auth-data.service';
import { AuthBrowserFlowEffects } from './sign-in/auth-browser-flow.effects';
import { AuthFlowEffects } from './sign-in/auth-flow.effects';
import { AuthNCallbackEffects } from './sign-in/authn-callback.effects';
import { OAUTH_CONSTANTS } from './sign-in/oauth.constants';
import { OpenIdConfigEffects } from './sign-in/open-id-config.effects';
import { OPEN_ID_CONFIG_FEATURE, openIdConfigReducer } from './sign-in/open-id-config.reducer';
import { TenantAssociationEffects } from './tenant/tenant-association.effects';
import { CURRENT_TENANT_FEATURE, currentTenantReducer } from './tenant/tenant.reducer';
import { selectCurrentTenantId, selectGatewayUrl, selectLoggingUrl } from './tenant/tenant.selectors';

/** A fixed value or a factory, bound to its token by `provideAuth`. */
export type Recipe<T> =
  { readonly useValue: T } | { readonly useFactory: (...args: never[]) => T; readonly deps?: readonly unknown[] };

export interface AuthOptions {
  readonly useAccessCode: boolean;
  readonly authClientId: string;
  readonly clientIdAuthN: string;
  readonly audienceAuthN: string;
  readonly scopeAuthN: string;
  readonly grantTypeAuthN: string;
  readonly contentTypeAuthN: string;
  readonly loginPageDynamicContentHandler: Recipe<DynamicContentHandler | null>;
  readonly appShellNoInternetDynamicContentHandler: Recipe<DynamicContentHandler | null>;
  readonly customBrandingDataAvailable: Recipe<Observable<boolean>>;
  readonly customBrandingLogoData: Recipe<Observable<string | null>>;
  /** The next four are complete providers of `LOAD_STORAGE_FINISHED$`, `APP_IS_READY$` and so on. */
  readonly onAppLoadStorageFinished: Provider;
  readonly onAppIsReady: Provider;
  readonly onAppPlatformResume: Provider;
  readonly onAppEmmAppConfigSettingsDetected: Provider;
}

const never = (): Observable<never> => NEVER;

const DEFAULTS: AuthOptions = {
  useAccessCode: true,
  authClientId: OAUTH_CONSTANTS.AUTH_CLIENT_ID,
  clientIdAuthN: OAUTH_CONSTANTS.CLIENT_ID_AUTHN,
  audienceAuthN: OAUTH_CONSTANTS.AUDIENCE_AUTHN,
  scopeAuthN: OAUTH_CONSTANTS.SCOPE_AUTHN,
  grantTypeAuthN: OAUTH_CONSTANTS.GRANT_TYPE_AUTHN,
  contentTypeAuthN: OAUTH_CONSTANTS.CONTENT_TYPE_AUTHN,
  loginPageDynamicContentHandler: { useValue: null },
  appShellNoInternetDynamicContentHandler: { useValue: null },
  customBrandingDataAvailable: { useFactory: never },
  customBrandingLogoData: { useFactory: never },
  onAppLoadStorageFinished: { provide: LOAD_STORAGE_FINISHED$, useFactory: never },
  onAppIsReady: { provide: APP_IS_READY$, useFactory: never },
  onAppPlatformResume: { provide: PLATFORM_RESUME$, useFactory: never },
  onAppEmmAppConfigSettingsDetected: { provide: EMM_APP_CONFIG_SETTINGS_DETECTED$, useFactory: never },
};

/** What of the sign-in survives a restart. The tokens and the verifier never leave secure storage. */
export const AUTH_STORAGE: StorageSyncMetaReducerConfig = {
  persist: [
    'currentTenant.tenant',
    'currentTenant.accessCode',
    'currentTenant.loadedOn',
    'core.currentTenant.tenant',
    'core.currentTenant.accessCode',
    'core.currentTenant.loadedOn',
    'core.auth.preferences',
    'auth.preferences',
    'auth.userLoggedOut',
    'core.auth.hasSeenOrvoRebrandWarning',
    'core.auth.hasSeenOrvoRebrandWelcome',
    'auth.hasSeenOrvoRebrandWarning',
    'auth.hasSeenOrvoRebrandWelcome',
    'compSettings.tenantId',
    'compSettings.values',
    'compSettings.loadedOn',
    'core.compSettings.values',
    'core.compSettings.loadedOn',
    'openIdConfig.issuerUri',
    'openIdConfig.values',
    'openIdConfig.loadedOn',
  ],
  secure: [
    'core.auth.tokens.refreshToken',
    'auth.tokens.refreshToken',
    'core.auth.tokens.accessToken',
    'core.auth.tokens.idToken',
    'auth.codeVerifier',
    'auth.tokens.accessToken',
    'auth.tokens.idToken',
  ],
};

/** Who the user is: company, sign-in and session. The storage sync needs `AUTH_STORAGE` besides. */
export function provideAuth(options: Partial<AuthOptions> = {}): EnvironmentProviders {
  const chosen: AuthOptions = { ...DEFAULTS, ...options };
  return makeEnvironmentProviders([
    provideState(AUTH_FEATURE, authReducer),
    provideState(CURRENT_TENANT_FEATURE, currentTenantReducer),
    provideState(COMP_SETTINGS_FEATURE, compSettingsReducer),
    provideState(OPEN_ID_CONFIG_FEATURE, openIdConfigReducer),
    provideEffects(
      AuthEffects,
      SessionEffects,
      IdleSessionEffects,
      AuthBrowserFlowEffects,
      AuthFlowEffects,
      AuthNCallbackEffects,
      OpenIdConfigEffects,
      TenantAssociationEffects,
      CompSettingsEffects,
    ),
    { provide: AuthDataService, useExisting: StoreAuthDataService },
    {
      provide: ApiBaseUrlToken,
      useFactory: (store: Store) => store.select(selectGatewayUrl).pipe(map((url) => url ?? '')),
      deps: [Store],
    },
    { provide: TenantIdToken, useFactory: (store: Store) => store.select(selectCurrentTenantId), deps: [Store] },
    {
      provide: LoggingUrlToken,
      useFactory: (store: Store, environment: Environment, config: RuntimeAppConfigService) =>
        config
          .get('loggingDefaultUrl')
          .pipe(switchMap((url) => store.select(selectLoggingUrl({ url: url ?? environment.logging.defaultUrl })))),
      deps: [Store, ENVIRONMENT, RuntimeAppConfigService],
    },
    { provide: USE_ACCESS_CODE, useValue: chosen.useAccessCode },
    { provide: AUTH_CLIENT_ID, useValue: chosen.authClientId },
    { provide: CLIENT_ID_AUTHN, useValue: chosen.clientIdAuthN },
    { provide: AUDIENCE_AUTHN, useValue: chosen.audienceAuthN },
    { provide: SCOPE_AUTHN, useValue: chosen.scopeAuthN },
    { provide: GRANT_TYPE_AUTHN, useValue: chosen.grantTypeAuthN },
    { provide: CONTENT_TYPE_AUTHN, useValue: chosen.contentTypeAuthN },
    bind(LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER, chosen.loginPageDynamicContentHandler),
    bind(DYNAMIC_BANNER_CONTENT_HANDLER, chosen.appShellNoInternetDynamicContentHandler),
    bind(CUSTOM_BRANDING_LOGO_IS_AVAILABLE$, chosen.customBrandingDataAvailable),
    bind(CUSTOM_BRANDING_LOGO_DATA$, chosen.customBrandingLogoData),
    chosen.onAppLoadStorageFinished,
    chosen.onAppIsReady,
    chosen.onAppPlatformResume,
    chosen.onAppEmmAppConfigSettingsDetected,
  ]);
}

const bind = <T>(provide: unknown, recipe: Recipe<T>): Provider => ({ provide, ...recipe }) as Provider;
