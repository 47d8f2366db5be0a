/*
 * Checks the reducer and the selectors together, without a store or a server: a list of actions is
 * folded into a state, and the selectors are asked what a page would see. The helpers at the top
 * stand for the two ways in which statements arrive, with the summary or as a numbered page. Most
 * of the cases depend on the order of the actions, since they are about what a later answer may
 * overwrite.
 */
import { Action } from '@ngrx/store';
import { describe, expect, it } from 'vitest';
import { parseDay } from '../../core/dates/calendar-day';
import { PAY_FEATURE } from '../pay.state';
import { payActions } from './pay-statements.actions';
import { payDetails, payStatement } from './pay-statements.fixtures';
import { PayStatement, PaySummary } from './pay-statements.model';
import { payStatementsReducer } from './pay-statements.reducer';
import * as select from './pay-statements.selectors';

/**
 * The reducer gets undefined first, and the "start" action, which no handler knows, makes it
 * return its initial state. Without that action, after() would give undefined instead of a state.
 */
const after = (...actions: readonly Action[]) => ({
  [PAY_FEATURE]: { payStatements: [{ type: 'start' }, ...actions].reduce(payStatementsReducer, undefined)! },
});
const ids = (statements: readonly PayStatement[]) => statements.map(({ payId }) => payId);

/**
 * Takes the month as people count it, and builds the id from the same numbers: paidOn(2024, 1, 15)
 * has the id "2024-1-15".
 */
const paidOn = (year: number, month: number, day: number): PayStatement =>
  payStatement({ payId: `${year}-${month}-${day}`, payDate: new Date(year, month - 1, day) });
/**
 * The page size equals the number of statements, so the answer counts as full and leaves hasMore
 * true.
 */
const hubBrings = (...payStatements: readonly PayStatement[]) =>
  payActions.loadPayStatementsSuccess({ payload: { payStatements, pageSize: payStatements.length } });
/**
 * With a fixed page size of 2, two statements make a full page, and fewer mean that the list has
 * ended.
 */
const pageBrings = (page: number, ...payStatements: readonly PayStatement[]) =>
  payActions.loadPayStatementsPageSuccess({ payload: { payStatements, pageSize: 2, page } });
const summary: PaySummary = { nextPayDate: parseDay('2024-01-31')!, companies: [] };

describe('pay statements', () => {
  it('stand newest first under their years', () => {
    // Given out of order on purpose, so that the result shows the sorting and not the order of
    // arrival.
    const state = after(hubBrings(paidOn(2023, 12, 15), paidOn(2024, 1, 15), paidOn(2023, 12, 31)));
    const years = select.getPayStatementsGroupedByYear(state);
    expect(years.map(({ year, statements }) => [year, ids(statements)])).toEqual([
      [2024, ['2024-1-15']],
      [2023, ['2023-12-31', '2023-12-15']],
    ]);
  });

  it('are none twice and none missing when an old one was opened by a link first', () => {
    // The months run from 4 down to 1, so the linked statement is the oldest and belongs at the
    // very end.
    const [first, second, third, linked] = [4, 3, 2, 1].map((month) => paidOn(2024, month, 1)) as [
      PayStatement,
      PayStatement,
      PayStatement,
      PayStatement,
    ];
    const opened = payActions.loadPayStatementDetailsSuccess({ payload: { ...linked, details: payDetails() } });
    // Page 1 is full with two of two statements, so page 2 is next and there is more, even though
    // the list already held the linked statement.
    const firstPage = after(opened, hubBrings(first), pageBrings(1, first, second));
    expect([select.getNextStatementsPage(firstPage), select.getPayStatementsHasMore(firstPage)]).toEqual([2, true]);
    // Page 2 brings the linked statement a second time, and it must still stand in the list once.
    const all = after(opened, hubBrings(first), pageBrings(1, first, second), pageBrings(2, third, linked));
    expect(select.getPayStatementsGroupedByYear(all).map(({ statements }) => statements)).toEqual([
      [first, second, third, linked],
    ]);
  });

  it('tell a failed list from an empty one, and keep what is there', () => {
    // The error is undefined on purpose: a failure has to show even when nobody says what went
    // wrong.
    const failed = payActions.loadPayStatementsFail({ payload: { error: undefined } });
    const shown = (...actions: readonly Action[]) => {
      const state = after(...actions);
      return [select.getPayStatementsLoading(state), !!select.getPayStatementsError(state)];
    };
    // Before the first action the list is already loading, so that nobody sees an empty list too
    // early.
    expect(shown()).toEqual([true, false]);
    expect(shown(payActions.loadPayStatements(), failed)).toEqual([false, true]);
    // A first page without statements is a success: loading ends and there is no error.
    expect(shown(payActions.loadPayStatements(), pageBrings(1))).toEqual([false, false]);
    expect(select.getPayStatementsTotal(after(hubBrings(payStatement()), failed))).toBe(1);
  });
});

describe('the newest statements', () => {
  // Already newest first, so slices of it can be compared directly with what the selectors give.
  const seven = [7, 6, 5, 4, 3, 2, 1].map((month) => paidOn(2024, month, 1));

  it('are five, and wait for details until these have come or failed', () => {
    const [first, second] = seven as [PayStatement, PayStatement];
    const detailed = payActions.loadPayStatementDetailsSuccess({ payload: { ...first, details: payDetails() } });
    const failed = payActions.loadPayStatementDetailsFail({ payload: { ...second, error: undefined } });
    expect(ids(select.getSummaryStatements(after(hubBrings(...seven))))).toEqual(ids(seven.slice(0, 5)));
    // The newest has its details, the second has failed, and the other three have not been asked
    // for.
    const state = after(hubBrings(...seven), detailed, failed);
    // Four of the five remain, because a failed statement still has no details.
    expect(ids(select.getSummaryStatementsWithoutDetails(state))).toEqual(ids(seven.slice(1, 5)));
    // Still waiting for the third to fifth; the failed second alone would not be waited for, as
    // the next check shows.
    expect(select.getSummaryDetailsAwaited(state)).toBe(true);
    expect(select.getSummaryDetailsAwaited(after(hubBrings(first, second), detailed, failed))).toBe(false);
  });

  it('keep their details when they come again, unless they were corrected', () => {
    const detailed = payActions.loadPayStatementDetailsSuccess({ payload: payStatement({ details: payDetails() }) });
    // Both ways of arrival must treat known details alike.
    for (const brings of [hubBrings, (statement: PayStatement) => pageBrings(1, statement)]) {
      const again = (statement: PayStatement) =>
        select.getPayStatementById(statement)(after(detailed, brings(statement)));
      // The company name isn't among the compared fields, so a change there keeps the details.
      expect(again(payStatement({ companyName: 'Acme' }))?.details).toEqual(payDetails());
      // Each entry changes one of the three compared fields, and any one of them is enough to drop
      // the details.
      for (const corrected of [{ netPay: 1 }, { hours: 1 }, { payDate: new Date(2024, 0, 16) }])
        expect(again(payStatement(corrected))).toEqual(payStatement(corrected));
    }
  });

  it('lose the document of what is loaded anew', () => {
    const key = { coid: 'C1', payId: 'P1' };
    const opened = [
      payActions.loadPayStatementPdf({ payload: key }),
      payActions.loadPayStatementPdfSuccess({ payload: { ...key, bytes: new ArrayBuffer(1) } }),
    ];
    const pdf = select.getPayStatementPdf({ statementId: 'P1' });
    expect(pdf(after(...opened))?.bytes).toHaveProperty('byteLength', 1);
    // A load and a refresh both drop the document as soon as they start, before any answer has
    // come.
    for (const anew of [payActions.loadPayStatementDetails, payActions.refreshPayStatementDetails])
      expect(pdf(after(...opened, anew({ payload: key })))).toBeUndefined();
  });

  it('are unknown while only one that was opened by a link is there', () => {
    const opened = payActions.loadPayStatementDetailsSuccess({ payload: payStatement({ details: payDetails() }) });
    // Details alone don't mark the list as loaded, so this one statement isn't taken for the
    // newest.
    expect(select.getSummaryStatements(after(opened))).toEqual([]);
    // The stored statement is of company C1, so the same pay id under C2 finds nothing.
    expect(select.getPayStatementById({ coid: 'C2', payId: 'P1' })(after(opened))).toBeUndefined();
  });
});

describe('the pay summary', () => {
  it('outlives a failed refresh, whose error goes with the next success', () => {
    const loaded = payActions.loadPaySummarySuccess({ payload: summary });
    const failed = payActions.loadPaySummaryFail({ payload: { error: 'down' } });
    // The refresh fails after a success: the old date stays readable beside the new error.
    const state = after(loaded, payActions.refreshPaySummary(), failed);
    expect([select.getNextPayDate(state), select.getPaySummaryError(state)]).toEqual(['2024-01-31', 'down']);
    expect(select.getPaySummaryLoading(state)).toBe(false);
    // Here the order is reversed, and the success clears the earlier error to null.
    expect(select.getPaySummaryError(after(failed, loaded))).toBeNull();
    expect(select.getNextPayDate(after())).toBeNull();
  });
});
