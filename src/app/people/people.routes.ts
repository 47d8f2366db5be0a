import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../core/app-state';
import { providePendingWorkflowItems } from '../core/changes/pending-workflow.effects';
import { providePeople } from '../core/employee-data/people.providers';
import { pageRoutes } from '../core/pages/app-area';
import { EmergencyContactsEffects } from './contacts/emergency-contacts.effects';
import { emergencyContactsReducer } from './contacts/emergency-contacts.state';
import { DirectoryPageEffects } from './directory/directory-page.effects';
import { peopleSearchFeature } from './directory/directory.state';
import { NamePronunciationEffects } from './names/name-pronunciation.effects';
import { namePronunciationReducer } from './names/name-pronunciation.state';
import { PEOPLE_PAGES } from './people.pages';
import { PEOPLE_FEATURE } from './people.state';
import { AlternatePhoneNumbersEffects } from './phones/alternate-phone-numbers.effects';
import { EditProfileEffects } from './profile/edit-profile.effects';
import { editProfileReducer } from './profile/edit-profile.state';

export const PEOPLE_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      providePendingWorkflowItems(),
      provideState(peopleSearchFeature),
      provideSlices(PEOPLE_FEATURE, {
        editProfile: editProfileReducer,
        emergencyContacts: emergencyContactsReducer,
        namePronunciation: namePronunciationReducer,
      }),
      provideEffects(
        AlternatePhoneNumbersEffects,
        DirectoryPageEffects,
        EditProfileEffects,
        EmergencyContactsEffects,
        NamePronunciationEffects,
      ),
    ],
    children: pageRoutes(PEOPLE_PAGES, {
      TeamPage: () => import('./team/team.page').then((module) => module.TeamPage),
      TeamMembersPage: () => import('./team/team-members.page').then((module) => module.TeamMembersPage),
      DirectoryPage: () => import('./directory/directory.page').then((module) => module.DirectoryPage),
      PersonHubPage: () => import('./hub/person-hub.page').then((module) => module.PersonHubPage),
      PersonalPage: () => import('./hub/personal.page').then((module) => module.PersonalPage),
      AlternatePhoneNumbersPage: () =>
        import('./phones/alternate-phone-numbers.page').then((module) => module.AlternatePhoneNumbersPage),
      EmergencyContactsPage: () =>
        import('./contacts/emergency-contacts.page').then((module) => module.EmergencyContactsPage),
      EmergencyContactDetailsPage: () =>
        import('./contacts/emergency-contact-details.page').then((module) => module.EmergencyContactDetailsPage),
    }),
  },
];
