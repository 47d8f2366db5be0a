import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { pageRoutes } from '../core/pages/app-area';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PayHubPage } from './hub/pay-hub.page';
import { PAY_PAGES } from './pay.pages';
import { PAY_FEATURE, PAY_REDUCERS, payReducersProvider } from './pay.state';
import { PayStatementsEffects } from './statements/pay-statements.effects';

export const PAY_ROUTES: Routes = [
  {
    path: '',
    providers: [
      payReducersProvider,
      provideState(PAY_FEATURE, PAY_REDUCERS),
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
