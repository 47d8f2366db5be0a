import { CalendarDay } from '../../../core/dates/time-kinds';
import { roundHalfUp } from '../../../core/numbers/rounding';

export enum TavroRequestStatus {
  PENDING = '0',
  APPROVED = '1',
  DECLINED = '-1',
  CANCEL_PENDING = '-2',
  CANCELED = '-3',
  MODIFY_PENDING = '-4',
  PARTIALLY_APPROVED = '-5',
  PARTIALLY_DECLINED = '-6',
  REMOVED = '-7',
  EVERYTHING = '-100',
}
export const TAVRO_PENDING_STATUSES = [
  TavroRequestStatus.PENDING,
  TavroRequestStatus.CANCEL_PENDING,
  TavroRequestStatus.MODIFY_PENDING,
].join(',');

/** What a team's lists are cut down to. */
export enum TavroRequestFilter {
  NEW = 'new',
  MODIFIED_PENDING = 'modifiedPending',
  CANCEL_PENDING = 'cancelPending',
  HISTORY = 'history',
  TEAM_MEMBER_PENDING = 'teamMemberPending',
}

export const TAVRO_HOURS_DECIMALS = 2;
export const TAVRO_HOURS_PRECISION = 2;
/** How the server writes the days of a request. */
export const TAVRO_TIME_OFF_DATE_FORMAT = 'MM/DD/YYYY';

export interface PtoBalancePreference {
  readonly displayInDays?: boolean;
  readonly hoursInWorkDay?: number;
}
export interface TavroServerBalance {
  readonly availableBalance: number;
  readonly empId: string | number;
  readonly payCodeId: string | number;
  readonly payCode: string;
  readonly payCodeDescription: string;
  readonly ptoBalancePreference?: PtoBalancePreference | null;
}
export interface TavroBalance {
  readonly availableBalance: number;
  readonly empId: string | number;
  readonly payCodeId: string;
  readonly ptoBalancePreference?: PtoBalancePreference | null;
}
export interface TavroPayCode {
  readonly id: string;
  readonly empId: string | number;
  readonly code: string;
  readonly description: string;
}

/** What the company allows, and how long its working day is. */
export interface TavroCompanyScheduleSettings {
  readonly cancelRequestAllowed: boolean;
  readonly ptoRequestAllowed?: boolean;
  readonly showPtoInDays?: boolean;
  readonly ptoBalanceWorkDayHours?: number;
  readonly scheduleRequestHours?: number;
}

export interface TavroRequestDay {
  readonly date: string;
  readonly requestedHours: number;
  readonly requestType?: { readonly description: string };
}
export interface TavroRequest {
  readonly id: string | number;
  readonly empId: string | number;
  readonly payCodeId?: string | number;
  readonly fromDate: CalendarDay;
  readonly toDate: CalendarDay;
  readonly requestedHours: number;
  readonly requestStatus: string;
  readonly requestStatusCode: TavroRequestStatus;
  readonly description?: string;
  readonly comments?: string;
  /** Comes with the request's own load. */
  readonly requestDetails?: readonly TavroRequestDay[];
}
/** What is sent for a new request and for a changed one. */
export interface TavroRequestBody {
  readonly payCodeId: string;
  readonly description: string;
  readonly fromDate: string;
  readonly toDate: string;
  readonly requestDetails: readonly TavroRequestDay[];
  readonly comments: string;
}

interface Hours {
  readonly hours: number;
}

export const daysToHours = (days: number, hoursPerDay: number): number => days * hoursPerDay;
export const hoursToDays = (hours: number, hoursPerDay: number): number => hours / hoursPerDay;
export const hoursToDaysRounded = (hours: number, hoursPerDay: number): number => roundHalfUp(hours / hoursPerDay, 2);
/** Rounded after each row, as the server adds them up. */
export const sumHours = (rows: readonly Hours[]): number =>
  rows.reduce((sum, { hours }) => roundHalfUp(sum + hours, 2), 0);
export const sumDays = (rows: readonly Hours[], hoursPerDay: number): number =>
  rows.reduce((sum, { hours }) => roundHalfUp(sum + hours / hoursPerDay, 2), 0);
export function unitLabelKey(value: number, inDays = false): string {
  if (value === 1) return inDays ? 'mobile.time.dayWithValue' : 'mobile.time.hourWithValue';
  return inDays ? 'mobile.time.daysWithValue' : 'mobile.time.hoursWithValue';
}

/** How long a day of the balance is, when the company counts it in days; else undefined. */
export const balanceDayHours = (preference: PtoBalancePreference | null | undefined): number | undefined =>
  preference?.displayInDays && (preference.hoursInWorkDay ?? 0) > 0 ? preference.hoursInWorkDay : undefined;

/** "2024-05-01" as the server wants it. */
export const toTavroDate = (day: CalendarDay): string => `${day.slice(5, 7)}/${day.slice(8, 10)}/${day.slice(0, 4)}`;
/** The server writes days with slashes in some answers, as ISO texts in others. */
export const fromTavroDate = (text: string): string => text.replace(/^(\d\d)\/(\d\d)\/(\d{4}).*$/, '$3-$1-$2');
