import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

export const ORG_CHART_PAGE = 'OrgChartPage';
/** Who may find colleagues may see where they stand. */
export const ORG_CHART_FLAGS = [flag.CORE_DIRECTORY_VIEW];

const label = { translationKey: 'mobile.orgchart.title' };
const icon = 'git-network-outline';

export const ORG_CHART_PAGES = [
  {
    id: ORG_CHART_PAGE,
    route: 'org-chart',
    featureFlags: { required: ORG_CHART_FLAGS },
    label,
    icon,
    searchable: true,
    searchKeywords: [
      { translationKey: 'mobile.orgchart.hierarchy' },
      { translationKey: 'mobile.orgchart.reportingLines' },
    ],
  },
] as const satisfies readonly PageMetadata[];

export const ORG_CHART_MENU: readonly MenuEntry[] = [
  { id: 'org-chart', tags: [AppKind.Pellix], label, icon, pageId: ORG_CHART_PAGE },
];
