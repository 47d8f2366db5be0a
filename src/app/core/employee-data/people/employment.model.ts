export interface Code {
  readonly code: string;
  readonly description?: string;
}

export interface PayPeriod extends Code {
  /** How many of them make a year. */
  readonly payPeriodCount: number;
}

/** People who are paid on the same days. */
export interface PayGroup extends Code {
  readonly payFrequencyCode?: PayPeriod | null;
}

export interface PayStep {
  readonly stepNo: number;
  readonly stepAmount: number;
}

export interface PayRates {
  readonly hourly: number;
  readonly weekly: number;
  readonly period: number;
  readonly annual: number;
}

export interface SalaryInfo {
  readonly currencyCode: string;
  readonly rates: PayRates;
  /** Newest first. */
  readonly historicalSalaryInfo: readonly {
    readonly rates: PayRates;
    readonly currencyCode: string;
    readonly dateChanged: string;
  }[];
  readonly currentValue?: number;
}

export interface JobInfo {
  readonly employeeNumber?: string;
  readonly altJobTitle?: string | null;
  readonly payType?: string;
  readonly payPeriodCode?: Code | null;
  readonly payScaleCode: Code | null;
  readonly payScalesStepDetails?: PayStep | null;
  readonly payGroupCode?: PayGroup | null;
  readonly usePayScales?: boolean;
  readonly scheduledHours?: number;
  readonly employeeTypeCode: Code | null;
  readonly fullOrPartTimeCode: Code | null;
  readonly jobCode?: Code | null;
  readonly jobGroupCode?: Code | null;
  readonly salaryOrHourlyCode?: Code | null;
}

export interface EmploymentInfo {
  readonly salaryInfo: SalaryInfo | null;
  readonly jobInfo: JobInfo | null;
}

type GatewayCode = Code | string | null | undefined;

export interface GatewayEmployment {
  readonly salaryInfo?: Partial<SalaryInfo> | null;
  readonly jobInfo?:
    | (Omit<JobInfo, 'scheduledHours' | 'payScaleCode' | 'employeeTypeCode' | 'fullOrPartTimeCode'> & {
        readonly scheduledWorkHours?: number;
        readonly payScaleCode?: GatewayCode;
        readonly employeeTypeCode?: GatewayCode;
        readonly fullOrPartTimeCode?: GatewayCode;
      })
    | null;
}

const NO_RATES: PayRates = { hourly: 0, weekly: 0, period: 0, annual: 0 };

/** Codes come as records or bare, and padded from old tables. */
function toCode(value: GatewayCode): Code | null {
  const code = typeof value === 'string' ? { code: value } : value;
  const text = code?.code?.trim();
  return code && text ? { ...code, code: text } : null;
}

export function toEmploymentInfo({ salaryInfo, jobInfo }: GatewayEmployment): EmploymentInfo {
  return {
    // absent where the user may not see it
    salaryInfo: salaryInfo
      ? {
          currencyCode: '',
          ...salaryInfo,
          rates: { ...NO_RATES, ...salaryInfo.rates },
          historicalSalaryInfo: salaryInfo.historicalSalaryInfo ?? [],
        }
      : null,
    jobInfo: jobInfo
      ? {
          employeeNumber: jobInfo.employeeNumber,
          altJobTitle: jobInfo.altJobTitle,
          payType: jobInfo.payType,
          payPeriodCode: jobInfo.payPeriodCode,
          payScaleCode: toCode(jobInfo.payScaleCode),
          payScalesStepDetails: jobInfo.payScalesStepDetails,
          payGroupCode: jobInfo.payGroupCode,
          usePayScales: jobInfo.usePayScales,
          scheduledHours: jobInfo.scheduledWorkHours,
          employeeTypeCode: toCode(jobInfo.employeeTypeCode),
          fullOrPartTimeCode: toCode(jobInfo.fullOrPartTimeCode),
          jobCode: jobInfo.jobCode,
          jobGroupCode: jobInfo.jobGroupCode,
          salaryOrHourlyCode: jobInfo.salaryOrHourlyCode,
        }
      : null,
  };
}
