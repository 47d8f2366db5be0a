/** What the workforce web application and this app call things when they speak to each other. */
export const QARN_MESSAGE_SOURCE = 'orvo-halvo';

/** What this app asks for. */
export const QarnRequest = {
  LOGIN: 'login',
  LOGOUT: 'logout',
  GO_BACK: 'goBack',
  DO_UNLOAD: 'doUnload',
  GET_MENU_ITEMS: 'getMenuItems',
  GET_ALL_MENU_ITEMS: 'getAllMenuItems',
  API_CALLS: 'apiCalls',
} as const;

export const QARN_FILE_EXPORT_ACTION = 'fileExport';
export const QARN_UNIVERSAL_LINK_ACTION = 'launchUniversalLink';

/** What the application says it can do when it is ready. */
export enum QarnCapability {
  /** Tells its whole menu, and keeps the history of its pages itself. */
  GetAllMenuItems = 'getAllMenuItems',
  /** Answers requests, which also the oldest can. */
  Requests = 'requests',
}

/** A quiet page below the application's address: it signs in and out, and passes requests on to the server. */
export const SESSION_PAGE = 'mobileapp/session';

/** Stands in the history for a layer that the application has opened without an address of its own. */
export const LAYER_WITHOUT_URL = 'navigation-to-layer-without-url';

/** Requests to its server, which this app sends through the frame. */
export const ServerEndpoint = {
  USER_DATA: 'mobileapp/userdata',
  /** Server time, and how its clock has been changed. */
  TIME: 'mobileapp/time',
  OFFLINE_SYNC: 'mobileapp/offlinesync',
  /** Of servers that don't know the one above yet. */
  PUNCH_IMPORT: 'mobileapp/punchimport',
} as const;
