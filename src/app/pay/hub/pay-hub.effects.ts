import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { catchError, exhaustMap, filter, first, map, mergeMap, of, switchMap } from 'rxjs';
import { today } from '../../core/dates/instant';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { isOfToday } from '../../core/lists/kept-day';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { PAY_HUB_PAGE } from '../pay.pages';
import { payActions } from '../statements/pay-statements.actions';
import { PaySummary } from '../statements/pay-statements.model';
import { getSummaryState } from '../statements/pay-statements.selectors';
import { PaySummaryAnswer, PayStatementsService } from '../statements/pay-statements.service';

/** The statements first: once the summary is there, an empty list means that there is no pay. */
const summaryHasCome = ({ summary, statements }: PaySummaryAnswer): readonly Action[] => [
  payActions.loadPayStatementsSuccess({ payload: { payStatements: statements, pageSize: statements.length } }),
  payActions.loadPaySummarySuccess({ payload: summary }),
];

/** The next pay has come since, and the summary doesn't know it. */
const isOutdated = (summary: PaySummary | null): boolean => !!summary?.nextPayDate && summary.nextPayDate < today();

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
      concatLatestFrom(() => this.store.select(getSummaryState)),
      filter(([, summary]) => !isOfToday(summary) || isOutdated(summary.value)),
      switchMap(() => this.flags.isOn(flag.CORE_MYSELF_PAY_DETAILS_VIEW).pipe(first(Boolean))),
      map(() => payActions.loadPaySummary()),
    ),
  );

  /** exhaustMap, here and below: who comes back to the hub meanwhile waits for the answer that is on its way. */
  readonly loadPaySummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.loadPaySummary),
      exhaustMap(() =>
        this.service.getPaySummary().pipe(
          mergeMap(summaryHasCome),
          catchError((error: unknown) => of(payActions.loadPaySummaryFail({ payload: { error } }))),
        ),
      ),
    ),
  );

  readonly refreshPaySummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(payActions.refreshPaySummary),
      exhaustMap(() =>
        this.service.getPaySummary(true).pipe(
          mergeMap((answer) => [...summaryHasCome(answer), payActions.refreshPaySummarySuccess()]),
          catchError((error: unknown) => of(payActions.loadPaySummaryFail({ payload: { error } }))),
        ),
      ),
    ),
  );
}
