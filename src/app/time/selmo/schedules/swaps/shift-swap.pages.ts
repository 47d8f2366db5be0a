import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../../../core/pages/page-metadata';

export const SELMO_SHIFT_SWAP_REVIEW_PAGE = 'SelmoShiftSwapReviewPage';

export const SELMO_SHIFT_SWAP_PAGES = [
  {
    id: SELMO_SHIFT_SWAP_REVIEW_PAGE,
    route: 'team/schedule/selmo-swaps/:id',
    featureFlags: { hasAny: [flag.SELMO_TEAM_SCHEDULE_VIEW, flag.SELMO_TEAM_VIEW] },
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];
