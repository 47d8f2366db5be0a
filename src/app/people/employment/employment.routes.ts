import { Routes } from '@angular/router';
import { wantsRecentSignIn } from '../../auth/reauthentication/recent-sign-in.guard';
import { providePendingWorkflowItems } from '../../core/changes/pending-workflow.effects';
import { providePeople } from '../../core/employee-data/people.providers';
import { pageRoutes } from '../../core/pages/app-area';
import { EMPLOYMENT_PAGES } from './employment.pages';
import { provideEmployment } from './employment.providers';

const historyPage = () =>
  import('./history/employment-history-split.page').then((module) => module.EmploymentHistorySplitPage);

export const EMPLOYMENT_ROUTES: Routes = [
  {
    path: '',
    // they show pay; from one of them to the next nobody is asked again
    canActivate: [wantsRecentSignIn],
    providers: [providePeople(), providePendingWorkflowItems(), provideEmployment()],
    children: pageRoutes(EMPLOYMENT_PAGES, {
      EmploymentPage: () => import('./employment.page').then((module) => module.EmploymentPage),
      JobHistoryPage: historyPage,
      JobHistoryDetailPage: () =>
        import('./history/job-history-detail.page').then((module) => module.JobHistoryDetailPage),
      EmploymentHistoryPage: historyPage,
    }),
  },
];
