import { Routes } from '@angular/router';
import { providePeople } from '../core/employee-data/people.providers';
import { pageRoutes } from '../core/pages/app-area';
import { CAREER_DEVELOPMENT_PAGES } from './talent.pages';

export const CAREER_DEVELOPMENT_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople()],
    children: pageRoutes(CAREER_DEVELOPMENT_PAGES, {
      CareerDevelopmentHubPage: () =>
        import('./check-ins/career-development-hub.page').then((module) => module.CareerDevelopmentHubPage),
    }),
  },
];
