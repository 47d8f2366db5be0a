import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { providePeople } from '../core/employee-data/people.providers';
import { pageRoutes } from '../core/pages/app-area';
import { DirectoryPageEffects } from './directory/directory-page.effects';
import { peopleSearchFeature } from './directory/directory.state';
import { PEOPLE_PAGES } from './people.pages';

export const PEOPLE_ROUTES: Routes = [
  {
    path: '',
    providers: [providePeople(), provideState(peopleSearchFeature), provideEffects(DirectoryPageEffects)],
    children: pageRoutes(PEOPLE_PAGES, {
      TeamPage: () => import('./team/team.page').then((module) => module.TeamPage),
      TeamMembersPage: () => import('./team/team-members.page').then((module) => module.TeamMembersPage),
      DirectoryPage: () => import('./directory/directory.page').then((module) => module.DirectoryPage),
      PersonHubPage: () => import('./hub/person-hub.page').then((module) => module.PersonHubPage),
      PersonalPage: () => import('./hub/personal.page').then((module) => module.PersonalPage),
    }),
  },
];
