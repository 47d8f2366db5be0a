/** What the dialogs of the native workforce features say. */
export interface EmbeddedStrings {
  readonly INJECT_APP_SETTINGS: string;
  readonly INJECT_FAQ: string;
  readonly INJECT_OFFLINE_MODE: string;
  readonly INJECT_PLEASE_WAIT: string;
  readonly INJECT_POSTING_PUNCHES: string;
  readonly INJECT_POST_SUCCESS: string;
  readonly INJECT_POST_PARTIAL_SUCCESS: string;
  readonly INJECT_POST_RETRY: string;
  readonly INJECT_POST_ERROR: string;
  readonly INJECT_SUCCESS: string;
  readonly INJECT_ERROR: string;
  readonly INJECT_OK: string;
  readonly INJECT_CANCEL: string;
  readonly INJECT_FAILED_PUNCH_RETRIEVE: string;
  readonly INJECT_IN_APP_FEATURES: string;
  readonly INJECT_EXPORT_ERROR: string;
  readonly INJECT_EXPORT_SUCCESS: string;
  readonly INJECT_TESSEL_POPUP: string;
  readonly INJECT_DEFAULT_TITLE: string;
  readonly INJECT_MAPPING_TOO_MANY_EMPLOYEES: string;
  readonly INJECT_MAPPING_NO_KNOWN_PLACES: string;
  readonly INJECT_MAPPING_NO_PUNCHES: string;
  readonly INJECT_DIALOG_DEFAULT_OK: string;
  readonly INJECT_MAP_PROCEED_LABEL: string;
  readonly OPTIN_TITLE: string;
  readonly OPTIN_MESSAGE: string;
  readonly OPTIN_YES: string;
  readonly OPTIN_NO: string;
  readonly LOCAL_AUTH: readonly LocalAuthMessage[];
  readonly EMM_FORCE_LOGOUT_MESSAGE: string;
  readonly EMM_ALERT_TITLE_INFO: string;
}

export const LOCAL_AUTH_MSG_CODES = { LOGON: 0, PUNCH: 1, ERROR: 2 } as const;

/** Why the owner of the device has to be recognised. */
export interface LocalAuthMessage {
  readonly ID: number;
  readonly MSG: string;
}
export const localAuth = (logon: string, punch: string, error: string): readonly LocalAuthMessage[] => [
  { ID: LOCAL_AUTH_MSG_CODES.LOGON, MSG: logon },
  { ID: LOCAL_AUTH_MSG_CODES.PUNCH, MSG: punch },
  { ID: LOCAL_AUTH_MSG_CODES.ERROR, MSG: error },
];
