import { Routes } from '@angular/router';
import { pageRoutes } from '../../../core/pages/app-area';
import { provideWorkforceTimeOff } from './toa.providers';
import { WORKFORCE_TIME_OFF_PAGES } from './workforce-time-off.pages';

export const WORKFORCE_TIME_OFF_ROUTES: Routes = [
  {
    path: '',
    providers: [provideWorkforceTimeOff()],
    children: pageRoutes(WORKFORCE_TIME_OFF_PAGES, {
      BalanceTransactionsPage: () =>
        import('./balance-transactions.page').then((module) => module.BalanceTransactionsPage),
      EmployeeTeamTimeOffPage: () =>
        import('./employee-team-time-off.page').then((module) => module.EmployeeTeamTimeOffPage),
    }),
  },
];
