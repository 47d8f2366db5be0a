import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';

/** Whether the sign-in page shows the company access code at its foot. */
export const USE_ACCESS_CODE = new InjectionToken<boolean>('USE_ACCESS_CODE');

export const AUTH_CLIENT_ID = new InjectionToken<string>('AUTH_CLIENT_ID');
export const CLIENT_ID_AUTHN = new InjectionToken<string>('CLIENT_ID_AUTHN');
export const AUDIENCE_AUTHN = new InjectionToken<string>('AUDIENCE_AUTHN');
export const SCOPE_AUTHN = new InjectionToken<string>('SCOPE_AUTHN');
export const GRANT_TYPE_AUTHN = new InjectionToken<string>('GRANT_TYPE_AUTHN');
export const CONTENT_TYPE_AUTHN = new InjectionToken<string>('CONTENT_TYPE_AUTHN');

/** Puts content of its own into the given place; the result takes it away again. */
export type DynamicContentHandler = (place: HTMLElement) => void | (() => void);
export const LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER = new InjectionToken<DynamicContentHandler | null>(
  'LOGIN_PAGE_DYNAMIC_CONTENT_HANDLER',
);
export const DYNAMIC_BANNER_CONTENT_HANDLER = new InjectionToken<DynamicContentHandler | null>(
  'DYNAMIC_BANNER_CONTENT_HANDLER',
);

/** Opens the support page from the sign-in page; without it there is no support button. */
export const SHOW_SUPPORT_MODAL$ = new InjectionToken<() => void>('SHOW_SUPPORT_MODAL$');

/** Emits when the stored state has been loaded. */
export const LOAD_STORAGE_FINISHED$ = new InjectionToken<Observable<unknown>>('LOAD_STORAGE_FINISHED$');
/** Emits when start-up is complete, also to those who ask later. */
export const APP_IS_READY$ = new InjectionToken<Observable<unknown>>('APP_IS_READY$');
/** Emits when the app comes back to the foreground. */
export const PLATFORM_RESUME$ = new InjectionToken<Observable<unknown>>('PLATFORM_RESUME$');
/** Emits what the device's management has set for the app, each time that it is found. */
export const EMM_APP_CONFIG_SETTINGS_DETECTED$ = new InjectionToken<Observable<Readonly<Record<string, unknown>>>>(
  'EMM_APP_CONFIG_SETTINGS_DETECTED$',
);
export const CUSTOM_BRANDING_LOGO_IS_AVAILABLE$ = new InjectionToken<Observable<boolean>>(
  'CUSTOM_BRANDING_LOGO_IS_AVAILABLE$',
);
/** An address for an image element. */
export const CUSTOM_BRANDING_LOGO_DATA$ = new InjectionToken<Observable<string | null>>('CUSTOM_BRANDING_LOGO_DATA$');

/**
 * Opens an address in the system's own sign-in window and gives the address at which it ended, or null when the user has
 * closed it. Only some devices have it.
 */
export const WEB_AUTHENTICATION_SESSION = new InjectionToken<((url: string) => Promise<string | null>) | null>(
  'WEB_AUTHENTICATION_SESSION',
);
