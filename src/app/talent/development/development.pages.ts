import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../core/pages/page-metadata';
import { PersonLink, TeamLink } from '../../core/pages/person-links';

export const CAREER_DEVELOPMENT_HUB_PAGE = 'CareerDevelopmentHubPage';
export const EMPLOYEE_GOAL_LIST_PAGE = 'EmployeeGoalListPage';
export const EMPLOYEE_GOAL_DETAIL_PAGE = 'EmployeeGoalDetailPage';
export const COMPETENCIES_LIST_PAGE = 'CompetenciesListPage';
export const COMPETENCY_DETAIL_PAGE = 'CompetencyDetailPage';
export const NOTES_LIST_PAGE = 'NotesListPage';
export const VIEW_NOTE_PAGE = 'ViewNotePage';
export const TEAM_GOAL_LIST_PAGE = 'TeamGoalListPage';
export const TEAM_GOAL_DETAIL_PAGE = 'TeamGoalDetailPage';

/** What is there of a person the server decides. */
const ofPerson = { hub: 'PersonHubPage' };
const ofTeam = { hub: 'TeamPage', featureFlags: { required: [flag.CORE_TEAM_VIEW] } };

export const DEVELOPMENT_PAGES = [
  { ...ofPerson, id: CAREER_DEVELOPMENT_HUB_PAGE, route: 'career-development/:employeeId' },
  { ...ofPerson, id: EMPLOYEE_GOAL_LIST_PAGE, route: 'goals/:employeeId' },
  { ...ofPerson, id: EMPLOYEE_GOAL_DETAIL_PAGE, route: 'goals/:employeeId/:goalId' },
  { ...ofPerson, id: COMPETENCIES_LIST_PAGE, route: 'competencies/:employeeId' },
  { ...ofPerson, id: COMPETENCY_DETAIL_PAGE, route: 'competencies/:employeeId/:competencyId' },
  { ...ofPerson, id: NOTES_LIST_PAGE, route: 'notes/:employeeId' },
  { ...ofPerson, id: VIEW_NOTE_PAGE, route: 'notes/:employeeId/:noteId' },
  { ...ofTeam, id: TEAM_GOAL_LIST_PAGE, route: 'team/goals' },
  { ...ofTeam, id: TEAM_GOAL_DETAIL_PAGE, route: 'team/goals/:goalId' },
] as const satisfies readonly PageMetadata[];

export const DEVELOPMENT_PERSON_LINKS: readonly PersonLink[] = [
  {
    pageId: CAREER_DEVELOPMENT_HUB_PAGE,
    icon: 'trending-up-outline',
    label: { translationKey: 'mobile.menu.developmentAndFeedback' },
    flagsForOthers: [flag.PERFORMANCE_CHECKINS],
    target: ({ id: employeeId }) => ({ params: { employeeId } }),
  },
];
export const DEVELOPMENT_TEAM_LINKS: readonly TeamLink[] = [
  {
    id: TEAM_GOAL_LIST_PAGE,
    icon: 'flag-outline',
    label: { translationKey: 'mobile.goal.teamGoals' },
    featureFlags: ofTeam.featureFlags.required,
  },
];
