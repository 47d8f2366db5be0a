import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { providePeople } from '../../core/employee-data/people.providers';
import { pageRoutes } from '../../core/pages/app-area';
import { DEVELOPMENT_PAGES } from './development.pages';
import { TALENT_FEATURE, talentReducers } from './development.state';
import { talentEffects } from './talent-effects';

export const DEVELOPMENT_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople(), provideSlices(TALENT_FEATURE, talentReducers), provideEffects(talentEffects)],
    children: pageRoutes(DEVELOPMENT_PAGES, {
      CareerDevelopmentHubPage: () =>
        import('./career-development-hub.page').then((module) => module.CareerDevelopmentHubPage),
      EmployeeGoalListPage: () => import('./employee-goal-list.page').then((module) => module.EmployeeGoalListPage),
      EmployeeGoalDetailPage: () =>
        import('./employee-goal-detail.page').then((module) => module.EmployeeGoalDetailPageComponent),
      CompetenciesListPage: () => import('./competencies-list.page').then((module) => module.CompetenciesListPage),
      CompetencyDetailPage: () => import('./competency-detail.page').then((module) => module.CompetencyDetailPage),
      NotesListPage: () => import('./notes-list.page').then((module) => module.NotesListPage),
      ViewNotePage: () => import('./view-note.page').then((module) => module.ViewNotePage),
      TeamGoalListPage: () => import('./team-goal-list.page').then((module) => module.TeamGoalListPage),
      TeamGoalDetailPage: () => import('./team-goal-detail.page').then((module) => module.TeamGoalDetailPageComponent),
    }),
  },
];
