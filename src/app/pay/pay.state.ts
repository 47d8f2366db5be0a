import { createFeatureSelector } from '@ngrx/store';
import { PayStatementsState } from './statements/pay-statements.reducer';

export const PAY_FEATURE = 'pay';

/** One slice for each topic of pay, which comes with its routes. */
export interface PayState {
  readonly payStatements: PayStatementsState;
}

export const getPayState = createFeatureSelector<PayState>(PAY_FEATURE);
