import { CalendarDay } from '../../core/dates/time-kinds';

/** One pay, as lists and cards show it. What the server leaves empty is missing here, never null. */
export interface PayStatement {
  /** Compared as text, whatever the server sends. */
  readonly payId: string;
  /** The company that paid. */
  readonly coid: string;
  readonly payDate: Date;
  readonly netPay?: number;
  readonly hours?: number;
  readonly companyName?: string;
  readonly currencyCode?: string;
  readonly currencySymbol?: string;
  readonly cultureIsoCode?: string;
  readonly details?: PayStatementDetails;
}

/** A note of the payroll office; the message is markup. */
export interface PayInsight {
  readonly title: string;
  readonly message: string;
}

export interface PayLine {
  readonly name: string;
  readonly amount: number;
}

/** How often a company pays. */
export enum PayFrequency {
  DAILY = 'D',
  BI_WEEKLY = 'B',
  MONTHLY = 'M',
  SEMI_MONTHLY = 'S',
  NFL_17_WEEKLY = 'T',
  WEEKLY = 'W',
}

/** What a time-off balance is counted in. */
export enum PayAmountType {
  Hours = 'Hours',
  Currency = 'Currency',
}

export interface TimeOffLine extends PayLine {
  readonly type: PayAmountType;
}

/** The figures of one view: this pay, or the year up to it. */
export interface StatementView {
  /** Totals by code, "TOTAL_HOURS" and "TAXES" among them. */
  readonly summary: Readonly<Record<string, { readonly amount: number } | undefined>>;
  readonly earnings: readonly PayLine[];
  readonly deductions: readonly PayLine[];
  readonly taxes: readonly PayLine[];
  readonly directDeposit: readonly PayLine[];
  readonly timeOff: readonly TimeOffLine[];
}

export enum StatementViewType {
  CURRENT = 'current',
  YTD = 'ytd',
}

export type PayStatementDetails = Readonly<Record<StatementViewType, StatementView>> & {
  readonly insights: readonly PayInsight[];
};

/** The latest pay of one company, and its year so far. */
export interface CompanyPay {
  readonly statement: PayStatement;
  /** Absent where the company tells no figures. */
  readonly current?: StatementView['summary'];
  readonly ytd?: StatementView['summary'];
}

export interface PaySummary {
  readonly nextPayDate?: CalendarDay;
  readonly companies: readonly CompanyPay[];
}

export interface StatementKey {
  readonly coid: string;
  readonly payId: string;
}
