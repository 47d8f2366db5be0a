import { CalendarDay } from '../../core/dates/time-kinds';
import { Code } from '../../core/employee-data/people/employment.model';
import { PersonName } from '../../core/employee-data/people/person-name';

/** The id of the form's modal. */
export const TERMINATION_MODAL = 'termination-modal';
export const NOTES_MAX_LENGTH = 4000;

export interface TerminationReason extends Code {
  /** The code of the type that it belongs to. */
  readonly terminationReasonType: string;
}

/** Why an employment can end in one country. */
export interface TerminationReasonSet {
  readonly terminationReasons: readonly TerminationReason[];
  readonly terminationTypes: readonly Code[];
}

/** A day, as a text or as its first moment in Greenwich. */
type ServerDay = string | number | null;

export interface TerminationInfo {
  readonly terminationDate?: ServerDay;
  readonly lastDayWorked?: ServerDay;
  readonly paidThroughDate?: ServerDay;
  readonly cobraDate?: ServerDay;
  readonly terminationReasonCode?: Code | null;
  readonly terminationTypeCode?: Code | null;
  readonly eligibleForRehire?: boolean;
  readonly eligibleForSeverance?: boolean;
  readonly isCobraQualifyingEvent?: boolean;
  readonly cobraReasonCode?: Code | null;
  readonly notes?: string | null;
}

/** What the end of an employment needs of a person's record. */
export interface TerminationProfile extends PersonName {
  readonly companyCountryCode?: string | null;
  readonly terminationInfo?: TerminationInfo | null;
  readonly terminationEligibilityInfo?: {
    readonly dateOfLastHire?: ServerDay;
    readonly hasDirectDeposit?: boolean;
  } | null;
  readonly isInternationalCompany?: boolean;
  readonly fullOrPartTime?: Code | null;
}

/** Each day is its first moment in Greenwich, in milliseconds. */
export interface TerminationRequest {
  readonly terminationDate: number;
  readonly paidThroughDate: number | null;
  readonly lastDayWorked?: number;
  readonly terminationReasonCode: TerminationReason;
  readonly terminationTypeCode: Code;
  readonly eligibleForRehire: boolean;
  readonly deactivateAutopay: boolean;
  readonly eligibleForSeverance: boolean;
  readonly deactivateDirectDeposit: boolean;
  readonly notes: string;
  /** Canada: why a record of employment is issued. */
  readonly roeIssueReasonCode?: { readonly code: string };
  /** United States: whether the person may keep the health insurance. */
  readonly cobraQualifyingEvent?: boolean;
  readonly cobraReasonCode?: Code;
  readonly cobraDate?: number;
}

/** Whose employment ends. */
export interface TerminationName {
  readonly firstName: string;
  readonly lastName: string;
  readonly fullName: string;
}

export const toServerDay = (day: CalendarDay): number => Date.parse(day);
