import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, ActionCreator, Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, first, map, mergeMap, of, switchMap, takeUntil } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { newestOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import {
  TAX_HUB_PAGE,
  WITHHOLDING_DETAILS_PAGE,
  WITHHOLDING_PAGE,
  WITHHOLDING_PAGE_CANADA,
  WITHHOLDING_PAGE_USA,
} from '../pay.pages';
import { homeCountry } from './home-country';
import {
  WithholdingFormsHistoryService,
  WithholdingFormsPendingCountService,
  WithholdingFormsPreviewService,
  WithholdingFormsService,
} from './withholding-forms.services';
import { questionnaireActions, taxFormsActions as actions } from './withholding.actions';
import { isCanadian } from './withholding.model';
import { getOutdatedWithholdingForms } from './withholding.selectors';

const PAGES = [TAX_HUB_PAGE, WITHHOLDING_PAGE, WITHHOLDING_PAGE_USA, WITHHOLDING_PAGE_CANADA, WITHHOLDING_DETAILS_PAGE];

@Injectable()
export class WithholdingFormsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly forms = inject(WithholdingFormsService);
  private readonly history = inject(WithholdingFormsHistoryService);
  private readonly pendingCount = inject(WithholdingFormsPendingCountService);
  private readonly formEngine = inject(WithholdingFormsPreviewService);
  private readonly homeCountry$ = homeCountry();
  /** The hub is there for those who see other tax forms only, too. */
  private readonly mayView$ = combineLatest(
    [flag.CORE_MYSELF_WITHHOLDING_FORMS_VIEW, flag.CORE_MYSELF_WITHHOLDING_FORMS_CREATE].map((id) =>
      inject(FeatureFlagsService).isOn(id),
    ),
  ).pipe(first((rights) => rights.includes(true)));

  readonly loadFormsOnTheirPages$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(PAGES),
      switchMap(() => this.mayView$),
      switchMap(() => this.homeCountry$),
      concatLatestFrom(() => this.store.select(getOutdatedWithholdingForms)),
      mergeMap(([countryCode, isOutdated]) => [
        ...(isOutdated.current ? [actions.loadCurrentlyActiveWithholdingForms({ payload: countryCode })] : []),
        ...(isOutdated.history ? [actions.loadWithholdingFormsHistory({ countryCode })] : []),
        actions.loadWithholdingFormsPendingCount({ countryCode }),
      ]),
    ),
  );

  readonly loadCurrentForms$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCurrentlyActiveWithholdingForms),
      map(({ payload }) =>
        payload === 'USA' ? actions.loadCurrentlyActiveW4Forms() : actions.loadCurrentlyActiveTD1Forms(),
      ),
    ),
  );
  readonly loadCurrentW4Forms$ = createEffect(() =>
    this.load(
      actions.loadCurrentlyActiveW4Forms,
      () => this.forms.getW4Current(),
      actions.loadCurrentlyActiveW4FormsSuccess,
      actions.loadCurrentlyActiveW4FormsFail,
    ),
  );
  readonly loadCurrentTD1Forms$ = createEffect(() =>
    this.load(
      actions.loadCurrentlyActiveTD1Forms,
      () => this.forms.getTD1Current(),
      actions.loadCurrentlyActiveTD1FormsSuccess,
      actions.loadCurrentlyActiveTD1FormsFail,
    ),
  );

  readonly loadHistory$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadWithholdingFormsHistory),
      map(({ countryCode }) => (countryCode === 'USA' ? actions.loadW4FormsHistory() : actions.loadTD1FormsHistory())),
    ),
  );
  readonly loadW4History$ = createEffect(() =>
    this.load(
      actions.loadW4FormsHistory,
      () => this.history.getW4History(),
      actions.loadW4FormsHistorySuccess,
      actions.loadW4FormsHistoryFail,
    ),
  );
  readonly loadTD1History$ = createEffect(() =>
    this.load(
      actions.loadTD1FormsHistory,
      () => this.history.getTD1History(),
      actions.loadTD1FormsHistorySuccess,
      actions.loadTD1FormsHistoryFail,
    ),
  );

  readonly loadPendingCount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadWithholdingFormsPendingCount),
      map(({ countryCode }) =>
        countryCode === 'USA' ? actions.loadW4FormsPendingCount() : actions.loadTD1FormsPendingCount(),
      ),
    ),
  );
  readonly loadW4PendingCount$ = createEffect(() =>
    this.load(
      actions.loadW4FormsPendingCount,
      () => this.pendingCount.getW4PendingCount(),
      actions.loadW4FormsPendingCountSuccess,
      actions.loadW4FormsPendingCountFail,
    ),
  );
  readonly loadTD1PendingCount$ = createEffect(() =>
    this.load(
      actions.loadTD1FormsPendingCount,
      () => this.pendingCount.getTD1PendingCount(),
      actions.loadTD1FormsPendingCountSuccess,
      actions.loadTD1FormsPendingCountFail,
    ),
  );

  readonly loadHistoryPdf$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadWithholdingFormHistoryPDF),
      newestOfEach(
        ({ payload }) => payload.id,
        ({ payload: { id, typeOfTax } }) =>
          (isCanadian(typeOfTax) ? this.history.getTD1HistoryPdf(id) : this.history.getW4HistoryPdf(id)).pipe(
            map((buffer) => actions.loadWithholdingFormHistoryPDFSuccess({ payload: { id, buffer } })),
            catchError((error: unknown) => of(actions.loadWithholdingFormHistoryPDFFail({ payload: { id, error } }))),
          ),
      ),
    ),
  );

  readonly loadQuestionnaire$ = createEffect(() =>
    this.actions$.pipe(
      ofType(questionnaireActions.load),
      switchMap(({ payload: { typeOfTax } }) =>
        this.formEngine.getQuestionnaire(typeOfTax).pipe(
          map((payload) => questionnaireActions.loadSuccess({ payload })),
          catchError((error: unknown) => of(questionnaireActions.loadFail({ payload: error }))),
          takeUntil(this.actions$.pipe(ofType(questionnaireActions.close))),
        ),
      ),
    ),
  );

  /** switchMap: after a submission only the newest answer counts. */
  private load<T>(
    asked: ActionCreator,
    request: () => Observable<T>,
    success: (props: { payload: T }) => Action,
    fail: (props: { payload: unknown }) => Action,
  ): Observable<Action> {
    return this.actions$.pipe(
      ofType(asked),
      switchMap(() =>
        request().pipe(
          map((payload) => success({ payload })),
          catchError((error: unknown) => of(fail({ payload: error }))),
        ),
      ),
    );
  }
}
