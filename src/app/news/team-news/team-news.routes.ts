import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { providePeople } from '../../core/employee-data/people.providers';
import { provideTaskAssignments } from '../../core/news/task-assignments';
import { TEAM_NEWS_FEATURE, provideUnreadTeamNews } from '../../core/news/team-news-unread';
import { needsQuery } from '../../core/navigation/needs-query';
import { pageRoutes } from '../../core/pages/app-area';
import { TeamNewsEffects, TeamNewsTasksEffects } from './team-news.effects';
import { TEAM_NEWS_PAGES } from './team-news.pages';
import { teamNewsReducers } from './team-news.state';

export const TEAM_NEWS_ROUTES: Routes = [
  {
    path: '',
    canActivateChild: [needsQuery('suggestedTaskId', ['team-news/tasks/new'], '/team-news')],
    providers: [
      providePeople(),
      provideUnreadTeamNews(),
      provideTaskAssignments(),
      provideSlices(TEAM_NEWS_FEATURE, teamNewsReducers),
      provideEffects(TeamNewsEffects, TeamNewsTasksEffects),
    ],
    children: pageRoutes(TEAM_NEWS_PAGES, {
      TeamNewsListPage: () => import('./team-news-list.page').then((module) => module.TeamNewsListPage),
      TeamNewsDetailsPage: () => import('./team-news-details.page').then((module) => module.TeamNewsDetailsPage),
      CreateTeamNewsTaskPage: () =>
        import('./create-team-news-task.page').then((module) => module.CreateTeamNewsTaskPage),
      TaskAssignmentPage: () => import('./task-details.page').then((module) => module.TaskDetailsPageComponent),
      EmployeeNewsListPage: () => import('./employee-news-list.page').then((module) => module.EmployeeNewsListPage),
    }),
  },
];
