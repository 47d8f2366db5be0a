/*
 * Offers the host's abilities as named functions, grouped by subject. Most are built by `tell` or
 * `ask` from a message kind: the first resolves once the text is handed over, the second when the
 * matching reply arrives. Both go through the one `eventBusRequests`, so they share its numbering,
 * its list of open requests and its wait for the host. Logging and the plug-in calls go around
 * that bus and use the window's native objects directly, without waiting for them to appear.
 */
import { answerOf } from '../plugins/native-call';
import { EventBusRequests, FireResult } from './event-bus-requests';
import { HostMessage, HostReply, HostWindow, callHost } from './host-window';
import {
  DataKeys,
  ExtendedAuth,
  FireEvents as kind,
  MOBILE_LOG_EVENT_RESULTS,
  QuillonLogLevel,
  Webviews,
} from './protocol';
import { QuillonSdkUtils } from './quillon-sdk-utils';

/** The page's one registry: all namespaces count their requests together. */
export const eventBusRequests = new EventBusRequests();

type Data = unknown;

/** An operation that only tells the host something; `toData` makes the payload of what the caller gives. */
const tell =
  <A extends unknown[] = [data?: Data]>(action: string, toData: (...args: A) => Data = (...args) => args[0] ?? null) =>
  (window: HostWindow, sender: string, ...args: A): Promise<FireResult> =>
    eventBusRequests.sendMsgNoResp(window, sender, action, toData(...args));

/** An operation that waits for the host's answer. */
const ask =
  <D = unknown, P = unknown>(action: string, reply: string) =>
  (window: HostWindow, sender: string, data?: P): Promise<HostReply<D>> =>
    eventBusRequests.sendMsgWithResp<D>(window, sender, action, reply, data);

/**
 * What reading and deleting need.
 */
interface Key {
  readonly key: string;
}
/**
 * What writing needs. The value is a string, so the caller serializes anything else.
 */
interface Entry extends Key {
  readonly value: string;
}
/**
 * The `data` of a storage reply. A promise resolves only where `success` is true; otherwise
 * `message` becomes the `msg` of the rejection.
 */
export interface Stored<V = string> {
  readonly success: boolean;
  readonly message?: string;
  readonly value?: V;
}
export interface HostHttpRequest {
  readonly url: string;
  readonly method: 'GET' | 'POST';
  readonly configData?: {
    /**
     * A list of pairs, not an object keyed by header name.
     */
    readonly headers?: readonly { readonly name: string; readonly value: string }[];
    readonly body?: unknown;
  };
}
/**
 * Arrives as base64 JSON and is already decoded when the promise resolves. The code isn't looked
 * at on the way: a 404 resolves just like a 200, so the caller must check it.
 */
export interface HostHttpResponse {
  readonly responseCode: number;
  readonly body: string;
}
/** The current tenant as the host hands it out; the attributes are base64 JSON. */
export interface HostTenantValue {
  readonly name?: string;
  readonly products?: readonly string[];
  /**
   * Comes as the host sent it: on the way only HTTP replies are decoded, so the caller decodes
   * this.
   */
  readonly attributes?: unknown;
}

/**
 * Notices without an awaited answer, `signoutResponse` included, which the app itself sends. A
 * call without data sends a message that has no `data` key; those with `tell<[]>` accept none.
 */
const APP_FLOW = {
  tenantFlowDone: tell(kind.TENANT_FLOW_DONE),
  primaryAuthDone: tell(kind.PRIMARY_AUTH_DONE),
  secondaryAuthDone: tell(kind.SECONDARY_AUTH_DONE),
  authFlowDone: tell(kind.AUTH_FLOW_DONE),
  signout: tell(kind.SIGNOUT),
  signoutResponse: tell(kind.SIGNOUT_RESPONSE),
  runMrdnKeepAlive: tell<[]>(kind.RUN_MRDN_KEEP_ALIVE),
  onMrdnChangePassword: tell<[]>(kind.ON_MRDN_CHANGE_PASSWORD),
};

/**
 * Reads and writes wait for their reply and reject unless it reports success. The subscriptions
 * and `getMenuItems` resolve as soon as they are handed over: their promise never holds the data,
 * which has to be picked up with `UTIL.listenToOrvoEvent`.
 */
const DATA = {
  setUserData: ask<Stored, Entry>(kind.SET_USER_DATA, kind.SET_USER_DATA_RESPONSE),
  getUserData: ask<Stored, Key>(kind.GET_USER_DATA, kind.GET_USER_DATA_RESPONSE),
  getUserDataSubscription: tell(kind.GET_USER_DATA_SUB),
  getGlobalDataSubscription: tell(kind.GET_GLOBAL_DATA_SUB),
  deleteUserData: ask<Stored, Key>(kind.DELETE_USER_DATA, kind.DELETE_USER_DATA_RESPONSE),
  cancelUserDataSub: tell(kind.CANCEL_USER_DATA_SUB),
  setGlobalData: ask<Stored, Entry>(kind.SET_GLOBAL_DATA, kind.SET_GLOBAL_DATA_RESPONSE),
  getGlobalData: ask<Stored, Key>(kind.GET_GLOBAL_DATA, kind.GET_GLOBAL_DATA_RESPONSE),
  deleteGlobalData: ask<Stored, Key>(kind.DELETE_GLOBAL_DATA, kind.DELETE_GLOBAL_DATA_RESPONSE),
  cancelGlobalDataSub: tell(kind.CANCEL_GLOBAL_DATA_SUB),
  isUnsavedDataPresent: ask(kind.UNSAVED_DATA, kind.UNSAVED_DATA_RESPONSE),
  upsertTenant: ask(kind.UPSERT_TENANT, kind.UPSERT_TENANT_RESPONSE),
  upsertUser: ask(kind.UPSERT_USER, kind.UPSERT_USER_RESPONSE),
  getCurrentUser: ask(kind.GET_CURR_USER, kind.GET_CURR_USER_RESPONSE),
  getCurrentTenant: ask<Stored<HostTenantValue>>(kind.GET_CURRENT_TENANT, kind.GET_CURRENT_TENANT_RESPONSE),
  httpRequest: ask<HostHttpResponse, HostHttpRequest>(kind.HTTP_REQUEST, kind.HTTP_RESPONSE),
  getMenuItems: tell(kind.GET_MENU_ITEMS),
  sendMenuItems: tell(kind.MENU_ITEMS_RESP),
};

/**
 * Only `openInSystemBrowser` waits for the host's answer; the others don't tell whether the
 * navigation took place.
 */
const NAV = {
  back: tell<[]>(kind.NAV_BACK),
  forward: tell(kind.NAV_FWD),
  internal: tell(kind.NAV_INTERNAL),
  complete: tell(kind.NAV_COMPLETE),
  clearPageStack: tell<[]>(kind.CLEAR_PAGE_STACK),
  goToAuthflow: tell(kind.GO_TO_AUTHFLOW),
  openInSystemBrowser: ask(kind.OPEN_SYSTEM_BROWSER, kind.OPEN_SYSTEM_BROWSER_RESPONSE),
};

/** A spinner that can't be shown is no reason for anything else to fail. */
function spin(window: HostWindow, sender: string, data: Data): void {
  // Two guards for two moments: the message is built before there is a promise, so an error there
  // is thrown at once, while a host that isn't ready rejects later.
  try {
    eventBusRequests.sendMsgNoResp(window, sender, kind.SPINNER, data).catch(QuillonSdkUtils.noop);
  } catch {
    // outside the host there is none
  }
}

/**
 * `confDialog` resolves with whatever the user chose, so the choice must be read from `data`. It
 * has the same time limit as any other reply, about 15 seconds by default.
 */
const UI = {
  floatingActionBtnPress: tell<[]>(kind.FLOATING_ACTION_BTN_PRESS),
  hideToolbar: tell<[]>(kind.HIDE_TOOLBAR),
  showToolbar: tell<[]>(kind.SHOW_TOOLBAR),
  hideBottomNav: tell<[]>(kind.HIDE_BOTTOMNAV),
  showBottomNav: tell<[]>(kind.SHOW_BOTTOMNAV),
  toggleNav: tell<[]>(kind.TOGGLE_NAV),
  fatalError(window: HostWindow, sender: string, details: unknown = ''): Promise<FireResult> {
    const senderID = QuillonSdkUtils.getProvider(window);
    // Built by hand because `details` stands beside `action` instead of under `data`, and stays in
    // the text even when empty. The ID still comes from the common counter, so that it can't
    // collide with an open request.
    const requestID = eventBusRequests.incrementRequestID();
    const message = { sender, senderID, requestID, action: kind.FATAL_ERROR, details };
    return eventBusRequests.runInternalFireEvent(window, JSON.stringify(message));
  },
  modal: tell(kind.MODAL, (modal: boolean) => ({ modal })),
  confDialog: ask(kind.CONF_DIALOG, kind.CONF_DIALOG_RESPONSE),
  spinner: {
    show: (window: HostWindow, sender: string, key: string, title = '', message = ''): void =>
      spin(window, sender, { show: true, title, message, key }),
    // Sends the same fields as `show`, with the texts emptied.
    hide: (window: HostWindow, sender: string, key: string): void =>
      spin(window, sender, { show: false, title: '', message: '', key }),
  },
};

const UTIL = {
  getDeviceInfo: ask(kind.GET_DEVICE_INFO, kind.GET_DEVICE_INFO_RESPONSE),
  getMrdnMobileAppHeader: ask(kind.GET_MRDN_MOBILE_HEADER, kind.GET_MRDN_MOBILE_HEADER_RESPONSE),
  // Independent of the bus's own listener: the callback gets each such event, also answers to
  // other requests, and `detail` may be null. Nothing here removes it again, so a caller that
  // wants to stop must keep the function for `removeEventListener`.
  listenToOrvoEvent: (callback: (event: CustomEvent<HostMessage | null>) => void): void =>
    document.addEventListener('OrvoEvent', callback as EventListener),
  b64DecodeJSON: QuillonSdkUtils.b64DecodeJSON,
  b64DecodeStr: QuillonSdkUtils.b64DecodeStr,
  b64EncodeJSON: QuillonSdkUtils.b64EncodeJSON,
  b64EncodeStr: QuillonSdkUtils.b64EncodeStr,
};

/**
 * For example, `navbar` sends 'areYouReady' with `{ requestedWebview: 'navbar' }`, and
 * `navbarIsReady` sends 'iAmReady' with `{ webview: 'navbar' }`. Neither waits for its
 * counterpart.
 */
const asksFor = (requestedWebview: string) => tell<[]>(kind.ARE_YOU_READY, () => ({ requestedWebview }));
const isReady = (webview: string) => tell<[]>(kind.I_AM_READY, () => ({ webview }));
const WEBVIEW_READY = {
  navbar: asksFor(Webviews.NAVBAR),
  footer: asksFor(Webviews.FOOTER),
  content: asksFor(Webviews.CONTENT),
  authFlow: asksFor(Webviews.AUTH_FLOW),
  navbarIsReady: isReady(Webviews.NAVBAR),
  footerIsReady: isReady(Webviews.FOOTER),
  contentIsReady: isReady(Webviews.CONTENT),
  authFlowIsReady: isReady(Webviews.AUTH_FLOW),
};

export interface HostLogPayload {
  readonly message?: unknown;
  readonly correlationCode?: unknown;
  readonly supportCode?: unknown;
  readonly logContext?: unknown;
}

const log =
  (level: QuillonLogLevel) =>
  (window: HostWindow, payload: HostLogPayload): Promise<FireResult> => {
    // Null instead of undefined, because `JSON.stringify` would drop an undefined field and the
    // host would get a record without it.
    const { message = null, correlationCode = null, supportCode = null, logContext = null } = payload;
    const text = JSON.stringify({ message, level, correlationCode, supportCode, logContext });
    // No wait for the host here: an entry written before the handler exists is rejected, not kept
    // for later.
    try {
      callHost(window, 'OrvoMobileLog', text);
      return Promise.resolve({ ...MOBILE_LOG_EVENT_RESULTS.SUCCESS, data: text });
    } catch {
      // eslint-disable-next-line @typescript-eslint/prefer-promise-reject-errors -- as every failure of the host
      return Promise.reject({ ...MOBILE_LOG_EVENT_RESULTS.FAIL, data: text });
    }
  };
/**
 * `off` is a level like the others here: it sends its entry with level 0 and doesn't switch
 * logging off.
 */
const LOG = {
  verbose: log(QuillonLogLevel.VERBOSE),
  debug: log(QuillonLogLevel.DEBUG),
  info: log(QuillonLogLevel.INFO),
  warn: log(QuillonLogLevel.WARN),
  error: log(QuillonLogLevel.ERROR),
  off: log(QuillonLogLevel.OFF),
};

const GLOBAL_PROPERTY = 'GLOBAL_PROPERTY';
const hostCommand = (action: string) => (window: HostWindow, url: string) => {
  // Only the host name goes out, without scheme, port, path or query. A relative address makes
  // `new URL` throw at once, before there is a promise to reject.
  const command = JSON.stringify({ type: 'READ', action, value: new URL(url).hostname });
  return answerOf((ok, failed) => window.taldorUtilities!.performCommand(command, ok, failed));
};
/**
 * These need the host's plug-in objects on the window. Both status calls use the same key, so one
 * reads what the other wrote; `EA_Statuses` has the values to write and compare with.
 */
const PLUGIN = {
  setGlobalEAStatus: (window: HostWindow, value: string) =>
    answerOf((ok, failed) =>
      window.taldorDatabase!.setStringPropertyValue(GLOBAL_PROPERTY, ExtendedAuth.statusKey, value, ok, failed),
    ),
  getGlobalEAStatus: (window: HostWindow) =>
    answerOf((ok, failed) =>
      window.taldorDatabase!.getStringPropertyValue(GLOBAL_PROPERTY, ExtendedAuth.statusKey, ok, failed),
    ),
  checkForEA: hostCommand('EXTENDED_AUTH_CHECK'),
  clearAllTokens: hostCommand('CLEAR_ALL_TOKENS'),
  EA_Statuses: { FORCE_LOGON: ExtendedAuth.forceLogon, SUCCESS: ExtendedAuth.success },
};

/** The app's side of the bridge to the host application. Only for an app that runs inside the host. */
export const QuillonCommon = {
  APP_FLOW,
  DATA,
  DataKeys,
  LOG,
  NAV,
  PLUGIN,
  UI,
  UTIL,
  WEBVIEW_READY,
  subscribe: tell(kind.SUBSCRIBE, (messages: readonly string[]) => ({ messages })),
};
