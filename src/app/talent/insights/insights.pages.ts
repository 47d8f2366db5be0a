import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { MYSELF } from '../../core/ids/employee-id';
import { PageMetadata } from '../../core/pages/page-metadata';
import { TeamLink } from '../../core/pages/person-links';

export enum InsightsPageNames {
  EmployeeInsightsPage = 'EmployeeInsightsPage',
  TeamInsights = 'TeamInsights',
}

const featureFlags = { required: [flag.CORE_TEAM_VIEW] };

export const INSIGHTS_PAGES = [
  { id: 'TeamInsights', route: 'team/insights/:eeid', featureFlags, hub: 'TeamPage' },
  { id: 'EmployeeInsightsPage', route: 'insights/:eeid', featureFlags, hub: 'TeamPage' },
] as const satisfies readonly PageMetadata[];

export const INSIGHTS_TEAM_LINKS: readonly TeamLink[] = [
  {
    id: InsightsPageNames.TeamInsights,
    params: { eeid: MYSELF },
    icon: 'analytics-outline',
    label: { translationKey: 'mobile.talent.header.title.teamInsights' },
    featureFlags: featureFlags.required,
  },
];
