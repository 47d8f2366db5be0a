import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';
import { PersonLink } from '../../../core/pages/person-links';
import { QuicklinkEntry } from '../../../core/pages/quick-link';

export const TIME_OFF_PAGE = 'TimeOffPage';
export const BALANCES_PAGE = 'BalancesPage';
export const REQUESTS_LIST_PAGE = 'RequestsListPage';
export const REQUESTS_DETAIL_PAGE = 'RequestsDetailPage';
export const TEAM_TIME_OFF_PAGE = 'TeamTimeOffPage';
export const TEAM_TIME_OFF_REQUESTS_PAGE = 'TeamTimeOffRequestsListPage';
export const TEAM_TIME_OFF_DETAIL_PAGE = 'TeamTimeOffDetailPage';
export const CORE_ACCRUALS_PAGE = 'CoreTimeOffAccrualsPage';
export const TAVRO_TIME_OFF_PAGE = 'TavroTimeOffPage';
export const TAVRO_EMPLOYEE_TIME_OFF_PAGE = 'TavroEmployeeTimeOffPage';

const label = { translationKey: 'mobile.home.timeOff' };
const icon = 'calendar-outline';
const anyProduct = {
  hasAny: [
    flag.CORE_MYSELF_TIME_OFF_VIEW,
    flag.CORE_MYSELF_TIME_OFF_ADD,
    flag.TAVRO_MYSELF_TIME_OFF_VIEW,
    flag.SELMO_MYSELF_TIME_OFF_VIEW,
    flag.WFM_MYSELF_TIME_OFF_VIEW,
    flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW,
    flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT,
  ],
};

/** Behind the summary of a team member, also for managers who take no time off here themselves. */
const anyPerson = { hasAny: [...anyProduct.hasAny, flag.TAVRO_TEAM_VIEW] };

/** The pages on which every time-off product has its place. */
export const TIME_OFF_PAGES = [
  {
    id: TIME_OFF_PAGE,
    route: 'time-off',
    featureFlags: anyProduct,
    label,
    icon,
    searchable: true,
    searchKeywords: [{ translationKey: 'mobile.time.keyword.vacation' }],
  },
  { id: BALANCES_PAGE, route: 'time-off/balances', featureFlags: anyPerson, hub: TIME_OFF_PAGE },
  { id: REQUESTS_LIST_PAGE, route: 'time-off-requests-list', featureFlags: anyPerson, hub: TIME_OFF_PAGE },
  { id: REQUESTS_DETAIL_PAGE, route: 'time-off-requests-detail', featureFlags: anyProduct, hub: TIME_OFF_PAGE },
] as const satisfies readonly PageMetadata[];

export const CORE_TIME_OFF_PAGES = [
  {
    id: CORE_ACCRUALS_PAGE,
    route: 'time/off/accruals',
    featureFlags: { hasAny: [flag.CORE_MYSELF_TIME_OFF_VIEW, flag.CORE_MYSELF_TIME_OFF_ADD] },
    hub: TIME_OFF_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const TAVRO_TIME_OFF_PAGES = [
  {
    id: TAVRO_TIME_OFF_PAGE,
    route: 'time-off/tavro/:id',
    featureFlags: { required: [flag.TAVRO_MYSELF_TIME_OFF_VIEW] },
    hub: TIME_OFF_PAGE,
  },
  {
    id: TAVRO_EMPLOYEE_TIME_OFF_PAGE,
    route: 'team/tavro-time-off',
    featureFlags: { required: [flag.TAVRO_TEAM_VIEW] },
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];

const tavroTeam = { required: [flag.TAVRO_TEAM_VIEW] };
export const TAVRO_TEAM_PAGES = [
  {
    id: TEAM_TIME_OFF_REQUESTS_PAGE,
    route: 'team/time-off/requests/:type',
    featureFlags: tavroTeam,
    hub: 'TeamPage',
  },
  { id: TEAM_TIME_OFF_DETAIL_PAGE, route: 'team/time-off/:id', featureFlags: tavroTeam, hub: 'TeamPage' },
] as const satisfies readonly PageMetadata[];

const team = { hasAny: [flag.SELMO_TEAM_VIEW, flag.WFM_TEAM_TIME_OFF_VIEW, flag.TAVRO_TEAM_VIEW] };

/** What managers see of their team's time off. */
export const TEAM_TIME_OFF_PAGES = [
  {
    id: TEAM_TIME_OFF_PAGE,
    route: 'team/time-off',
    featureFlags: team,
    label: { translationKey: 'mobile.time.teamTimeOff.title' },
    icon: 'people-circle-outline',
    searchable: true,
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];

export const TIME_OFF_MENU: readonly MenuEntry[] = [
  { id: 'time-off', tags: [AppKind.Pellix], label, icon, pageId: TIME_OFF_PAGE },
];
export const TIME_OFF_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'time-off', translationKey: label.translationKey, icon, pageId: TIME_OFF_PAGE, defaultOn: true },
];

export const TIME_OFF_PERSON_LINKS: readonly PersonLink[] = [
  {
    pageId: TAVRO_EMPLOYEE_TIME_OFF_PAGE,
    label,
    icon,
    isForManagers: true,
    target: ({ id, tavroEmpId }) => (tavroEmpId ? { queryParams: { employeeId: id } } : null),
  },
  {
    pageId: TIME_OFF_PAGE,
    label,
    icon,
    isForManagers: true,
    right: { own: [], ofTeam: [flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW, flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT] },
    target: ({ id }) => ({ queryParams: { eeid: id } }),
  },
];
