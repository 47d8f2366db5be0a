import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../core/pages/page-metadata';
import { PersonLink, TeamLink } from '../../core/pages/person-links';

export const TEAM_NEWS_LIST_PAGE = 'TeamNewsListPage';
export const EMPLOYEE_NEWS_LIST_PAGE = 'EmployeeNewsListPage';
export const TEAM_NEWS_DETAILS_PAGE = 'TeamNewsDetailsPage';
export const CREATE_TEAM_NEWS_TASK_PAGE = 'CreateTeamNewsTaskPage';
export const TASK_ASSIGNMENT_PAGE = 'TaskAssignmentPage';

const featureFlags = { required: [flag.TALENT_TEAM_NEWS_VIEW] };
const hub = 'TeamPage';
const label = { translationKey: 'mobile.team.news.title' };
const icon = 'newspaper-outline';

export const TEAM_NEWS_PAGES = [
  { id: TEAM_NEWS_LIST_PAGE, route: 'team-news', featureFlags, hub, label, icon, searchable: true },
  { id: TEAM_NEWS_DETAILS_PAGE, route: 'team-news/:teamNewsId', featureFlags, hub },
  { id: CREATE_TEAM_NEWS_TASK_PAGE, route: 'team-news/tasks/new', featureFlags, hub },
  { id: TASK_ASSIGNMENT_PAGE, route: 'team-news/assignments/:assignmentId', featureFlags, hub },
  { id: EMPLOYEE_NEWS_LIST_PAGE, route: 'person/:employeeId/news', featureFlags, hub: 'PersonHubPage' },
] as const satisfies readonly PageMetadata[];

export const TEAM_NEWS_TEAM_LINKS: readonly TeamLink[] = [
  {
    id: TEAM_NEWS_LIST_PAGE,
    label,
    icon,
    featureFlags: featureFlags.required,
    smartLabel: () => import('./unread-labels').then((module) => module.teamNewsSmartLabel),
  },
];
export const TEAM_NEWS_PERSON_LINKS: readonly PersonLink[] = [
  {
    pageId: EMPLOYEE_NEWS_LIST_PAGE,
    label: { translationKey: 'mobile.talent.news' },
    icon,
    isForManagers: true,
    target: ({ id }) => ({ params: { employeeId: id } }),
    subLabel: () => import('./unread-labels').then((module) => module.resolveTeamNewsSubLabel),
  },
];
