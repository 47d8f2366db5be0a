import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';

export const EDIT_TERMINATION: PersonRight = { own: [], ofTeam: [flag.CORE_TEAM_TERMINATION_EDIT] };
export const VIEW_TERMINATION: PersonRight = { own: [], ofTeam: [flag.CORE_TEAM_TERMINATION_VIEW] };
