import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { PayStatement, PaySummary, StatementKey } from './pay-statements.model';

export const payActions = createActionGroup({
  source: 'Pay',
  events: {
    'Load Pay Summary': emptyProps(),
    'Load Pay Summary Success': props<{ payload: PaySummary }>(),
    'Load Pay Summary Fail': props<{ payload: { error: unknown } }>(),
    'Refresh Pay Summary': emptyProps(),
    /** The last action of a successful refresh. */
    'Refresh Pay Summary Success': emptyProps(),

    /** Statements that came beside something else; they don't move the list's pages on. */
    'Load Pay Statements Success': props<{ payload: { payStatements: readonly PayStatement[]; pageSize: number } }>(),
    'Load Pay Statements': emptyProps(),
    'Load More Pay Statements': emptyProps(),
    'Refresh Pay Statements': emptyProps(),
    'Load Pay Statements Page Success': props<{
      payload: { payStatements: readonly PayStatement[]; pageSize: number; page: number };
    }>(),
    'Load Pay Statements Fail': props<{ payload: { error: unknown } }>(),

    'Load Pay Statement Details': props<{ payload: StatementKey }>(),
    'Load Pay Statement Details Success': props<{ payload: PayStatement }>(),
    'Load Pay Statement Details Fail': props<{ payload: StatementKey & { error: unknown } }>(),
    'Refresh Pay Statement Details': props<{ payload: StatementKey }>(),
    'Refresh Pay Statement Details Success': props<{ payload: StatementKey }>(),

    'Load Pay Statement Pdf': props<{ payload: StatementKey & { readonly isSecondTry?: boolean } }>(),
    'Load Pay Statement Pdf Success': props<{ payload: StatementKey & { bytes: ArrayBuffer } }>(),
    'Load Pay Statement Pdf Fail': props<{ payload: StatementKey & { error: unknown } }>(),
  },
});
