import { createActionGroup, emptyProps, props } from '@ngrx/store';
import {
  ChangedDirectDeposit,
  DirectDeposit,
  DirectDepositKey,
  DirectDepositTypeOption,
  DirectDepositsAnswer,
  NewDirectDeposit,
} from './direct-deposit.model';

interface Changed {
  readonly payload: ChangedDirectDeposit;
}

export const directDepositActions = createActionGroup({
  source: 'Direct Deposits',
  events: {
    'Load Direct Deposits': props<{
      payload: {
        readonly employeeId?: string;
        /** The accounts may have other places than those that are kept. */
        readonly isAfterChange?: true;
      };
    }>(),
    'Load Direct Deposits Success': props<{ payload: DirectDepositsAnswer }>(),
    'Load Direct Deposits Fail': props<{ payload: { readonly error: unknown } }>(),
    'Load Direct Deposit': props<{ payload: DirectDepositKey }>(),
    'Load Direct Deposit Success': props<{ payload: DirectDeposit }>(),
    'Load Direct Deposit Fail': props<{ payload: DirectDepositKey & { readonly error: unknown } }>(),
    'Load Account Types': emptyProps(),
    'Load Account Types Success': props<{ payload: readonly DirectDepositTypeOption[] }>(),
    'Load Account Types Fail': props<{ payload: { readonly error: unknown } }>(),
    'Load Deposit Types': emptyProps(),
    'Load Deposit Types Success': props<{ payload: readonly DirectDepositTypeOption[] }>(),

    'Present Add Direct Deposit Form': props<{ payload: { readonly companyId?: string } }>(),
    'Present Edit Amount Form': props<{ payload: DirectDepositKey & { readonly activate?: boolean } }>(),
    'Present Edit Detail Form': props<{ payload: DirectDepositKey }>(),

    'Add Direct Deposit': props<{ payload: { readonly directDeposit: NewDirectDeposit } }>(),
    'Direct Deposit Added': emptyProps(),
    'Direct Deposit Add Pending': emptyProps(),
    'Edit Direct Deposit': props<Changed>(),
    'Direct Deposit Edited': props<Changed>(),
    'Direct Deposit Edit Pending': emptyProps(),
    'Activate Direct Deposit': props<Changed>(),
    'Direct Deposit Activated': props<Changed>(),
    'Direct Deposit Activate Pending': emptyProps(),
    'Inactivate Direct Deposit': props<Changed>(),
    'Direct Deposit Inactivated': props<Changed>(),
    'Direct Deposit Inactivate Pending': emptyProps(),
    'Delete Direct Deposit': props<Changed>(),
    'Direct Deposit Deleted': props<Changed>(),
    'Direct Deposit Delete Pending': emptyProps(),
    'Direct Deposit Operation Failed': props<{
      payload: { readonly error: unknown; readonly companyId: string };
    }>(),
    'Reset Direct Deposits': emptyProps(),
  },
});
