import { EnvironmentInjector, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideSlices } from '../core/app-state';
import { providePendingWorkflowItems } from '../core/changes/pending-workflow.effects';
import { provideDirectorySearch } from '../core/employee-data/directory/directory.providers';
import { providePeople } from '../core/employee-data/people.providers';
import { provideUnreadTeamNews } from '../core/news/team-news-unread';
import { pageRoutes } from '../core/pages/app-area';
import { PREPARE_TEAM_TIMESHEETS } from '../time';
import { EmergencyContactsEffects } from './contacts/emergency-contacts.effects';
import { emergencyContactsReducer } from './contacts/emergency-contacts.state';
import { DeviceContactsEffects } from './device-contacts/device-contacts.effects';
import { DocumentUploadEffects } from './documents/document-upload.effects';
import { documentUploadFeature } from './documents/document-upload.state';
import { provideEmployment } from './employment/employment.providers';
import { PendingCountsEffects } from './hub/pending-counts.effects';
import { LicensesEffects } from './licenses/licenses.effects';
import { licensesReducer } from './licenses/licenses.state';
import { NamePronunciationEffects } from './names/name-pronunciation.effects';
import { namePronunciationReducer } from './names/name-pronunciation.state';
import { PEOPLE_PAGES } from './people.pages';
import { PEOPLE_FEATURE } from './people.state';
import { AlternatePhoneNumbersEffects } from './phones/alternate-phone-numbers.effects';
import { EditProfileEffects } from './profile/edit-profile.effects';
import { TerminationEffects } from './termination/termination.effects';
import { editTerminationReducer } from './termination/termination.state';

export const PEOPLE_ROUTES: Routes = [
  {
    path: '',
    providers: [
      providePeople(),
      provideEmployment(),
      providePendingWorkflowItems(),
      provideDirectorySearch(),
      provideUnreadTeamNews(),
      provideState(documentUploadFeature),
      provideSlices(PEOPLE_FEATURE, {
        editTermination: editTerminationReducer,
        emergencyContacts: emergencyContactsReducer,
        licenses: licensesReducer,
        namePronunciation: namePronunciationReducer,
      }),
      provideEffects(
        AlternatePhoneNumbersEffects,
        DeviceContactsEffects,
        DocumentUploadEffects,
        EditProfileEffects,
        EmergencyContactsEffects,
        LicensesEffects,
        NamePronunciationEffects,
        PendingCountsEffects,
        TerminationEffects,
      ),
    ],
    children: pageRoutes(PEOPLE_PAGES, {
      TeamPage: () => import('./team/team.page').then((module) => module.TeamPage),
      TeamMembersPage: () => {
        PREPARE_TEAM_TIMESHEETS(inject(EnvironmentInjector));
        return import('./team/team-members.page').then((module) => module.TeamMembersPage);
      },
      DirectoryPage: () => import('./directory/directory.page').then((module) => module.DirectoryPage),
      PersonHubPage: () => import('./hub/person-hub.page').then((module) => module.PersonHubPage),
      PersonalPage: () => import('./hub/personal.page').then((module) => module.PersonalPage),
      PhotoDetailsPage: () => import('./photo/photo-details.page').then((module) => module.EmployeePhotoDetailPage),
      TerminationInfoPage: () =>
        import('./termination/termination-info.page').then((module) => module.TerminationInfoPage),
      LicensesListPage: () => import('./licenses/licenses-list.page').then((module) => module.LicensesListPage),
      EmergencyContactsPage: () =>
        import('./contacts/emergency-contacts.page').then((module) => module.EmergencyContactsPage),
      EmergencyContactDetailsPage: () =>
        import('./contacts/emergency-contact-details.page').then((module) => module.EmergencyContactDetailsPage),
      AlternatePhoneNumbersPage: () =>
        import('./phones/alternate-phone-numbers.page').then((module) => module.AlternatePhoneNumbersPage),
    }),
  },
];
