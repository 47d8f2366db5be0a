import { Routes } from '@angular/router';
import { providePeople } from '../../core/employee-data/people.providers';
import { provideReads } from '../../core/lists/remote-reads';
import { pageRoutes } from '../../core/pages/app-area';
import { INSIGHTS_PAGES } from './insights.pages';
import { INSIGHTS_FEATURE } from './people-insights-api.service';

export const INSIGHTS_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople(), provideReads(INSIGHTS_FEATURE)],
    children: pageRoutes(INSIGHTS_PAGES, {
      TeamInsights: () => import('./team-insights.page').then((module) => module.TeamInsightsPage),
      EmployeeInsightsPage: () => import('./employee-insights.page').then((module) => module.EmployeeInsightsPage),
    }),
  },
];
