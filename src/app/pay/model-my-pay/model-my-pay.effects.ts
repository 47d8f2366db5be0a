import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, exhaustMap, forkJoin, map, of, switchMap } from 'rxjs';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import * as actions from './model-my-pay.actions';
import { ModelMyPayTaxInputsService } from './model-my-pay.services';

/** Only the newest request of each kind counts. */
@Injectable()
export class ModelMyPayEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(ModelMyPayTaxInputsService);
  private readonly overlays = inject(OverlayOpener);

  readonly load$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadModelMyPay),
      switchMap(({ companyId }) =>
        forkJoin({ settings: this.api.getPaySettings(companyId), taxCategories: this.api.getTaxCategories() }).pipe(
          map((pay) => actions.LoadModelMyPaySuccess({ companyId, ...pay })),
          orElse((error) => actions.LoadModelMyPayFail({ companyId, error })),
        ),
      ),
    ),
  );

  readonly calculate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.CalculatePayStatement),
      switchMap(({ payStatement: { companyId }, payStatement: asked }) =>
        this.api.calculatePayStatement(asked).pipe(
          map((payStatement) => actions.CalculatePayStatementSuccess({ companyId, payStatement })),
          orElse((error) => actions.CalculatePayStatementFail({ companyId, error })),
        ),
      ),
    ),
  );

  readonly loadStateTaxInputs$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadStateTaxInputs),
      switchMap(({ stateAbbreviation }) =>
        this.api.getStateTaxInputs(stateAbbreviation).pipe(
          map((setup) => actions.LoadStateTaxInputsSuccess({ stateAbbreviation, setup })),
          orElse((error) => actions.LoadStateTaxInputsFail({ stateAbbreviation, error })),
        ),
      ),
    ),
  );

  readonly loadFederalFilingStatuses$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadFederalFilingStatuses),
      switchMap(({ stateAbbreviation }) =>
        forkJoin({
          before2020: this.api.getFederalFilingStatuses(stateAbbreviation, false),
          since2020: this.api.getFederalFilingStatuses(stateAbbreviation, true),
        }).pipe(
          map((statuses) => actions.LoadFederalFilingStatusesSuccess({ stateAbbreviation, ...statuses })),
          orElse((error) => actions.LoadFederalFilingStatusesFail({ stateAbbreviation, error })),
        ),
      ),
    ),
  );

  readonly loadCountiesWithTaxes$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadCountiesWithTaxes),
      switchMap(({ stateAbbreviation }) =>
        this.api.getCountiesWithTaxesInState(stateAbbreviation).pipe(
          map((counties) => actions.LoadCountiesWithTaxesSuccess({ stateAbbreviation, counties })),
          orElse((error) => actions.LoadCountiesWithTaxesFail({ stateAbbreviation, error })),
        ),
      ),
    ),
  );

  readonly viewDetails$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.ViewModelMyPayDetails),
        exhaustMap(({ companyId }) =>
          this.overlays.openModal(async () => {
            const { ModelMyPayDetailsModalComponent } = await import('./model-my-pay-details.modal');
            return {
              component: ModelMyPayDetailsModalComponent,
              componentProps: { companyId },
              cssClass: 'fullscreen-modal',
            };
          }),
        ),
      ),
    { dispatch: false },
  );
}

/** A failure is an answer, too: the effect goes on serving. */
export const orElse = <T extends Action, F extends Action>(fail: (error: unknown) => F) =>
  catchError<T, Observable<F>>((error: unknown) => of(fail(error)));
