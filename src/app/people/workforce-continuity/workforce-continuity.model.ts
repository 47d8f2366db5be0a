import { FormGroup } from '@angular/forms';
import { Employee, GatewayProfile } from '../../core/employee-data/people/employee.model';

export enum ChoiceType {
  SINGLE = 'SINGLE',
  MULTI = 'MULTI',
  FREE_TEXT = 'FREE_TEXT',
  DATE = 'DATE',
  SINGLE_SELECT = 'SINGLE_SELECT',
}

/** What the employee is told after a check-in. */
export enum ReplyType {
  GLAD_SAFE = 'GLAD_SAFE',
  EMPLOYER_WILL_CONTACT = 'EMPLOYER_WILL_CONTACT',
  /** Stay away from the workplace, and speak to the manager. */
  CONTACT_SUPERVISOR = 'CONTACT_SUPERVISOR',
  /** No server sends it: the answers were taken, but the reply to them got lost. */
  RECEIVED = 'RECEIVED',
}

export const CheckInEvent = {
  BANNER_SHOWN: { eventName: 'Mobile - HR - "How are you doing" banner is showing' },
  BANNER_CLICKED: { eventName: 'Mobile - HR - "How are you doing" banner clicked' },
  SUBMIT: { eventName: 'Mobile - HR - WFC employee response submit form' },
  CALL_MANAGER: { eventName: 'Mobile - HR - Tag call manager on submission page' },
  TEXT_MANAGER: { eventName: 'Mobile - HR - Tag text manager on submission page' },
} as const;

/** Texts are keys of the app's own texts, or what the company wrote. */
export interface QuestionOption {
  readonly value: string;
  readonly text: string;
}

export interface Question {
  readonly id: string;
  readonly choiceType: ChoiceType;
  readonly text: string;
  readonly optional?: boolean;
  readonly options?: readonly QuestionOption[];
  /** Asked only of those who gave one of these answers to an earlier question. */
  readonly askedAfter?: { readonly questionId: string; readonly answers: readonly string[] };
}

export interface Consent {
  readonly id: string;
  readonly required: boolean;
  readonly text: string;
}

/** Handed back as it came. */
export type MatchingCheck = Readonly<Record<string, unknown>>;

export interface CheckPages {
  readonly pages?: readonly { readonly text: string; readonly questions: readonly Question[] }[] | null;
  readonly consents?: readonly Consent[] | null;
  readonly matchingChecks?: readonly MatchingCheck[] | null;
}

export interface StatusFormStep {
  readonly text: string;
  readonly formGroup: FormGroup;
  readonly questionGroups: readonly Question[];
}

export interface EmployeeStatusForm {
  /** None: no check-in is open. */
  readonly formData: readonly StatusFormStep[];
  readonly consents: readonly Consent[];
  readonly matchingChecks: readonly MatchingCheck[];
}

export interface StatusSubmission {
  readonly matchingChecks: readonly MatchingCheck[];
  readonly answers: readonly { readonly questionId: string; readonly answers: readonly string[] }[];
}

export interface EmployeeStatusFormResponse {
  readonly type: ReplyType;
  /** In the company's own words. */
  readonly customReplyMessage?: string | null;
  readonly completedTimestamp?: string | null;
}

/** An answer, for the questions that depend on it. */
export interface StatusUpdate {
  readonly questionId: string;
  readonly answers: readonly string[];
}

export interface ManagerInfo {
  readonly employee: Employee;
  readonly profile: GatewayProfile;
}
