import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';

export const VIEW_EMERGENCY_CONTACTS: PersonRight = {
  own: [flag.CORE_MYSELF_EMERGENCY_CONTACTS_VIEW],
  ofTeam: [flag.CORE_TEAM_EMERGENCY_CONTACTS_VIEW],
};
export const CREATE_EMERGENCY_CONTACT: PersonRight = {
  own: [flag.CORE_MYSELF_EMERGENCY_CONTACTS_CREATE],
  ofTeam: [flag.CORE_TEAM_EMERGENCY_CONTACTS_CREATE],
};
/** Whoever may add contacts of their own may also change and remove them. */
export const CHANGE_EMERGENCY_CONTACT: PersonRight = {
  own: CREATE_EMERGENCY_CONTACT.own,
  ofTeam: [flag.CORE_TEAM_EMERGENCY_CONTACTS_UPDATE],
};
