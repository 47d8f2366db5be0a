/** How an earning is reckoned. */
export enum MmpPayType {
  HoursPayRate = 'HoursPayRate',
  FlatAmount = 'FlatAmount',
}
export enum MmpDeductionAmountType {
  FLAT_AMOUNT = 'FlatAmount',
  PERCENT = 'Percent',
}
export enum MmpPayFrequency {
  WEEKLY = 'W',
  MONTHLY = 'M',
  BIWEEKLY = 'B',
  SEMIMONTHLY = 'S',
}

export interface EarningRow {
  /** Unique among the rows of the form. */
  readonly recordId: number;
  readonly description: string;
  readonly payType: MmpPayType;
  readonly flatAmount: number | null;
  readonly hours: number | null;
  readonly payRate: number | null;
  readonly calculatedAmount: number;
  readonly regularPay: boolean;
  readonly fromLastPayStatement: boolean;
  readonly exemptFromFIT: boolean;
  readonly exemptFromSOC: boolean;
  readonly exemptFromState: boolean;
  readonly exemptFromLocal: boolean;
  readonly exemptFromMED: boolean;
  readonly isSupplementalWages: boolean;
  readonly taxCategory: string;
  readonly taxReportingType: string;
}

/** What a deduction is to the tax office: "VOL" is one that the employee wishes. */
export interface DeductionTaxCategory {
  readonly code: string;
  readonly description: string;
}
export interface DeductionRow {
  readonly recordId: number;
  readonly code: string;
  readonly description: string;
  readonly payType: MmpDeductionAmountType;
  readonly flatAmount: number | null;
  /** A fraction: 5 % is 0.05. */
  readonly rateOrPct: number | null;
  readonly calculatedAmount: number;
  readonly calcMethod: string;
  /** Null where the payroll gave none. */
  readonly taxCategory: DeductionTaxCategory | null;
  readonly fromLastPayStatement: boolean;
}

export interface FilingStatus {
  readonly filingStatusCode: string;
  readonly text: string;
  /** The same status of somebody who ticks the box for two jobs. */
  readonly twoJobsFilingStatusCode: string;
}

/** The answers of a W-4 since 2020, and of the state forms that follow it. */
export interface W4Elections {
  readonly filingStatus?: string | null;
  readonly additionalWithholding?: number | null;
  readonly hasMultipleJobs?: boolean | null;
  readonly hasIncomeUnder?: boolean | null;
  readonly qualifyingChildren?: number | null;
  readonly otherDependents?: number | null;
  readonly otherTaxCredits?: number | null;
  readonly dependentAmount?: number | null;
  readonly otherIncome?: number | null;
  readonly deductionAmount?: number | null;
}
export interface FederalTaxSettings extends W4Elections {
  /** The elections were made on the form of 2020 or a later one. */
  readonly has2020FederalW4: boolean;
  readonly fedTaxExempt: boolean;
  readonly socTaxExempt: boolean;
  readonly medicareTaxExempt: boolean;
  /** Of elections from before 2020. */
  readonly totalAllowancesClaimed?: number | null;
}
export interface StateTaxSettings extends W4Elections {
  readonly useFederalElections: boolean;
  readonly allowances?: number | null;
  readonly exempt: boolean;
  readonly totalAllowancesClaimed?: number | null;
}

export type TaxInputType = 'currency' | 'number' | 'list' | 'boolean';
/** One question of a state's form. Its id is also the name of its control. */
export interface TaxInput {
  readonly id: string;
  readonly type: TaxInputType;
  readonly text: string;
  readonly defaultValue?: string | number | boolean | null;
  readonly values?: readonly { readonly id: string; readonly text: string }[];
}
export interface TaxInputValue {
  readonly id: string;
  readonly value: unknown;
}
/** The form of one state. */
export interface StateTaxInfoSetup {
  /** Another one stands for another edition of the form. */
  readonly formId: string;
  readonly stateAbbreviation: string;
  readonly stateTaxInputs: readonly TaxInput[];
}

export interface LocalTax {
  readonly taxCode: string;
  readonly description: string;
  /** The kind of tax. */
  readonly typeDescription: string;
  readonly isNonResident: boolean;
  readonly isEmployerTax: boolean;
}

export interface RegularPayFields {
  readonly payFrequency: MmpPayFrequency;
  /** For one pay. */
  readonly scheduledHours: number | null;
  readonly annualSalary: number | null;
  /** For an hour. */
  readonly payRate: number | null;
}

export interface PayTotals {
  readonly totalEarningAmount: number;
  readonly totalDeductionAmount: number;
  readonly totalTaxAmount: number;
}

/** What the employee's last regular pay at a company was reckoned from. */
export interface RegularPaySettings extends PayTotals {
  readonly companyId: string;
  readonly regularPay: RegularPayFields;
  readonly earnings: readonly EarningRow[];
  readonly deductions: readonly DeductionRow[];
  readonly federalTaxSettings: FederalTaxSettings;
  readonly stateAbbreviation: string;
  /** Absent where the employee has made no elections. */
  readonly stateTaxSettings?: StateTaxSettings | null;
  /** The edition of the state's form that the elections were made on. */
  readonly stateTaxInfoSetup: StateTaxInfoSetup;
  /** In one line. */
  readonly workAddress?: string | null;
  readonly localTaxes: readonly LocalTax[];
}

/** What the server is to calculate. */
export interface PayStatementToCalculate {
  readonly companyId: string;
  readonly regularPay: RegularPayFields;
  readonly earnings: readonly EarningRow[];
  readonly deductions: readonly DeductionRow[];
  readonly federalTaxSettings: FederalTaxSettings;
  readonly stateAbbreviation: string;
  readonly usesLatestStateTaxForm: boolean;
  readonly stateTaxSettings: StateTaxSettings;
  readonly localTaxes: readonly LocalTax[];
}

export interface CalculatedLine {
  readonly description: string;
  readonly calculatedAmount: number;
}
export interface CalculatedTax extends CalculatedLine {
  readonly taxType: string;
}
export interface CalculatedPayStatement extends PayTotals {
  readonly netPayAmount: number;
  readonly earnings: readonly CalculatedLine[];
  readonly deductions: readonly CalculatedLine[];
  readonly taxes: readonly CalculatedTax[];
}

/** How much more the calculated pay has than the last regular one. */
export interface PaySettingsDiff extends PayTotals {
  readonly netPayAmount: number;
}

export interface CurrentW4Info {
  /** Where the form engine has the template of the federal form. */
  readonly federal: string;
}

export interface AddressSuggestion {
  readonly text: string;
  readonly magicKey: string;
}
export interface AddressDetails {
  readonly stateAbbreviation: string;
  readonly latitude: number;
  readonly longitude: number;
}
/** One local tax of a place, which the employee may choose. */
export type LocalTaxCode = Omit<LocalTax, 'typeDescription'>;
/** By area and, within it, by the kind of tax. */
export type LocalTaxCodes = Readonly<Record<string, Readonly<Record<string, readonly LocalTaxCode[]>>>>;
