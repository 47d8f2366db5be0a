import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';

export const EDIT_PERSONAL_INFO: Required<PersonRight> = {
  own: [flag.CORE_MYSELF_PROFILE_EDIT],
  ofTeam: [flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_EDIT],
};
/** Who may change something may see it. */
export const VIEW_PERSONAL_INFO: Required<PersonRight> = {
  own: [flag.CORE_MYSELF_PROFILE_VIEW, ...EDIT_PERSONAL_INFO.own],
  ofTeam: [flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_VIEW, ...EDIT_PERSONAL_INFO.ofTeam],
};
export const EDIT_NAME_PRONUNCIATION: Required<PersonRight> = {
  own: [flag.CORE_MYSELF_NAME_PRONUNCIATION_PHONETICS_EDIT],
  ofTeam: [flag.CORE_TEAM_NAME_PRONUNCIATION_PHONETICS_EDIT],
};
export const VIEW_NAME_PRONUNCIATION: Required<PersonRight> = {
  own: [...VIEW_PERSONAL_INFO.own, ...EDIT_NAME_PRONUNCIATION.own],
  ofTeam: [flag.CORE_TEAM_NAME_PRONUNCIATION_PHONETICS_VIEW, ...EDIT_NAME_PRONUNCIATION.ofTeam],
};
