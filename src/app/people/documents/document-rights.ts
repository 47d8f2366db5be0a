import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PersonRight } from '../../core/flags/person-right';

export const UPLOAD_DOCUMENT: PersonRight = {
  own: [flag.CORE_MYSELF_DOCUMENT_UPLOAD_CREATE],
  ofTeam: [flag.CORE_TEAM_DOCUMENT_UPLOAD_CREATE],
};
