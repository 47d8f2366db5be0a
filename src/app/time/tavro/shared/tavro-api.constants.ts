/** What the Tavro server answers beside its data. */
export enum TavroReturnStatus {
  SUCCESS = 0,
  SYSTEM_ERROR = 1,
  INVALID_AUTHENTICATION = 2,
  INVALID_CLIENTID = 3,
  INVALID_PAGING = 4,
  INVALID_ARGUMENT = 5,
  RESULT_SET_TOO_LARGE = 6,
  PTO_ACITON = 7,
  PUNCH_OUTSIDE_FENCE = 8,
  PUNCH_OUTSIDE_FENCE_DEPRECATED = 501,
  INVALID_GROUP = 208,
}

export const TAVRO_CLOCK_TICK_MS = 1000;
/** Rows that a summary shows; a longer list leads on. */
export const TAVRO_SUMMARY_ITEMS = 3;
export const TAVRO_GROUP_OPTIONS_PAGE_SIZE = 20;

export interface TavroResponse<T> {
  readonly returnStatus?: TavroReturnStatus;
  readonly responses: T;
}

export interface TavroEmployeeSchedule {
  readonly isDevicePunchAllowed: boolean;
  /** What the server's clock shows. */
  readonly currentTime: string;
}

export interface TavroPunch {
  readonly id: number | string;
  readonly punch: string;
  /** How the company writes the time of day, in the server's own letters. */
  readonly timeFormat: string;
  readonly punchType: string;
  readonly workDate: string;
  readonly laborMetrics?: readonly { readonly value: string; readonly type: string }[];
  readonly gpsCoordinates?: string | null;
}

export interface TransferGroup {
  readonly groupNumber: number;
  readonly groupName: string;
  /** The chosen value's code. */
  readonly code?: string;
}

export interface TavroPunchRequest {
  readonly gpsLatitudeCoordinate: number | null;
  readonly gpsLongitudeCoordinate: number | null;
  readonly groups: readonly TransferGroup[];
  readonly isTransfer: boolean;
}

export interface GroupLinkageSettings {
  readonly isGroupLinkageEnabled: boolean;
  readonly links?: readonly { readonly groupNumber: number; readonly primaryGroupNumber: number }[];
}

/** Passed on as the server gives it. */
export type TavroRecord = Readonly<Record<string, unknown>>;
export type TavroManagerAccess = TavroRecord;

export interface TavroEmployeeGroupsRequest {
  readonly groupNumber: number;
  readonly isEmployee: boolean;
  readonly optionSearch: string | null;
  readonly pageSize: number;
  readonly page: number;
  readonly timesheetPreference: string | null;
  readonly overrideTimesheetPreference: boolean;
  readonly groupLinkage: {
    readonly primaryGroupNumber: number;
    readonly selectedPrimaryGroupOption: string;
  } | null;
}

export interface GroupOption {
  readonly id: string | number;
  readonly code: string;
  readonly description: string;
}
