import { MemberOf, named } from '../shared/domain/named';

export const WfmTimeOffUnit = named('HOURS', 'DAYS', 'DOLLARS');
export type WfmTimeOffUnit = MemberOf<typeof WfmTimeOffUnit>;
/** Only in the form: the server gets a signed value. */
export const WfmBalanceAdjustmentType = named('ADDITION', 'SUBTRACTION');
export type WfmBalanceAdjustmentType = MemberOf<typeof WfmBalanceAdjustmentType>;
export const WfmTimeOffPolicyError = named('NO_POLICIES_ASSIGNED');

const transactionTypes = named(
  'ACCRUAL',
  'BANKING_ACCRUAL',
  'CARRY_OVER',
  'CARRY_OVER_EXPIRY',
  'IMPORT',
  'IMPORT_CARRY_OVER',
  'MANUAL',
  'PENDING',
  'PENDING_CARRY_OVER',
  'PENDING_RELEASE',
  'TERMINATION_PAYOUT',
  'TERMINATION_UNPAID',
  'ROLL_OVER',
  'USAGE',
);
export type WfmBalanceTransactionCode = MemberOf<typeof transactionTypes>;

const TRANSACTION_TEXTS: Readonly<Record<WfmBalanceTransactionCode, string>> = {
  ACCRUAL: 'wfm.toa.page.timeOff.history.balance.transactionType.accrual',
  BANKING_ACCRUAL: 'wfm.toa.page.timeOff.history.balance.transactionType.bankingAccrual',
  CARRY_OVER: 'wfm.toa.page.timeOff.history.balance.transactionType.carryOver',
  CARRY_OVER_EXPIRY: 'wfm.toa.page.timeOff.history.balance.transactionType.carryOverAdjustment',
  IMPORT: 'wfm.toa.page.timeOff.history.balance.transactionType.import',
  IMPORT_CARRY_OVER: 'wfm.toa.page.timeOff.history.balance.transactionType.importCarryOver',
  MANUAL: 'wfm.toa.page.timeOff.history.balance.transactionType.manual',
  PENDING: 'wfm.toa.page.timeOff.history.balance.transactionType.pending',
  PENDING_CARRY_OVER: 'wfm.toa.page.timeOff.history.balance.transactionType.pendingCarryOver',
  PENDING_RELEASE: 'wfm.toa.page.timeOff.history.balance.transactionType.pendingRelease',
  TERMINATION_PAYOUT: 'wfm.toa.page.timeOff.history.balance.transactionType.payout',
  TERMINATION_UNPAID: 'wfm.toa.page.timeOff.history.balance.transactionType.unpaid',
  ROLL_OVER: 'wfm.toa.page.timeOff.history.balance.transactionType.payout',
  USAGE: 'wfm.toa.page.timeOff.history.balance.transactionType.use',
};

/** Why a balance changed. Its function gives the key of the type's name, or nothing for a type of another server. */
export const WfmBalanceTransactionType = {
  ...transactionTypes,
  translationKey: (code: string): string | undefined =>
    Object.hasOwn(TRANSACTION_TEXTS, code) ? TRANSACTION_TEXTS[code as WfmBalanceTransactionCode] : undefined,
};

/** How a request for time off stands. */
export const WfmTimeOffRequestStatus = {
  PENDINGAPPROVAL: 'PENDING_APPROVAL',
  APPROVED: 'APPROVED',
  DECLINED: 'DECLINED',
  CANCELLED: 'CANCELLED',
} as const;
const STATUS_TEXTS: Readonly<Record<string, string>> = {
  PENDING_APPROVAL: 'wfm.toa.page.teamTimeOff.teamRequests.status.pending',
  APPROVED: 'wfm.toa.page.teamTimeOff.teamRequests.status.approved',
  DECLINED: 'wfm.toa.page.teamTimeOff.teamRequests.status.declined',
  CANCELLED: 'wfm.toa.page.teamTimeOff.teamRequests.status.cancelled',
  ALL: 'wfm.toa.page.teamTimeOff.teamRequests.status.all',
};
export const requestStatusKey = (code: string): string | undefined =>
  Object.hasOwn(STATUS_TEXTS, code) ? STATUS_TEXTS[code] : undefined;

/** What an approver can list by itself; "ALL" stands for both. */
export const WFM_TEAM_REQUEST_STATUSES = ['PENDING_APPROVAL', 'APPROVED'] as const;
/** In which order: the field of a request, and what it is called. */
export const WFM_TEAM_REQUEST_SORTS = {
  START_DATE: { field: 'startDate', label: 'wfm.toa.page.teamTimeOff.teamRequests.sort.startDate' },
  REQUEST_DATE: { field: 'requestDate', label: 'wfm.toa.page.teamTimeOff.teamRequests.sort.requestDate' },
  EMPLOYEE: { field: 'employee', label: 'wfm.toa.page.teamTimeOff.teamRequests.sort.employee' },
} as const;

/** Where a balance holds the amount of each of its types. */
export const WFM_BALANCE_FIELDS: Readonly<Record<string, string>> = {
  CURRENT_BALANCE: 'currentBalance',
  END_OF_YEAR: 'endOfYear',
  PENDING: 'pending',
  ACCRUED: 'accrued',
  USED: 'used',
};
