import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { combineReducers } from '@ngrx/store';
import { provideSlices } from '../../core/app-state';
import { pageRoutes } from '../../core/pages/app-area';
import { TAX_PAGES } from '../pay.pages';
import { PAY_FEATURE } from '../pay.state';
import { WithholdingFormsEffects } from './withholding-forms.effects';
import { WithholdingNavigationEffects } from './withholding-navigation.effects';
import { WithholdingFormPreviewEffects, WithholdingFormSubmitEffects } from './withholding-submission.effects';
import { withholdingFormsReducer } from './withholding.reducer';
import { YearEndTaxFormsEffects } from './year-end-tax-forms.effects';
import { yearEndTaxFormsReducer } from './year-end.state';

const yearEndPage = () => import('./year-end-forms.page').then((module) => module.YearEndFormsPage);
const withholdingPage = () => import('./withholding-forms-list.page').then((module) => module.WithholdingFormsListPage);

export const TAX_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(PAY_FEATURE, {
        taxForms: combineReducers({
          yearEndTaxForms: yearEndTaxFormsReducer,
          withholdingForms: withholdingFormsReducer,
        }),
      }),
      provideEffects(
        YearEndTaxFormsEffects,
        WithholdingFormsEffects,
        WithholdingNavigationEffects,
        WithholdingFormPreviewEffects,
        WithholdingFormSubmitEffects,
      ),
    ],
    children: pageRoutes(TAX_PAGES, {
      TaxHubPage: () => import('./tax-hub.page').then((module) => module.TaxHubPage),
      YearEndFormsPageUSA: yearEndPage,
      YearEndFormsPageCanada: yearEndPage,
      WithholdingFormsPage: withholdingPage,
      WithholdingFormsPageUSA: withholdingPage,
      WithholdingFormsPageCanada: withholdingPage,
      WithholdingFormsDetailsPage: () =>
        import('./withholding-form-detail.page').then((module) => module.WithholdingFormDetailPage),
    }),
  },
];
