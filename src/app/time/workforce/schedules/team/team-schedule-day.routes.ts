import { Routes } from '@angular/router';
import { pageRoutes } from '../../../../core/pages/app-area';
import { WFM_TEAM_SCHEDULE_PAGES } from '../../../shared/schedules/schedule.pages';
import { provideTeamSchedule } from './workforce-team-schedule.product';

export const WFM_TEAM_SCHEDULE_ROUTES: Routes = [
  {
    path: '',
    providers: [provideTeamSchedule()],
    children: pageRoutes(WFM_TEAM_SCHEDULE_PAGES, {
      WfmScheduleDayPage: () => import('./team-schedule-day.page').then((module) => module.WfmTeamScheduleDayPage),
    }),
  },
];
