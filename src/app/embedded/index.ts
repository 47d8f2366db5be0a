import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppArea } from '../core/pages/app-area';
import { EMBEDDED_PAGES } from './embedded.pages';
import { EMBEDDED_QUICKLINKS } from './web-sign-on';

/** The workforce web application inside this one. Its rows and pages are those that it reports. */
export const embeddedArea: AppArea = {
  pages: EMBEDDED_PAGES,
  quicklinks: EMBEDDED_QUICKLINKS,
  homeBanners: [
    {
      featureFlags: [flag.QARN_TENANT_HAS_EMBEDDED_APP],
      load: () => import('./frame/workforce-banner.component').then((module) => module.WorkforceBannerComponent),
    },
  ],
  texts: 'embedded',
  loadRoutes: () => import('./embedded.routes').then((module) => module.EMBEDDED_ROUTES),
};
