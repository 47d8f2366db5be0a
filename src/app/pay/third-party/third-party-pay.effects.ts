import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { Observable, catchError, filter, first, map, mergeMap, of, switchMap } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { newestOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { paramsOf } from '../../core/navigation/params-of';
import { PAY_HUB_PAGE, THIRD_PARTY_PAY_DETAILS_PAGE, THIRD_PARTY_PAY_HUB_PAGE } from '../pay.pages';
import { ThirdPartyPayFeatureFlagsService } from './third-party-pay-feature-flags.service';
import { THIRD_PARTY_PAY_PAGE_SIZE } from './third-party-pay.model';
import { ThirdPartyPayService } from './third-party-pay.service';
import {
  selectIsThirdPartyPayHistoryThere,
  selectThirdPartyPayHistoryYear,
  thirdPartyPayActions as actions,
} from './third-party-pay.state';

/** As many cards as the hub shows of the suite's own pay. */
const ON_HUB = 5;

@Injectable()
export class ThirdPartyPayEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly service = inject(ThirdPartyPayService);
  private readonly flags = inject(ThirdPartyPayFeatureFlagsService);
  private readonly eeid$ = inject(MyselfDataService)
    .getMyEeid()
    .pipe(
      filter((eeid) => eeid !== null),
      first(),
    );

  readonly loadThirdPartyPaySummaryOnPayHub$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAY_HUB_PAGE),
      switchMap(() => this.flags.getCanViewThirdPartyList().pipe(first(Boolean))),
      map(() => actions.loadThirdPartyPaySummary()),
    ),
  );
  readonly loadThirdPartyPaySummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadThirdPartyPaySummary),
      switchMap(() =>
        this.ask(
          (eeid) => this.service.getThirdPartyPayStatements(eeid, '', '', 1, ON_HUB),
          (payload) => actions.loadThirdPartyPaySummarySuccess({ payload }),
          (error) => actions.loadThirdPartyPaySummaryFail({ payload: { error } }),
        ),
      ),
    ),
  );

  readonly navigatedToThirdPartyPayHubPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(THIRD_PARTY_PAY_HUB_PAGE),
      map(({ params, queryParams }) => ({
        coId: String(queryParams['coid'] ?? params['coId']),
        year: String(queryParams['year'] ?? ''),
      })),
      concatLatestFrom((payload) => this.store.select(selectIsThirdPartyPayHistoryThere(payload))),
      mergeMap(([payload, isThere]) => [
        actions.loadThirdPartyPayYears({ payload }),
        // who comes back from a statement finds the list as long as it was
        ...(isThere ? [] : [actions.loadThirdPartyPayHistory({ payload })]),
      ]),
    ),
  );
  /** switchMap, here and below: of what a page shows one at a time only the newest answer counts. */
  readonly loadThirdPartyPayHistory$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadThirdPartyPayHistory, actions.loadMoreThirdPartyPayHistory),
      concatLatestFrom(() => this.store.select(selectThirdPartyPayHistoryYear)),
      switchMap(([{ payload }, year]) => {
        const of = { coId: payload.coId, year: 'year' in payload ? payload.year : year };
        const before = 'limit' in payload ? payload.numberOfHistoryStatements / payload.limit : 0;
        const page = Math.ceil(before) + 1;
        const limit = THIRD_PARTY_PAY_PAGE_SIZE;
        return this.ask(
          (eeid) => this.service.getThirdPartyPayStatements(eeid, of.coId, of.year, page, limit),
          (statements) =>
            actions.loadThirdPartyPayHistorySuccess({
              payload: { ...of, statements, page, hasMore: statements.length === limit },
            }),
          (error) => actions.loadThirdPartyPayHistoryFail({ payload: { ...of, error } }),
        );
      }),
    ),
  );
  readonly loadThirdPartyStatementYears$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadThirdPartyPayYears),
      switchMap(({ payload: { coId } }) =>
        this.eeid$.pipe(
          switchMap((eeid) => this.service.getThirdPartyPayStatementYears(eeid, coId)),
          map((years) => actions.loadThirdPartyPayYearsSuccess({ payload: { coId, years: years.map(Number) } })),
          catchError(() => of(actions.loadThirdPartyPayYearsFail({ payload: { coId } }))),
        ),
      ),
    ),
  );

  readonly navigateToThirdPartyStatementDetailPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(THIRD_PARTY_PAY_DETAILS_PAGE),
      map(paramsOf({ coId: String, payId: String })),
      map((payload) => actions.loadThirdPartyStatementDetail({ payload })),
    ),
  );
  readonly loadThirdPartyStatementDetail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadThirdPartyStatementDetail),
      switchMap(({ payload }) =>
        this.ask(
          (eeid) => this.service.getThirdPartyStatementDetail(eeid, payload.payId),
          (detail) => actions.loadThirdPartyStatementDetailSuccess({ payload: { ...payload, detail } }),
          (error) => actions.loadThirdPartyStatementDetailFail({ payload: { ...payload, error } }),
        ),
      ),
    ),
  );

  readonly loadThirdPartyPayStatementYtdSummaryByYear$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadYtdSummaryByYear),
      mergeMap(({ payload }) =>
        this.ask(
          (eeid) => this.service.getThirdPartyPayStatementYtdSummaryByYear(eeid, payload.coId, payload.year),
          (summary) => actions.loadYtdSummaryByYearSuccess({ payload: { ...payload, summary } }),
          (error) => actions.loadYtdSummaryByYearFail({ payload: { ...payload, error } }),
        ),
      ),
    ),
  );
  readonly loadThirdPartyPayStatementYtdSummaryByGenNumber$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadYtdSummaryByGenNumber),
      mergeMap(({ payload }) =>
        this.ask(
          (eeid) => this.service.getThirdPartyPayYtdSummaryByGenNumber(eeid, payload.coId, payload.payId),
          (summary) => actions.loadYtdSummaryByGenNumberSuccess({ payload: { ...payload, summary } }),
          (error) => actions.loadYtdSummaryByGenNumberFail({ payload: { ...payload, error } }),
        ),
      ),
    ),
  );
  readonly loadThirdPartyPayPdf$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadThirdPartyPayPdf),
      newestOfEach(
        ({ payload }) => payload.payId,
        ({ payload: { payId } }) =>
          this.ask(
            (eeid) => this.service.getThirdPartyPayPdf(eeid, payId),
            (bytes) => actions.loadThirdPartyPayPdfSuccess({ payload: { payId, bytes } }),
            (error) => actions.loadThirdPartyPayPdfFail({ payload: { payId, error } }),
          ),
      ),
    ),
  );

  private ask<T>(
    request: (eeid: string) => Observable<T>,
    success: (answer: T) => Action,
    failure: (error: unknown) => Action,
  ): Observable<Action> {
    return this.eeid$.pipe(
      switchMap(request),
      map(success),
      catchError((error: unknown) => of(failure(error))),
    );
  }
}
