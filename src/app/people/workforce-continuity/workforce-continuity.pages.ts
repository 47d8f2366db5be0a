import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../core/pages/page-metadata';

export const CHECK_IN_PAGE = 'WorkforceContinuityFormPage';
export const CHECK_IN_THANKS_PAGE = 'WorkforceContinuityThanksPage';

const featureFlags = { required: [flag.CORE_WORKFORCE_CONTINUITY] };

/** The company asks its people how they are doing: in a storm, an outage, a pandemic. */
export const CHECK_IN_PAGES = [
  { id: CHECK_IN_PAGE, route: 'workforce-continuity', featureFlags },
  { id: CHECK_IN_THANKS_PAGE, route: 'workforce-continuity/thanks', featureFlags },
] as const satisfies readonly PageMetadata[];
