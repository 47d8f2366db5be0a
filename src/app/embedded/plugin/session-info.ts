/** A right that the workforce server gives, with what may be done by it. */
export interface AccessProfileEntry {
  readonly name: string;
  readonly actions?: readonly string[];
}
export interface RecentTransfer {
  readonly transferString: string;
  readonly orgJob?: unknown;
}
export interface LastPunch {
  /** The clock on the wall where the punch was made. */
  readonly punchDtm: string;
  readonly timeZone?: { readonly name: string };
  readonly transferString?: string;
  readonly epochTimeMS?: number;
}

/** What the server knows of whoever is signed in. */
export interface UserDataRecord {
  readonly userDetails: { readonly userId: number | string; readonly firstName: string; readonly lastName: string };
  readonly logonProfile: {
    readonly configuredForMobileExtendedAuthentication: boolean;
    readonly localAuthenticationTypeForPunch: string;
  };
  readonly facps: readonly AccessProfileEntry[];
  readonly serverTime: string;
  readonly userName: string;
  readonly mobileExtras?: MobileExtras;
  readonly mruTransfers?: readonly RecentTransfer[];
  /**
   * Missing and null both have to be expected here, so a reader needs a check that covers the two.
   */
  readonly lastPunch?: LastPunch | null;
}
export interface MobileExtras {
  readonly chatwell?: { readonly tenantId?: string; readonly vanityUrl?: string };
  /** Proves to the server that a request comes from this session. */
  readonly xsrf?: string;
  readonly knownPlacesInMap?: boolean;
  readonly hasPunchTile?: boolean;
  /**
   * In a session this comes from the logon profile: sessionOf writes it over whatever the server
   * put into its own extras, and does the same with punchLocalAuth.
   */
  readonly extendedAuth?: boolean;
  readonly punchLocalAuth?: string;
}
export interface QarnSessionInfo {
  readonly serverUrl: string;
  readonly fullURL: string;
  readonly personName: string;
  readonly personId: string;
  readonly serverTime: string;
  readonly offlineUser: boolean;
  readonly userName: string;
  readonly mobileExtras: MobileExtras;
}

export const OFFLINE_PUNCH_RIGHT = 'EMPLOYEE_OFFLINE_MOBILE_PUNCH';
export const CANCEL_DEDUCTIONS_RIGHT = 'TS_CANCEL_MEAL_DEDUCTS';
export const SHARE_LOCATION_RIGHT = 'EMPLOYEE_LOCATION_RECORD_DATA';
/**
 * The comparison is exact, and an entry without a list of actions grants nothing.
 */
const allows = ({ actions }: AccessProfileEntry): boolean => actions?.includes('ALLOWED') === true;

/**
 * One granting entry is enough, wherever it stands: if a right is listed twice, first without
 * actions and then with 'ALLOWED', the result is true. An empty list gives false.
 */
export const isAllowed = (facps: readonly AccessProfileEntry[], right: string): boolean =>
  facps.some((entry) => entry.name === right && allows(entry));

/**
 * Builds the session from the record without changing it. A numeric userId of 42 becomes '42', so
 * later code can compare and store ids as text. Missing extras are no problem, since spreading
 * undefined adds nothing; the two logon values must follow the spread to win over fields of the
 * same name.
 */
export function sessionOf(record: UserDataRecord, serverUrl: string): QarnSessionInfo {
  const { userDetails, logonProfile, facps, serverTime, userName, mobileExtras } = record;
  // Here the last entry of that name decides, unlike in isAllowed: with 'ALLOWED' in the first
  // entry and no actions in the second, offlineUser is false though isAllowed would give true.
  const last = facps.filter(({ name }) => name === OFFLINE_PUNCH_RIGHT).at(-1);
  return {
    serverUrl,
    fullURL: serverUrl,
    personName: `${userDetails.lastName}, ${userDetails.firstName}`,
    personId: String(userDetails.userId),
    serverTime,
    offlineUser: !!last && allows(last),
    userName,
    mobileExtras: {
      ...mobileExtras,
      extendedAuth: logonProfile.configuredForMobileExtendedAuthentication,
      punchLocalAuth: logonProfile.localAuthenticationTypeForPunch,
    },
  };
}
