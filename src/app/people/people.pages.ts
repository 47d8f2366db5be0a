import { MY_PROFILE_FLAGS } from '../core/employee-data/people/employee.model';
import { TeamFeatureFlagMap } from '../core/employee-data/people/employee.model';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../core/pages/menu-entry';
import { PageMetadata } from '../core/pages/page-metadata';
import { QuicklinkEntry } from '../core/pages/quick-link';

export const TEAM_PAGE = 'TeamPage';
export const TEAM_MEMBERS_PAGE = 'TeamMembersPage';
export const DIRECTORY_PAGE = 'DirectoryPage';
export const PERSON_HUB_PAGE = 'PersonHubPage';
export const PERSONAL_PAGE = 'PersonalPage';
export const EMERGENCY_CONTACTS_PAGE = 'EmergencyContactsPage';
export const EMERGENCY_CONTACT_DETAILS_PAGE = 'EmergencyContactDetailsPage';
export const PHOTO_DETAILS_PAGE = 'PhotoDetailsPage';
export const LICENSES_LIST_PAGE = 'LicensesListPage';
export const ALTERNATE_PHONE_NUMBERS_PAGE = 'AlternatePhoneNumbersPage';
export const TERMINATION_INFO_PAGE = 'TerminationInfoPage';

/** What stands on one's own profile; the search leads to these rows. */
const PROFILE_ROWS = [
  'pellix.Salary',
  'pellix.PayRate',
  'pellix.HourlyRate',
  'pellix.EmployeeNumber',
  'pellix.EmployeeID',
  'mobile.person.employmentTitle',
  'vemp.job.jobTitle',
  'mobile.profile.residence',
  'pellix.HomeAddress',
  'mobile.profile.mailingAddress',
  'pellix.WorkAddress',
  'pellix.HomePhoneShort',
  'pellix.WorkPhoneShort',
  'pellix.Primaryemailnodash',
  'pellix.Alternateemailnodashlowercase',
  'pellix.Company',
  'pellix.Manager',
  'mobile.person.personalInfo',
  'mobile.person.employmentInfo',
  'mobile.menu.emergencyContacts',
  'pellix.LicenseAndCert',
];

const team = { hasAny: Object.values(TeamFeatureFlagMap) };
const profiles = { hasAny: [...MY_PROFILE_FLAGS, flag.CORE_CROSSLINK_TO_PROFILE] };
const teamTexts = { label: { translationKey: 'mobile.tabs.team' }, icon: 'people-outline' };
const directory = { label: { translationKey: 'pellix.Directory' }, icon: 'person-circle-outline' };

export const PEOPLE_PAGES = [
  {
    id: TEAM_PAGE,
    route: 'team',
    featureFlags: team,
    ...teamTexts,
    searchable: true,
    tabOrder: 2,
  },
  { id: TEAM_MEMBERS_PAGE, route: 'team/members', featureFlags: team, hub: TEAM_PAGE },
  {
    id: DIRECTORY_PAGE,
    route: 'directory',
    featureFlags: { required: [flag.CORE_DIRECTORY_VIEW] },
    ...directory,
    searchable: true,
  },
  {
    id: PERSON_HUB_PAGE,
    route: 'person/:id',
    featureFlags: profiles,
    label: { translationKey: 'mobile.people.profile' },
    icon: 'person-outline',
    searchable: true,
    searchKeywords: PROFILE_ROWS.map((translationKey) => ({ translationKey })),
  },
  { id: PERSONAL_PAGE, route: 'person/:id/personal', featureFlags: profiles, hub: PERSON_HUB_PAGE },
  {
    id: EMERGENCY_CONTACTS_PAGE,
    route: 'person/:eeid/emergency-contacts',
    featureFlags: profiles,
    hub: PERSON_HUB_PAGE,
  },
  {
    id: EMERGENCY_CONTACT_DETAILS_PAGE,
    route: 'person/:eeid/emergency-contacts/:contactId',
    featureFlags: profiles,
    hub: PERSON_HUB_PAGE,
  },
  { id: PHOTO_DETAILS_PAGE, route: 'person/:id/photo', featureFlags: profiles, hub: PERSON_HUB_PAGE },
  { id: TERMINATION_INFO_PAGE, route: 'person/:id/termination', featureFlags: profiles, hub: PERSON_HUB_PAGE },
  { id: LICENSES_LIST_PAGE, route: 'person/:id/licenses', featureFlags: profiles, hub: PERSON_HUB_PAGE },
  {
    id: ALTERNATE_PHONE_NUMBERS_PAGE,
    route: 'person/:eeid/phone-numbers',
    featureFlags: { required: [flag.CORE_MYSELF_ALTERNATE_PHONE_NUMBERS_VIEW] },
    hub: PERSON_HUB_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const PEOPLE_MENU: readonly MenuEntry[] = [
  { id: 'team', tags: [AppKind.Pellix], ...teamTexts, pageId: TEAM_PAGE },
  { id: 'directory', tags: [AppKind.Pellix], ...directory, pageId: DIRECTORY_PAGE },
];

export const PEOPLE_QUICKLINKS: readonly QuicklinkEntry[] = [
  {
    id: 'team',
    translationKey: teamTexts.label.translationKey,
    icon: teamTexts.icon,
    pageId: TEAM_PAGE,
    defaultOn: true,
  },
];
