import { Injector } from '@angular/core';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

const openReporting = (injector: Injector): void =>
  void import('../../core/hand-over/bi-sso.service').then(({ BiSsoService }) =>
    injector.get(BiSsoService).navigateToReporting(),
  );
const openLearning = (injector: Injector): void =>
  void import('../../core/hand-over/learning-launch.service').then(({ LearningLaunchService }) =>
    injector.get(LearningLaunchService).launchPellixLearningApp(),
  );

const REPORTING = { label: { translationKey: 'mobile.menu.reportingBI' }, icon: 'bar-chart-outline' };
const LEARNING = { label: { translationKey: 'mobile.menu.learning' }, icon: 'school-outline' };

/** Places outside the app to which the user is handed over. They are found like pages, but have no address here. */
export const HAND_OVER_PAGES: readonly PageMetadata[] = [
  {
    id: 'BusinessIntelligence',
    route: 'reporting',
    featureFlags: { required: [flag.CORE_BUSINESS_INTELLIGENCE_VIEW] },
    searchable: true,
    navAction: openReporting,
    ...REPORTING,
  },
  {
    id: 'PellixLearning',
    route: 'learning',
    featureFlags: { required: [flag.TALENT_LEARNING_VIEW] },
    searchable: true,
    navAction: openLearning,
    ...LEARNING,
  },
];

const row = { tags: [AppKind.Pellix], isExternal: true };
export const HAND_OVER_MENU: readonly MenuEntry[] = [
  { id: 'reporting', pageId: 'BusinessIntelligence', action: openReporting, ...REPORTING, ...row },
  { id: 'learning', pageId: 'PellixLearning', action: openLearning, ...LEARNING, ...row },
];
