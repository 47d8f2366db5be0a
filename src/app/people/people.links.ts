import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { PersonLink } from '../core/pages/person-links';
import { VIEW_EMERGENCY_CONTACTS } from './contacts/emergency-contact-rights';
import { EMERGENCY_CONTACTS_PAGE, PERSONAL_PAGE } from './people.pages';

export const PEOPLE_PERSON_LINKS: readonly PersonLink[] = [
  {
    pageId: PERSONAL_PAGE,
    icon: 'person-outline',
    label: { translationKey: 'pellix.Personal' },
    right: {
      own: [flag.CORE_MYSELF_PROFILE_VIEW, flag.CORE_MYSELF_PROFILE_EDIT],
      ofTeam: [flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_VIEW, flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_EDIT],
    },
    target: ({ id }) => ({ params: { id } }),
  },
  {
    pageId: EMERGENCY_CONTACTS_PAGE,
    icon: 'medkit-outline',
    label: { translationKey: 'mobile.menu.emergencyContacts' },
    right: VIEW_EMERGENCY_CONTACTS,
    target: ({ id }) => ({ params: { eeid: id } }),
  },
];
