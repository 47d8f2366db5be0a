/*
 * Declares the routes of the team's list and detail pages beneath one parent without a path. The
 * parent carries the providers, so both pages share one state and one set of effects, while each
 * page's code is imported when it is opened.
 */
import { Routes } from '@angular/router';
import { providePeople } from '../../../core/employee-data/people.providers';
import { pageRoutes } from '../../../core/pages/app-area';
import { TAVRO_TEAM_PAGES } from '../../shared/off/time-off.pages';
import { TAVRO_TEAM_PROVIDERS } from './tavro-team.product';

export const TAVRO_TEAM_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople(), ...TAVRO_TEAM_PROVIDERS],
    children: pageRoutes(TAVRO_TEAM_PAGES, {
      TeamTimeOffRequestsListPage: () =>
        import('./tavro-team-requests.page').then((module) => module.TeamTimeOffRequestsListPage),
      TeamTimeOffDetailPage: () => import('./tavro-team-detail.page').then((module) => module.TeamTimeOffDetailPage),
    }),
  },
];
