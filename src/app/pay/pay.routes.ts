import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state';
import { pageRoutes } from '../core/pages/app-area';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PayHubPage } from './hub/pay-hub.page';
import { PAY_PAGES } from './pay.pages';
import { PAY_FEATURE } from './pay.state';
import { PayStatementsEffects } from './statements/pay-statements.effects';
import { payStatementsReducer } from './statements/pay-statements.reducer';

export const PAY_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(PAY_FEATURE, { payStatements: payStatementsReducer }),
      provideEffects(PayHubEffects, PayStatementsEffects),
    ],
    children: pageRoutes(PAY_PAGES, {
      PayHubPage: () => Promise.resolve(PayHubPage),
      PayStatementsPage: () => import('./statements/pay-statements.page').then((module) => module.PayStatementsPage),
      PayStatementDetailsPage: () =>
        import('./statements/pay-statement-details.page').then((module) => module.PayStatementDetailsPage),
    }),
  },
];
