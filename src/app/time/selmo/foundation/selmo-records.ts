/** What the server knows by a name and shows by another, in the user's language. */
export interface SelmoNamed {
  readonly name: string;
  readonly locName: string;
}

export interface SelmoTeam extends SelmoNamed {
  readonly id: string;
}

/** How the server names somebody. `name` is what every request takes, `fullname` is "family name, given name". */
export interface SelmoEmployeeLookup {
  readonly id: string;
  readonly name: string;
  readonly fullname: string;
}

export interface SelmoUser {
  readonly employee: SelmoEmployeeLookup;
}

export interface SelmoUserLocale {
  readonly time12h: boolean;
  readonly firstDayOfTheWeekName?: string;
  readonly currencySymbol?: string;
  readonly currencyThousandsSeparator?: string;
  readonly currencyDecimalsSeparator?: string;
}

/** By element: true may be used, false only seen. What is missing is denied. */
export type SelmoFormPermissions = Readonly<Record<string, boolean>>;

/** The forms on whose elements the server grants rights. */
export const SelmoForm = {
  TIMESHEET: 'MOB_TIMESHEET',
  SCHEDULE: 'MOB_SCHEDULE',
  HOME_CLOCKS: 'MOB_HOME_CLOCKS',
  TIME_OFF_CALENDAR: 'MOB_TIME_OFF_CALENDAR',
  MY_STAFF: 'MOB_HOME_STAFF',
} as const;

export interface SelmoPage<T> {
  readonly entities: readonly T[];
}
