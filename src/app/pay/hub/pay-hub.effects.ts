import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, first, map, mergeMap, of, switchMap } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { PAY_HUB_PAGE } from '../pay.pages';
import { payActions } from '../statements/pay-statements.actions';
import { getPaySummary } from '../statements/pay-statements.selectors';
import { PayStatementsService } from '../statements/pay-statements.service';

/** Brings the summary and the newest statements when the hub opens. */
@Injectable()
export class PayHubEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(PayStatementsService);
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);

  /** A page opened by its address may be there before the user's flags: it waits for them. */
  readonly loadPaySummaryOnPayHub$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAY_HUB_PAGE),
      concatLatestFrom(() => this.store.select(getPaySummary)),
      filter(([, summary]) => !summary),
      switchMap(() => this.flags.isOn(flag.CORE_MYSELF_PAY_DETAILS_VIEW).pipe(first(Boolean))),
      map(() => payActions.loadPaySummary()),
    ),
  );

  /** switchMap, here and below: the newest answer is the one to show. */
  readonly loadPaySummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPaySummary),
      switchMap(() =>
        this.service.getPaySummary().pipe(
          mergeMap(({ summary, statements }) => [
            payActions.loadPayStatementsSuccess({
              payload: { payStatements: statements, pageSize: statements.length },
            }),
            payActions.loadPaySummarySuccess({ payload: summary }),
          ]),
          catchError((error: unknown) => of(payActions.loadPaySummaryFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly refreshPaySummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.refreshPaySummary),
      switchMap(() =>
        this.service.getPaySummary(true).pipe(
          mergeMap(({ summary, statements }) => [
            payActions.loadPayStatementsSuccess({
              payload: { payStatements: statements, pageSize: statements.length },
            }),
            payActions.loadPaySummarySuccess({ payload: summary }),
            payActions.refreshPaySummarySuccess(),
          ]),
          catchError((error: unknown) => of(payActions.loadPaySummaryFail({ payload: { error } }))),
        ),
      ),
    ),
  );
}
