import { InjectionToken, Provider } from '@angular/core';
import { ActionReducerMap, createFeatureSelector } from '@ngrx/store';
import { PayStatementsState, payStatementsReducer } from './statements/pay-statements.reducer';

export const PAY_FEATURE = 'pay';

/** One slice for each part of pay. */
export interface PayState {
  readonly payStatements: PayStatementsState;
}

export const PAY_REDUCERS = new InjectionToken<ActionReducerMap<PayState>>('Reducers');
export const payReducersProvider: Provider = {
  provide: PAY_REDUCERS,
  useFactory: (): ActionReducerMap<PayState> => ({ payStatements: payStatementsReducer }),
};

export const getPayState = createFeatureSelector<PayState>(PAY_FEATURE);
