import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../core/pages/page-metadata';

/** The menu hands over by itself: this address is for others, such as the host application. */
export const LEARNING_PAGES = [
  {
    id: 'LaunchLearningPage',
    route: 'launch-learning',
    featureFlags: { required: [flag.TALENT_LEARNING_VIEW] },
  },
] as const satisfies readonly PageMetadata[];
