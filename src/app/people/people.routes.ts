import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { providePeople } from '../core/employee-data/people.providers';
import { providePendingWorkflowItems } from '../core/changes/pending-workflow.effects';
import { provideSlices } from '../core/app-state/feature-slices';
import { pageRoutes } from '../core/pages/app-area';
import { EmergencyContactsEffects } from './contacts/emergency-contacts.effects';
import { emergencyContactsReducer } from './contacts/emergency-contacts.state';
import { DirectoryPageEffects } from './directory/directory-page.effects';
import { peopleSearchFeature } from './directory/directory.state';
import { PEOPLE_PAGES } from './people.pages';
import { PEOPLE_FEATURE } from './people.state';

export const PEOPLE_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      providePendingWorkflowItems(),
      provideState(peopleSearchFeature),
      provideSlices(PEOPLE_FEATURE, { emergencyContacts: emergencyContactsReducer }),
      provideEffects(DirectoryPageEffects, EmergencyContactsEffects),
    ],
    children: pageRoutes(PEOPLE_PAGES, {
      TeamPage: () => import('./team/team.page').then((module) => module.TeamPage),
      TeamMembersPage: () => import('./team/team-members.page').then((module) => module.TeamMembersPage),
      DirectoryPage: () => import('./directory/directory.page').then((module) => module.DirectoryPage),
      PersonHubPage: () => import('./hub/person-hub.page').then((module) => module.PersonHubPage),
      PersonalPage: () => import('./hub/personal.page').then((module) => module.PersonalPage),
      EmergencyContactsPage: () =>
        import('./contacts/emergency-contacts.page').then((module) => module.EmergencyContactsPage),
      EmergencyContactDetailsPage: () =>
        import('./contacts/emergency-contact-details.page').then((module) => module.EmergencyContactDetailsPage),
    }),
  },
];
