import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../core/app-state';
import { pageRoutes } from '../core/pages/app-area';
import { DirectDepositEffects } from './direct-deposit/direct-deposit.effects';
import { directDepositsReducer } from './direct-deposit/direct-deposit.state';
import { PayHubEffects } from './hub/pay-hub.effects';
import { PayHubPage } from './hub/pay-hub.page';
import { PAY_PAGES } from './pay.pages';
import { PAY_FEATURE } from './pay.state';
import { PayStatementsEffects } from './statements/pay-statements.effects';
import { payStatementsReducer } from './statements/pay-statements.reducer';
import { WithholdingNavigationEffects } from './tax-forms/withholding-navigation.effects';
import { ThirdPartyPayEffects } from './third-party/third-party-pay.effects';
import { thirdPartyPaysReducer } from './third-party/third-party-pay.state';

export const PAY_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideSlices(PAY_FEATURE, {
        payStatements: payStatementsReducer,
        directDeposits: directDepositsReducer,
        thirdPartyPays: thirdPartyPaysReducer,
      }),
      provideEffects(
        PayHubEffects,
        PayStatementsEffects,
        DirectDepositEffects,
        ThirdPartyPayEffects,
        WithholdingNavigationEffects,
      ),
    ],
    children: pageRoutes(PAY_PAGES, {
      PayHubPage: () => Promise.resolve(PayHubPage),
      PayStatementsPage: () => import('./statements/pay-statements.page').then((module) => module.PayStatementsPage),
      PayStatementDetailsPage: () =>
        import('./statements/pay-statement-details.page').then((module) => module.PayStatementDetailsPage),
      ThirdPartyPayHubPage: () =>
        import('./third-party/third-party-pay-hub.page').then((module) => module.ThirdPartyPayHubPage),
      ThirdPartyPayDetailsPage: () =>
        import('./third-party/third-party-pay-details.page').then((module) => module.ThirdPartyPayDetailsPage),
      DirectDepositListPage: () =>
        import('./direct-deposit/direct-deposit-list.page').then((module) => module.DirectDepositListPage),
      DirectDepositDetailPage: () =>
        import('./direct-deposit/direct-deposit-detail.page').then((module) => module.DirectDepositDetailPage),
    }),
  },
];
