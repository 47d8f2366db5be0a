/*
 * Reads the pay statements out of the store for pages, cards and effects. Everything starts from
 * the pay feature's state and narrows down to the summary, the list or the documents, and the list
 * selectors come from the same steps that the reducer writes with. Selectors that need an id are
 * factories and return a new selector for each call.
 */
import { MemoizedSelector, createSelector } from '@ngrx/store';
import { groupBy } from '../../core/lists/group-by';
import { RemoteDocument } from '../../core/lists/remote-documents';
import { getPayState } from '../pay.state';
import { PayStatement, StatementKey } from './pay-statements.model';
import { statementSteps } from './pay-statements.reducer';

/**
 * How many statements count as the newest; it also limits how many details are loaded unasked.
 */
const SUMMARY_STATEMENTS = 5;

export const getPayStatementsState = createSelector(getPayState, ({ payStatements }) => payStatements);
export const getSummaryState = createSelector(getPayStatementsState, ({ paySummary }) => paySummary);
export const getStatementsList = createSelector(getPayStatementsState, ({ payStatements }) => payStatements);
const list = statementSteps.selectors(getStatementsList);

export const getPaySummary = createSelector(getSummaryState, ({ value }) => value);
export const getPaySummaryLoading = createSelector(getSummaryState, ({ loading }) => loading);
export const getPaySummaryError = createSelector(getSummaryState, ({ error }) => error);
/**
 * Null means there is no summary yet, while undefined means the summary names no next pay date.
 */
export const getNextPayDate = createSelector(getPaySummary, (summary) => (summary ? summary.nextPayDate : null));

export const getPayStatementsLoading = list.loading;
export const getPayStatementsHasMore = list.hasMore;
export const getPayStatementsTotal = list.total;
export const getPayStatementsError = list.error;
/** The page that the user sees next when scrolling on. */
export const getNextStatementsPage = list.nextPage;

/** A statement that was opened by a link isn't the newest only because no other is known yet. */
export const getSummaryStatements = createSelector(list.items, list.loaded, (statements, isLoaded) =>
  isLoaded ? statements.slice(0, SUMMARY_STATEMENTS) : [],
);
/**
 * Includes statements whose details failed, which is why the next list answer asks for them again.
 */
export const getSummaryStatementsWithoutDetails = createSelector(getSummaryStatements, (statements) =>
  statements.filter(({ details }) => !details),
);
/** Whether details of the newest statements are still to come. One that failed isn't waited for. */
export const getSummaryDetailsAwaited = createSelector(
  getSummaryStatementsWithoutDetails,
  getStatementsList,
  (statements, { settled }) => statements.some(({ payId }) => !(payId in settled)),
);

export interface StatementsOfYear {
  readonly year: number;
  readonly statements: readonly PayStatement[];
}
/**
 * The year is taken in local time. The statements come in newest first, which gives the years and
 * the pays within them their order.
 */
export const getPayStatementsGroupedByYear = createSelector(list.items, (statements): readonly StatementsOfYear[] =>
  groupBy(statements, ({ payDate }) => payDate.getFullYear()).map(([year, statements]) => ({ year, statements })),
);

/**
 * Each call makes a selector with its own memory, so one that is used repeatedly should be kept
 * and not created again for every read.
 */
export const getPayStatementById = ({
  coid,
  payId,
}: Partial<StatementKey> & { payId: string }): MemoizedSelector<object, PayStatement | undefined> =>
  createSelector(list.byId, ({ [payId]: statement }) => {
    // A company is compared only when both sides name one. With C1 in the store, asking for C2
    // gives undefined, while asking without a company gives the statement.
    const isOfCompany = !coid || !statement?.coid || statement.coid === coid;
    return isOfCompany ? statement : undefined;
  });

/** The failure of the last load of a statement's details, or null. */
export const getPayStatementDetailsError = ({ payId }: { payId: string }) =>
  createSelector(getStatementsList, ({ settled }): unknown => settled[payId] ?? null);

/**
 * Undefined as long as no document was asked for, and again once the details are loaded anew.
 */
export const getPayStatementPdf = ({ statementId }: { statementId: string }) =>
  createSelector(
    getPayStatementsState,
    ({ payStatementsPdf }): RemoteDocument | undefined => payStatementsPdf[statementId],
  );
