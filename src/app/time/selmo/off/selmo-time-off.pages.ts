import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../../core/pages/page-metadata';

export const SELMO_REQUEST_PAGE = 'SelmoRequestsDetailUserPage';
export const SELMO_TEAM_REQUEST_PAGE = 'SelmoRequestsDetailManagerPage';

export const SELMO_TIME_OFF_PAGES = [
  {
    id: SELMO_REQUEST_PAGE,
    route: 'time-off/selmo/:id',
    featureFlags: { required: [flag.SELMO_MYSELF_TIME_OFF_VIEW] },
    hub: 'TimeOffPage',
  },
] as const satisfies readonly PageMetadata[];

export const SELMO_TEAM_PAGES = [
  {
    id: SELMO_TEAM_REQUEST_PAGE,
    route: 'team/time-off/selmo/:id',
    featureFlags: { required: [flag.SELMO_TEAM_VIEW] },
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];
