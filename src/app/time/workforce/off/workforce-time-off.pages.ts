import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';

export const BALANCE_TRANSACTIONS_PAGE = 'BalanceTransactionsPage';
export const EMPLOYEE_TEAM_TIME_OFF_PAGE = 'EmployeeTeamTimeOffPage';

export const WFM_TIME_OFF_VIEW_FLAGS = [
  flag.WFM_MYSELF_TIME_OFF_VIEW,
  flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW,
  flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT,
];

const label = { translationKey: 'wfm.toa.controls.menu.employeeTeamTimeOff' };
const icon = 'people-circle-outline';

export const WORKFORCE_TIME_OFF_PAGES = [
  {
    id: BALANCE_TRANSACTIONS_PAGE,
    route: 'time-off/transactions',
    featureFlags: { hasAny: WFM_TIME_OFF_VIEW_FLAGS },
    hub: 'TimeOffPage',
  },
  {
    id: EMPLOYEE_TEAM_TIME_OFF_PAGE,
    route: 'time-off/coworkers',
    featureFlags: { required: [flag.EMPLOYEE_TEAM_CALENDAR] },
    label,
    icon,
    hub: 'TimeOffPage',
  },
] as const satisfies readonly PageMetadata[];

export const WORKFORCE_TIME_OFF_MENU: readonly MenuEntry[] = [
  { id: 'employee-team-time-off', tags: [AppKind.Pellix], label, icon, pageId: EMPLOYEE_TEAM_TIME_OFF_PAGE },
];
