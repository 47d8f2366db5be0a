import { createFeatureSelector, createSelector } from '@ngrx/store';
import { PayStatementsState } from './statements/pay-statements.reducer';

export const PAY_FEATURE = 'pay';

/** One slice for each topic of pay, which comes with its routes. */
export interface PayState {
  readonly payStatements: PayStatementsState;
}

export const getPayState = createFeatureSelector<PayState>(PAY_FEATURE);

/** The slice of one further topic. */
export const selectPaySlice = <S>(topic: string, initial: S) =>
  createSelector(
    createFeatureSelector<Readonly<Record<string, S | undefined>>>(PAY_FEATURE),
    (pay) => pay[topic] ?? initial,
  );
