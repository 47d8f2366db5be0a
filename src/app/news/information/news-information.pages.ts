import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';
import { QuicklinkEntry } from '../../core/pages/quick-link';

export const NEWS_HUB_PAGE = 'NewsInformationHubPage';
export const NEWS_CATEGORY_PAGE = 'NewsInformationCategoryPage';

const featureFlags = { required: [flag.CORE_NEWS_INFORMATION_VIEW] };
const label = { translationKey: 'mobile.news.header' };
const icon = 'newspaper-outline';

export const NEWS_INFORMATION_PAGES = [
  { id: NEWS_HUB_PAGE, route: 'news', featureFlags, label, icon, searchable: true },
  { id: NEWS_CATEGORY_PAGE, route: 'news/category/:categoryId', featureFlags, hub: NEWS_HUB_PAGE },
] as const satisfies readonly PageMetadata[];

export const NEWS_INFORMATION_MENU: readonly MenuEntry[] = [
  { id: 'news', tags: [AppKind.Pellix], label, icon, pageId: NEWS_HUB_PAGE },
];
export const NEWS_INFORMATION_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'news', translationKey: label.translationKey, icon, pageId: NEWS_HUB_PAGE, defaultOn: false },
];
