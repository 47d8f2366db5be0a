import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';
import { TeamLink } from '../../../core/pages/person-links';
import { QuicklinkEntry } from '../../../core/pages/quick-link';
import { pageFlagsOf } from '../products/time-pages';
import {
  EMPLOYEE_TIMESHEETS_PAGE,
  TAVRO_EMPLOYEE_TIMESHEET_FLAGS,
  TAVRO_TIMESHEET_DAY_PAGE,
  TEAM_TIMESHEETS_PAGE,
} from './timesheet-page-ids';
import { EMPLOYEE_TIMESHEET_PRODUCTS, TEAM_TIMESHEET_PRODUCTS } from './timesheet-products';

const label = { translationKey: 'mobile.home.timesheets' };
const teamLabel = { translationKey: 'mobile.time.teamTimesheets' };
const icon = 'document-text-outline';
const team = pageFlagsOf(TEAM_TIMESHEET_PRODUCTS);

/** The page on which every product shows the timesheet of an employee. */
export const TIMESHEET_PAGES = [
  {
    id: EMPLOYEE_TIMESHEETS_PAGE,
    route: 'timesheets',
    featureFlags: pageFlagsOf(EMPLOYEE_TIMESHEET_PRODUCTS),
    label,
    icon,
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

export const TEAM_TIMESHEET_PAGES = [
  {
    id: TEAM_TIMESHEETS_PAGE,
    route: 'team/timesheets',
    featureFlags: team,
    label: teamLabel,
    icon,
    searchable: true,
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];

/** One day of a timesheet of the workforce product. */
export const WFM_TIMESHEET_PAGES = [
  {
    id: 'WfmTimesheetDayPage',
    route: 'timesheets/wfm/day',
    featureFlags: pageFlagsOf(EMPLOYEE_TIMESHEET_PRODUCTS.filter(({ id }) => id === 'workforce')),
    hub: EMPLOYEE_TIMESHEETS_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const TAVRO_TIMESHEET_PAGES = [
  {
    id: TAVRO_TIMESHEET_DAY_PAGE,
    route: 'timesheets/tavro/day',
    featureFlags: { hasAny: TAVRO_EMPLOYEE_TIMESHEET_FLAGS },
    hub: EMPLOYEE_TIMESHEETS_PAGE,
  },
] as const satisfies readonly PageMetadata[];

export const TIMESHEET_MENU: readonly MenuEntry[] = [
  { id: 'timesheets', tags: [AppKind.Pellix], label, icon, pageId: EMPLOYEE_TIMESHEETS_PAGE },
];
export const TIMESHEET_QUICKLINKS: readonly QuicklinkEntry[] = [
  {
    id: 'timesheets',
    translationKey: label.translationKey,
    icon,
    pageId: EMPLOYEE_TIMESHEETS_PAGE,
    defaultOn: false,
  },
];
export const TIMESHEET_TEAM_LINKS: readonly TeamLink[] = [
  { id: TEAM_TIMESHEETS_PAGE, label: teamLabel, icon, featureFlags: team.hasAny },
];
