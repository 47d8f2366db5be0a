/*
 * Keeps three things side by side: the pay summary, the list of statements with their details, and
 * the PDF documents by pay id. Loading, success and failure of each are worked out by shared
 * helpers, and the handlers here only choose the helper and hand it the right part of the state.
 * Statements arrive in two ways, with the summary or as numbered pages, and both end in the same
 * collection. Loading or refreshing the details of a statement also drops its PDF.
 */
import { createReducer, on } from '@ngrx/store';
import { RemoteCollection, RemoteCollectionSteps } from '../../core/lists/remote-collection';
import { RemoteDocument, RemoteDocuments, withDocument, withoutDocument } from '../../core/lists/remote-documents';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { payActions } from './pay-statements.actions';
import { PayStatement, PaySummary } from './pay-statements.model';

/**
 * The three parts load and fail independently: an error in one leaves the others as they are.
 */
export interface PayStatementsState {
  readonly paySummary: RemoteValue<PaySummary>;
  /** By pay id. */
  readonly payStatementsPdf: RemoteDocuments;
  readonly payStatements: RemoteCollection<PayStatement>;
}

/**
 * These steps are shared with the selectors, so that reading and writing agree on ids and order.
 */
export const statementSteps = new RemoteCollectionSteps<PayStatement>({
  // The pay id alone is the key, so a statement that comes twice takes one place in the list.
  selectId: ({ payId }) => payId,
  // Newest first: for pays of 15 January and 31 January, the later one gives the larger time and
  // is sorted ahead.
  sortComparer: (a, b) => b.payDate.getTime() - a.payDate.getTime(),
  // a statement that was corrected has other lines, too
  keepsDetails: (known, { netPay, hours, payDate }) =>
    known.netPay === netPay && known.hours === hours && known.payDate.getTime() === payDate.getTime(),
});

// loading until somebody says otherwise: "no pay" must never flash up before the first answer
const initialState: PayStatementsState = {
  paySummary: startValue(notLoaded),
  payStatementsPdf: {},
  payStatements: { ...statementSteps.initial, loading: true, hasMore: true },
};

/**
 * Called without a pdf when a request starts, with bytes when it succeeds and with an error when
 * it fails.
 */
const withPdf = (state: PayStatementsState, payId: string, pdf?: Partial<RemoteDocument>): PayStatementsState => ({
  ...state,
  payStatementsPdf: withDocument(state.payStatementsPdf, payId, pdf),
});

/**
 * Applies one step to the list and copies the rest of the state unchanged.
 */
const withStatements = (
  state: PayStatementsState,
  step: (list: RemoteCollection<PayStatement>) => RemoteCollection<PayStatement>,
): PayStatementsState => ({ ...state, payStatements: step(state.payStatements) });

/**
 * NgRx runs several handlers of one action in their order here, so loadPayStatementDetails first
 * marks the entry as started and then drops the PDF. Statements that come with the summary set
 * hasMore only while no page has been loaded: with a page size of 5, five statements mean there
 * may be more and three mean the end. The PDF failure stores true where no error was given, since
 * an undefined error would look like no failure at all.
 */
export const payStatementsReducer = createReducer(
  initialState,
  on(payActions.loadPaySummary, payActions.refreshPaySummary, (state): PayStatementsState => ({
    ...state,
    paySummary: startValue(state.paySummary),
  })),
  on(payActions.loadPaySummarySuccess, (state, { payload }): PayStatementsState => ({
    ...state,
    paySummary: takeValue(state.paySummary, payload),
  })),
  on(payActions.loadPaySummaryFail, (state, { payload }): PayStatementsState => ({
    ...state,
    paySummary: failValue(state.paySummary, payload.error),
  })),

  on(payActions.loadPayStatementsSuccess, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) =>
      statementSteps.adapter.setMany(statementSteps.withDetails(list, payload.payStatements), {
        ...list,
        loading: false,
        loaded: true,
        // the list's own pages know better whether there is more
        hasMore: list.page > 0 ? list.hasMore : payload.payStatements.length >= payload.pageSize,
      }),
    ),
  ),
  on(
    payActions.loadPayStatements,
    payActions.loadMorePayStatements,
    payActions.refreshPayStatements,
    (state): PayStatementsState => withStatements(state, (list) => statementSteps.start(list)),
  ),
  on(payActions.loadPayStatementsPageSuccess, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) =>
      statementSteps.success(list, {
        items: payload.payStatements,
        page: payload.page,
        hasMore: payload.payStatements.length >= payload.pageSize,
      }),
    ),
  ),
  on(payActions.loadPayStatementsFail, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) => statementSteps.fail(list, payload)),
  ),

  on(payActions.loadPayStatementDetails, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) => statementSteps.startEntry(list, payload.payId)),
  ),
  on(payActions.loadPayStatementDetailsSuccess, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) => statementSteps.entrySuccess(list, payload.payId, payload)),
  ),
  on(payActions.loadPayStatementDetailsFail, (state, { payload }): PayStatementsState =>
    withStatements(state, (list) => statementSteps.entryFail(list, payload.payId, payload.error)),
  ),

  // of a pay that was corrected the document is another one, too
  on(
    payActions.loadPayStatementDetails,
    payActions.refreshPayStatementDetails,
    (state, { payload }): PayStatementsState => ({
      ...state,
      payStatementsPdf: withoutDocument(state.payStatementsPdf, payload.payId),
    }),
  ),
  on(payActions.loadPayStatementPdf, (state, { payload }): PayStatementsState => withPdf(state, payload.payId)),
  on(payActions.loadPayStatementPdfSuccess, (state, { payload }): PayStatementsState =>
    withPdf(state, payload.payId, { bytes: payload.bytes }),
  ),
  on(payActions.loadPayStatementPdfFail, (state, { payload }): PayStatementsState =>
    withPdf(state, payload.payId, { error: payload.error ?? true }),
  ),
);
