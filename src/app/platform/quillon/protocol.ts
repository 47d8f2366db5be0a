/**
 * What the app and the host application "Quillon" say to each other: the one list of message kinds, for the bridge and
 * for the services above it. The texts are the host's.
 */
export const QuillonMessageType = {
  AuthFlowDone: 'authFlowDone',
  GetMenuItems: 'getMenuItems',
  GetMenuItemsResponse: 'getMenuItemsResponse',
  HttpRequest: 'httpRequest',
  UpsertUser: 'upsertUser',
  UpsertTenant: 'upsertTenant',
  getCurrentTenant: 'getCurrentTenant',
  GetUserData: 'getUserData',
  SetUserData: 'setUserData',
  SetUserDataResponse: 'setUserDataResponse',
  GetGlobalData: 'getGlobalData',
  SetGlobalData: 'setGlobalData',
  DeleteGlobalData: 'deleteGlobalData',
  FatalError: 'fatalError',
  NavigateBack: 'navigateBack',
  NavigateForward: 'navigateForward',
  SetGlobalDataResponse: 'setGlobalDataResponse',
  NavigationComplete: 'navigationComplete',
  NavigateInternally: 'navigateInternally',
  GoModal: 'goModal',
  HttpResponse: 'httpResponse',
  SecondaryAuthDone: 'secondaryAuthDone',
  OnResume: 'onResume',
  OnPause: 'onPause',
  SignOut: 'signOut',
  GetDeviceInfo: 'getDeviceInfo',
  OpenInSystemBrowser: 'OpenInSystemBrowser',
} as const;
/**
 * The union of the texts, not of the property names: 'authFlowDone', not 'AuthFlowDone'. It grows
 * with the list above, but a kind that only `FireEvents` spells out, such as 'spinner', isn't part
 * of it.
 */
export type QuillonMessageKind = (typeof QuillonMessageType)[keyof typeof QuillonMessageType];

/** The kinds under the bridge's own names. */
export const FireEvents = {
  TENANT_FLOW_DONE: 'tenantFlowDone',
  PRIMARY_AUTH_DONE: 'primaryAuthDone',
  SECONDARY_AUTH_DONE: QuillonMessageType.SecondaryAuthDone,
  AUTH_FLOW_DONE: QuillonMessageType.AuthFlowDone,
  SIGNOUT: QuillonMessageType.SignOut,
  SIGNOUT_RESPONSE: 'signOutResponse',
  RUN_MRDN_KEEP_ALIVE: 'runMrdnKeepAlive',
  ON_MRDN_CHANGE_PASSWORD: 'onMrdnChangePassword',
  SET_USER_DATA: QuillonMessageType.SetUserData,
  SET_USER_DATA_RESPONSE: QuillonMessageType.SetUserDataResponse,
  GET_USER_DATA: QuillonMessageType.GetUserData,
  GET_USER_DATA_RESPONSE: 'getUserDataResponse',
  GET_USER_DATA_SUB: 'getUserDataSubscription',
  GET_GLOBAL_DATA_SUB: 'getGlobalDataSubscription',
  DELETE_USER_DATA: 'deleteUserData',
  DELETE_USER_DATA_RESPONSE: 'deleteUserDataResponse',
  CANCEL_USER_DATA_SUB: 'cancelUserDataSubscription',
  SET_GLOBAL_DATA: QuillonMessageType.SetGlobalData,
  SET_GLOBAL_DATA_RESPONSE: QuillonMessageType.SetGlobalDataResponse,
  GET_GLOBAL_DATA: QuillonMessageType.GetGlobalData,
  GET_GLOBAL_DATA_RESPONSE: 'getGlobalDataResponse',
  DELETE_GLOBAL_DATA: QuillonMessageType.DeleteGlobalData,
  DELETE_GLOBAL_DATA_RESPONSE: 'deleteGlobalDataResponse',
  CANCEL_GLOBAL_DATA_SUB: 'cancelGlobalDataSubscription',
  UNSAVED_DATA: 'unsavedData',
  UNSAVED_DATA_RESPONSE: 'unsavedDataResponse',
  UPSERT_TENANT: QuillonMessageType.UpsertTenant,
  UPSERT_TENANT_RESPONSE: 'upsertTenantResponse',
  UPSERT_USER: QuillonMessageType.UpsertUser,
  UPSERT_USER_RESPONSE: 'upsertUserResponse',
  GET_CURR_USER: 'getCurrentUser',
  GET_CURR_USER_RESPONSE: 'getCurrentUserResponse',
  GET_CURRENT_TENANT: QuillonMessageType.getCurrentTenant,
  GET_CURRENT_TENANT_RESPONSE: 'getCurrentTenantResponse',
  HTTP_REQUEST: QuillonMessageType.HttpRequest,
  HTTP_RESPONSE: QuillonMessageType.HttpResponse,
  GET_MENU_ITEMS: QuillonMessageType.GetMenuItems,
  MENU_ITEMS_RESP: QuillonMessageType.GetMenuItemsResponse,
  NAV_BACK: QuillonMessageType.NavigateBack,
  NAV_FWD: QuillonMessageType.NavigateForward,
  NAV_INTERNAL: QuillonMessageType.NavigateInternally,
  NAV_COMPLETE: QuillonMessageType.NavigationComplete,
  CLEAR_PAGE_STACK: 'clearPageStack',
  GO_TO_AUTHFLOW: 'goToAuthFlow',
  OPEN_SYSTEM_BROWSER: QuillonMessageType.OpenInSystemBrowser,
  OPEN_SYSTEM_BROWSER_RESPONSE: 'OpenInSystemBrowserResponse',
  FLOATING_ACTION_BTN_PRESS: 'floatingActionButtonPress',
  HIDE_TOOLBAR: 'hideToolbar',
  SHOW_TOOLBAR: 'showToolbar',
  HIDE_BOTTOMNAV: 'hideBottomNav',
  SHOW_BOTTOMNAV: 'showBottomNav',
  TOGGLE_NAV: 'toggleNav',
  FATAL_ERROR: QuillonMessageType.FatalError,
  MODAL: QuillonMessageType.GoModal,
  CONF_DIALOG: 'confirmationDialog',
  CONF_DIALOG_RESPONSE: 'confirmationDialogResponse',
  SPINNER: 'spinner',
  GET_DEVICE_INFO: QuillonMessageType.GetDeviceInfo,
  GET_DEVICE_INFO_RESPONSE: 'getDeviceInfoResponse',
  GET_MRDN_MOBILE_HEADER: 'getMrdnMobileAppHeader',
  GET_MRDN_MOBILE_HEADER_RESPONSE: 'getMrdnMobileAppHeaderResponse',
  ARE_YOU_READY: 'areYouReady',
  I_AM_READY: 'iAmReady',
  SUBSCRIBE: 'subscribe',
} as const;

/** Waits are polls: how often, and how many before a wait has failed (15 seconds). */
export const TIMER = { ZERO: 0, INTERVAL: 50, READY_TIMEOUT: 300 } as const;
/**
 * Outcomes of handing a text to the host. `fireEvent` copies one of them and adds the text as
 * `data`; replies start from SUCCESS as well. Copy them rather than add to them, because all calls
 * share these objects.
 */
export const FIRE_EVENT_RESULTS = {
  SUCCESS: { status: true, msg: 'Event fired successfully.' },
  FAIL: { status: false, msg: 'Event could not be fired.' },
} as const;
/**
 * The same pair for the log handler, which has its own way to the host beside the event bus.
 */
export const MOBILE_LOG_EVENT_RESULTS = {
  SUCCESS: { status: true, msg: 'Log written successfully.' },
  FAIL: { status: false, msg: 'Log could not be written.' },
} as const;
/**
 * Takes the place of a missing `respondingTo` when an answer is matched. It is compared with the
 * sender of the request, so no app may use this text as its sender name: it would then accept
 * answers that are addressed to nobody.
 */
export const NOT_RESPONDING = 'notResponding';
/**
 * These names travel as payload: as `requestedWebview` in 'areYouReady' and as `webview` in
 * 'iAmReady'.
 */
export const Webviews = { NAVBAR: 'navbar', FOOTER: 'footer', CONTENT: 'content', AUTH_FLOW: 'authFlow' } as const;
/**
 * The members are texts at run time, yet TypeScript accepts no bare 'iOS' where a `Platform` is
 * expected.
 */
export enum Platform {
  Android = 'Android',
  iOS = 'iOS',
}
/**
 * The members count from 0, and the log functions send that number: a warning goes out with
 * `"level":2`, a verbose entry with 5. The order is therefore part of the message format; a member
 * inserted in the middle would shift the meaning of those after it.
 */
export enum QuillonLogLevel {
  OFF,
  ERROR,
  WARN,
  INFO,
  DEBUG,
  VERBOSE,
}

/** The app's name on the host's bus. */
export const HALVO_SENDER = 'web.halvo';

/**
 * `Halvo` has the same text here as in `QuillonMenuSource`, but TypeScript keeps the two enums
 * apart: one can't be passed for the other.
 */
export enum QuillonProductId {
  Meridane = 'meridane',
  Halvo = 'halvo',
  Chatwell = 'chatwell',
}
/**
 * Its members are told apart by their texts, so these matter and their order doesn't.
 */
export enum QuillonMenuSource {
  Halvo = 'halvo',
  Inbox = 'inbox',
}

/** Keys of the host's user data. */
export enum QuillonStorageKey {
  /**
   * The data operations of the bridge take and give values as strings, so even a yes or no needs a
   * text form under such a key.
   */
  LOCAL_AUTH_ENABLED = 'halvo.auth.localAuthEnabled',
  LOCAL_AUTH_SKIPPED = 'halvo.auth.localAuthSkipped',
  /**
   * `DataKeys.HALVO.tokens` refers to this member, so a change here reaches both.
   */
  HALVO_AUTH_TOKENS = 'halvo.auth.tokens',
  /**
   * Also reached as `DataKeys.HALVO.featureFlags`.
   */
  HALVO_FEATURE_FLAGS = 'halvo.featureFlags',
  HALVO_PROFILE = 'halvo.profile',
  HALVO_COMPANY_INFO = 'halvo.companyInfo',
  /**
   * The text has a `cache` part that the member's name doesn't show. Use the member instead of
   * putting the key together by hand.
   */
  HALVO_COMPANY_SETTINGS = 'halvo.cache.companySettingsPreLogin',
  /**
   * This key and the next have no 'halvo.' in front, so a search by that prefix misses them.
   */
  FCM_TOKEN = 'appFCMToken',
  APNS_TOKEN = 'appAPNSToken',
  /**
   * Has the 'common.' prefix of the entries in `DataKeys.COMMON`, but isn't listed among them.
   */
  COMMON_ORVO_AUTHN_TOKENS = 'common.orvoAuthN.tokens',
}

/** Entries that the host shares among its web applications. */
export const DataKeys = {
  COMMON: { support: 'common.support', i18n: 'common.i18n' },
  HALVO: { tokens: QuillonStorageKey.HALVO_AUTH_TOKENS, featureFlags: QuillonStorageKey.HALVO_FEATURE_FLAGS },
} as const;

/** Signing in to the workforce product on its own. */
export const ExtendedAuth = {
  enabledKey: 'is.mobile.extended.auth.enabled',
  statusKey: 'GLOBAL_EA_STATUS',
  forceLogon: 'FORCE_LOGON',
  success: 'EA_SUCCESS',
  clearTokens: 'clearMRDNTokens',
  donePath: '/mobileapp/authdone',
} as const;
