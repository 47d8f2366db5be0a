import { WfmPersona } from '../shared/wfm-company.actions';
import { WFM_BALANCE_FIELDS } from './time-off';

/** A kind of time off, as a company has set it up. */
export interface WfmPolicy {
  readonly id: string;
  readonly name: string;
  /** In which the server counts; amounts are sent in it. */
  readonly accrualUnit: string;
  /** In which people read amounts. */
  readonly displayUnit: string;
  readonly visibilityType?: string;
  readonly decimalPrecision?: number | null;
}
export interface WfmBalanceType {
  readonly code: string;
  /** The last part of the key of its name. */
  readonly description: string;
  readonly displayed: boolean;
  readonly ordinal: number;
}
export interface WfmBalance {
  readonly policy: WfmPolicy;
  readonly balanceTypes: readonly WfmBalanceType[];
  /** One amount for each type: see `amountOf`. */
  readonly [field: string]: unknown;
}
export function amountOf(balance: WfmBalance, { code }: Pick<WfmBalanceType, 'code'>): number {
  const amount = balance[WFM_BALANCE_FIELDS[code] ?? ''];
  return typeof amount === 'number' ? amount : 0;
}
/** What people read of a balance, in its order; the first is what they ask for most. */
export const shownTypes = ({ balanceTypes }: WfmBalance): readonly WfmBalanceType[] =>
  balanceTypes.filter(({ displayed }) => displayed).sort((one, other) => one.ordinal - other.ordinal);

export interface WfmBalanceTransaction {
  readonly id: string;
  readonly persona: WfmPersona;
  readonly policy: WfmPolicy;
  readonly transactionType: string;
  readonly effectiveDate: string;
  /** In the policy's accrual unit; negative: taken. */
  readonly value: number;
  readonly notes?: string | null;
}
export interface ManualTransactionChange {
  readonly transactionType: 'MANUAL';
  readonly effectiveDate: string;
  readonly value: number;
  readonly notes: string;
}
export interface NewManualTransaction extends ManualTransactionChange {
  readonly personaId: string;
  readonly policyId: string;
}

export interface PartialDay {
  /** Hours. */
  readonly value: number;
  readonly startDateTime?: string;
  readonly endDateTime?: string;
}
export interface WfmTimeOffRequest {
  readonly id: string;
  readonly persona?: WfmPersona;
  readonly policy: WfmPolicy;
  readonly startDate: string;
  readonly endDate: string;
  readonly requestDate?: string | null;
  readonly status: string;
  readonly comment?: string | null;
  /** In the policy's accrual unit. */
  readonly duration?: number | null;
  readonly partialDay?: PartialDay | null;
}
/** Somebody of the team is off. */
export interface WfmCoworkerTimeOff {
  readonly id?: string;
  readonly persona: WfmPersona;
  readonly startDate: string;
  readonly endDate: string;
}

export interface WfmTransactionsFilter {
  readonly year: number | null;
  readonly transactionTypes: readonly string[];
  readonly policyIds: readonly string[];
}
export interface WfmPlannedFilter {
  readonly year: number | null;
  readonly status: readonly string[];
  readonly policyIds: readonly string[];
}
export interface WfmBalancesFilter {
  readonly policyIds?: readonly string[];
}
export interface WfmTeamRequestsFilter {
  readonly sortBy?: string | null;
  readonly status?: string | null;
  readonly teams?: readonly string[] | null;
  readonly query?: string | null;
}

export interface WfmPolicyConfiguration {
  readonly allowPartialDay: boolean;
  /** A partial day is told by its start and its end, else by one of the increments. */
  readonly allowTimeBasedPartialDay?: boolean;
  readonly partialDayIncrements?: readonly { readonly name: string; readonly value: number }[];
}
export interface WfmTimeCode {
  readonly timeCode: { readonly id: string; readonly code: string; readonly description: string };
  readonly usedForRequest: boolean;
}
export interface PolicyTimeCodes {
  readonly policyId: string;
  readonly timeCodes: readonly WfmTimeCode[];
}
export interface PolicyWithRevisions {
  readonly id: string;
  readonly policyRevisionInfoDtos: readonly {
    readonly startDate?: string | null;
    readonly endDate?: string | null;
    readonly policyRevisionTimeCodes: readonly WfmTimeCode[];
  }[];
}

/** What the server checks before a request is made. */
export interface WfmValidateRequest {
  readonly persona: { readonly id: string; readonly employee: null; readonly componentCompany: null };
  readonly policy: {
    readonly id: string;
    readonly name: string;
    readonly accrualUnit: string;
    readonly decimalPrecision: number;
  };
  readonly startDate: string;
  readonly endDate: string;
  readonly type: string;
  readonly status: string;
  readonly partial?: PartialDay;
}
export interface WfmRequestUpdate {
  readonly comment: string;
  readonly startDate: string;
  readonly endDate: string;
  readonly partialDay?: PartialDay;
}
export interface WfmRequestCreate extends WfmRequestUpdate {
  readonly personaId: string;
  readonly policyId: string;
  readonly timeCode: { readonly id: string };
}

/** The preferred name counts. */
export function wfmFullName(employee: WfmPersona['employee']): string {
  const first = employee?.preferredFirstName || employee?.firstName;
  return [first, employee?.lastName].filter(Boolean).join(' ');
}
