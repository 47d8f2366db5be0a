import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { HomeBanner } from '../../core/pages/home-banner';

export const CHECK_IN_BANNER: HomeBanner = {
  featureFlags: [flag.CORE_WORKFORCE_CONTINUITY],
  load: () => import('./people-safety-banner.component').then((module) => module.PeopleSafetyBannerComponent),
};
