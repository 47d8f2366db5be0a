import { MemberOf, named } from './named';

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
