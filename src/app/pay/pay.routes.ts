import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PayHubPage } from './hub/pay-hub.page';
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
    children: [
      { path: 'pay', component: PayHubPage },
      {
        path: 'pay/statements',
        loadComponent: () => import('./statements/pay-statements.page').then((module) => module.PayStatementsPage),
      },
      {
        path: 'pay/statements/:coid/:id',
        loadComponent: () =>
          import('./statements/pay-statement-details.page').then((module) => module.PayStatementDetailsPage),
      },
    ],
  },
];
