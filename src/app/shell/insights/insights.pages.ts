/*
 * Describes the insights page as data, which the routes and the navigation effect share.
 */
import { PageMetadata } from '../../core/pages/page-metadata';

/**
 * Also the key of the page's loader in the routes, so both must change together.
 */
export const INSIGHTS_PAGE = 'InsightsPage';

/**
 * The literal types survive, yet the shape is still checked.
 */
export const INSIGHTS_PAGES = [
  {
    id: INSIGHTS_PAGE,
    route: 'insights',
    featureFlags: { required: [] },
    label: { translationKey: 'mobile.insights.title' },
    icon: 'stats-chart-outline',
    searchable: true,
    searchKeywords: [{ translationKey: 'mobile.insights.keyword.insights' }],
  },
] as const satisfies readonly PageMetadata[];
