import { Code } from '../../../core/employee-data/people/employment.model';

/** A value before and after. What a record lacks hasn't changed. */
export interface HistoryValueChange<T> {
  readonly changed?: boolean;
  readonly oldValue?: T | null;
  readonly newValue?: T | null;
}
export type Described = Partial<Code>;
type Change<T> = HistoryValueChange<T> | null;

export enum EmploymentHistoryType {
  /** Only to filter by: no record carries it. */
  All = 'All',
  Job = 'JobChange',
  Organization = 'OrgChange',
  Compensation = 'SalaryChange',
  Promotion = 'Promotion',
  Reviews = 'Reviews',
  Transfer = 'Transfer',
  Hire = 'Hire',
  Rehire = 'Rehire',
  Termination = 'Termination',
  Status = 'StatusChange',
}

export interface JobHistoryDetail {
  readonly jobCode?: Change<Described>;
  readonly altJobTitle?: Change<string>;
  readonly scheduledWorkHours?: Change<number>;
  readonly payPeriodCode?: Change<Described>;
  readonly fullOrPartTimeCode?: Change<Described>;
  readonly salaryOrHourlyCode?: Change<Described>;
  readonly employeeStatusCode?: Change<Described>;
  readonly payScaleCode?: Change<Described>;
  readonly payScaleStepNumber?: Change<number>;
}

export interface SalaryHistoryDetail {
  readonly payRates?: {
    readonly annualSalaryRate?: Change<number>;
    readonly hourlyRate?: Change<number>;
    readonly weeklyRate?: Change<number>;
    readonly periodRate?: Change<number>;
  } | null;
  readonly currencyCode?: Change<Described>;
  /** Of the yearly salary: 10 is ten percent. */
  readonly percentChange?: { readonly newValue?: number | null } | null;
  readonly otherRates?: Readonly<
    Partial<Record<'otherRate1' | 'otherRate2' | 'otherRate3' | 'otherRate4', Change<number>>>
  > | null;
}

/** One event in an employment, as the gateway sends it. */
export interface JobHistoryRecord {
  readonly historyId?: string | null;
  readonly reasonCode?: Described | null;
  readonly historyTypes?: readonly string[] | null;
  readonly isStatusChange?: boolean;
  readonly statusHistoryDetailDto?: { readonly employeeStatusCode?: Change<Described> } | null;
  readonly effectiveDate: string;
  readonly jobHistoryDetail?: JobHistoryDetail | null;
  readonly salaryHistoryDetail?: SalaryHistoryDetail | null;
}

export interface RatesData {
  readonly currencyCode: string;
  readonly hourly: string;
  readonly weekly: string;
  readonly period: string;
  readonly annual: string;
}

export interface OtherRate {
  readonly rate: HistoryValueChange<number>;
  readonly translationStr: string;
}

/** All that one event has changed, as far as the viewer may know. A new number that is missing is -1. */
export interface EmploymentHistoryItemDetails {
  readonly id: string;
  readonly effectiveDate: string;
  readonly title: string;
  readonly noChangesDetected: boolean;
  readonly isStatusChange?: boolean;
  readonly newYearlySalary?: number | null;
  readonly prevYearlySalary?: number | null;
  readonly percentageSalaryChange?: number;
  readonly salaryCurrency?: string;
  readonly otherRates?: readonly OtherRate[];
  readonly ratesData?: RatesData;
  readonly jobTitle?: string;
  readonly prevJobTitle?: string;
  readonly altJobTitle?: string;
  readonly prevAltJobTitle?: string | null;
  readonly scheduledWorkHours?: number;
  readonly prevScheduledWorkHours?: number | null;
  readonly payPeriod?: string;
  readonly prevPayPeriod?: string;
  readonly fullOrPartTime?: string;
  readonly prevFullOrPartTime?: string;
  readonly salaryOrHourly?: string;
  readonly prevSalaryOrHourly?: string;
  readonly employeeStatus?: string;
  readonly prevEmployeeStatus?: string;
  readonly payScale?: string;
  readonly prevPayScale?: string;
  readonly payScaleStepNumber?: number;
  readonly prevPayScaleStepNumber?: number | null;
}

/** One event on the timeline. */
export interface EmploymentHistoryItem {
  readonly id: string;
  /** A text of the server, or the key of one. */
  readonly title: string;
  readonly effectiveDate: string;
  readonly summaryType: EmploymentHistoryType;
  /** The viewer may know that it happened, not what. */
  readonly isRestrictedItem: boolean;
  readonly subtitle?: string;
  readonly newSalary?: number | null;
  readonly newSalaryCurrency?: string;
  readonly deltaSalary?: number | null;
  readonly details: EmploymentHistoryItemDetails | null;
}
