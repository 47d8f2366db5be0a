import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, exhaustMap, filter, first, map, of, switchMap, tap } from 'rxjs';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { newestOfEach } from '../../core/lists/of-each';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { NavigationService } from '../../core/navigation/navigation.service';
import { paramsOf } from '../../core/navigation/params-of';
import { whileOnPage } from '../../core/navigation/shown-page';
import { BENEFITS_PAGE, BENEFIT_DETAILS_PAGE } from '../pay.pages';
import { BenefitsService } from './benefits.service';
import { benefitsActions as actions } from './benefits.state';

@Injectable()
export class BenefitsEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(BenefitsService);
  private readonly companies = inject(CompanyDataFacade);
  private readonly navigation = inject(NavigationService);
  private readonly whileOnPage = whileOnPage();

  readonly loadBenefitsOnBenefitsListPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(BENEFITS_PAGE),
      map(() => actions.loadBenefitsSummaries()),
    ),
  );
  /** The page shows the company that its address names: without one, the home company. */
  readonly redirectToDefaultPage$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage(BENEFITS_PAGE),
        filter(({ queryParams }) => !queryParams['coid']),
        switchMap(() =>
          this.companies.getMyHomeCompany().pipe(
            filter((company) => company !== null),
            first(),
            this.whileOnPage,
          ),
        ),
        tap(({ id }) => this.navigation.replaceQueryParams({ coid: id })),
      ),
    { dispatch: false },
  );
  /** exhaustMap: the page is opened again as soon as its address names the company. */
  readonly loadBenefitsSummaries$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadBenefitsSummaries),
      exhaustMap(() =>
        this.service.getBenefitsSummaries().pipe(
          map((payload) => actions.loadBenefitsSummariesSuccess({ payload })),
          catchError((error: unknown) => of(actions.loadBenefitsSummariesFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly loadCompanyBenefitsDetailsOnBenefitsDetailsPage$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(BENEFIT_DETAILS_PAGE),
      map(paramsOf({ companyId: String })),
      map((payload) => actions.loadCompanyBenefitsDetails({ payload })),
    ),
  );
  readonly loadCompanyBenefitsDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadCompanyBenefitsDetails),
      newestOfEach(
        ({ payload }) => payload.companyId,
        ({ payload: { companyId } }) =>
          this.service.getCompanyBenefits(companyId).pipe(
            map((summary) => actions.loadCompanyBenefitsDetailsSuccess({ payload: { ...summary, companyId } })),
            catchError((error: unknown) =>
              of(actions.loadCompanyBenefitsDetailsFail({ payload: { companyId, error } })),
            ),
          ),
      ),
    ),
  );
}
