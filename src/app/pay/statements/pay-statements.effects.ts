/*
 * Turns pay actions and page visits into gateway requests and their answers back into actions;
 * apart from that it changes no state itself. Visiting the list or details page only dispatches a
 * load action, and separate effects listen for that action and call the service, so loads asked
 * for elsewhere take the same path. Each request catches its own error and turns it into a fail
 * action, which ends that request alone while the effect goes on listening. Store values are read
 * with concatLatestFrom when an action passes, so the checks see the current state.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, delayWhen, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { whenIdle } from '../../core/browser/when-idle';
import { isOfToday } from '../../core/lists/kept-day';
import { newestOfEach, onceOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { paramsOf } from '../../core/navigation/params-of';
import { PAY_STATEMENTS_PAGE, PAY_STATEMENT_DETAILS_PAGE } from '../pay.pages';
import { payActions } from './pay-statements.actions';
import { PayStatement, StatementKey } from './pay-statements.model';
import {
  getNextStatementsPage,
  getPayStatementById,
  getStatementsList,
  getSummaryStatementsWithoutDetails,
} from './pay-statements.selectors';
import { PayStatementsService } from './pay-statements.service';

@Injectable()
export class PayStatementsEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(PayStatementsService);
  private readonly store = inject(Store);

  /** What the hub has brought is only the beginning of the list; a list whose first page is of today is left alone. */
  readonly loadPayStatementsOnPayStatementsPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAY_STATEMENTS_PAGE),
      concatLatestFrom(() => this.store.select(getStatementsList)),
      filter(([, list]) => !isOfToday(list)),
      map(() => payActions.loadPayStatements()),
    ),
  );

  /** switchMap: a refresh makes the page that is on its way worthless. */
  readonly loadPayStatements$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPayStatements, payActions.loadMorePayStatements, payActions.refreshPayStatements),
      concatLatestFrom(() => this.store.select(getNextStatementsPage)),
      switchMap(([{ type }, nextPage]) => {
        // Only loading more moves on through the list. With page 3 next, loadMorePayStatements
        // asks for page 3, while a plain load and a refresh both ask for page 1. The page travels
        // on in the success action, because the reducer needs to know which page the statements
        // belong to.
        const page = type === payActions.loadMorePayStatements.type ? nextPage : 1;
        // The second argument is true for a refresh alone and reaches the gateway as noCache.
        return this.service.getPayStatements(page, type === payActions.refreshPayStatements.type).pipe(
          map(({ statements, pageSize }) =>
            payActions.loadPayStatementsPageSuccess({ payload: { payStatements: statements, pageSize, page } }),
          ),
          catchError((error: unknown) => of(payActions.loadPayStatementsFail({ payload: { error } }))),
        );
      }),
    ),
  );

  /**
   * The route calls the pay id "id", so it is renamed to fit StatementKey. A load follows when the
   * statement is unknown, is known under another company, or came from a list without details; one
   * that already has details causes no request.
   */
  readonly loadPayStatementDetailsOnPayDetailsPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAY_STATEMENT_DETAILS_PAGE),
      map(paramsOf({ coid: String, id: String })),
      map(({ coid, id: payId }): StatementKey => ({ coid, payId })),
      concatLatestFrom((key) => this.store.select(getPayStatementById(key))),
      filter(([, statement]) => !statement?.details),
      map(([payload]) => payActions.loadPayStatementDetails({ payload })),
    ),
  );

  /**
   * Requests are told apart by pay id alone, without the company. The fail action repeats the
   * whole key beside the error, since the reducer files the failure under that pay id.
   */
  readonly loadPayStatementDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPayStatementDetails),
      onceOfEach(
        ({ payload }) => payload.payId,
        ({ payload }) =>
          this.service.getPayStatementDetails(payload).pipe(
            map((statement) => payActions.loadPayStatementDetailsSuccess({ payload: statement })),
            catchError((error: unknown) =>
              of(payActions.loadPayStatementDetailsFail({ payload: { ...payload, error } })),
            ),
          ),
      ),
    ),
  );

  /**
   * A refresh answers with two actions, and their order matters: the first puts the new statement
   * into the store, so whoever waits for refreshPayStatementDetailsSuccess finds it there. A
   * failure ends in the same action as an ordinary load.
   */
  readonly refreshPayStatementDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.refreshPayStatementDetails),
      onceOfEach(
        ({ payload }) => payload.payId,
        ({ payload }) =>
          this.service.getPayStatementDetails(payload, true).pipe(
            mergeMap((statement: PayStatement) => [
              payActions.loadPayStatementDetailsSuccess({ payload: statement }),
              payActions.refreshPayStatementDetailsSuccess({ payload }),
            ]),
            catchError((error: unknown) =>
              of(payActions.loadPayStatementDetailsFail({ payload: { ...payload, error } })),
            ),
          ),
      ),
    ),
  );

  /**
   * isSecondTry comes from whoever dispatched the action and gives the request a longer time limit
   * in the service. Coid and payId are picked out one by one, so the flag doesn't travel into the
   * success or fail action.
   */
  readonly loadPayStatementPdf$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPayStatementPdf),
      // who opens the document again doesn't wait for a request that may be dead
      newestOfEach(
        ({ payload }) => payload.payId,
        ({ payload: { coid, payId, isSecondTry } }) =>
          this.service.getPayStatementPdf({ coid, payId }, isSecondTry).pipe(
            map((bytes) => payActions.loadPayStatementPdfSuccess({ payload: { coid, payId, bytes } })),
            catchError((error: unknown) => of(payActions.loadPayStatementPdfFail({ payload: { coid, payId, error } }))),
          ),
      ),
    ),
  );

  /**
   * The cards of the newest statements show how many notes there are: their details come without being asked for. Those
   * that failed get another try with the next refresh.
   */
  readonly eagerLoadingStatementDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPayStatementsSuccess, payActions.loadPayStatementsPageSuccess),
      // on a slow phone five requests hold up the summary that came with the statements
      delayWhen(() => whenIdle()),
      concatLatestFrom(() => this.store.select(getSummaryStatementsWithoutDetails)),
      mergeMap(([, statements]) =>
        statements.map(({ coid, payId }) => payActions.loadPayStatementDetails({ payload: { coid, payId } })),
      ),
    ),
  );
}
