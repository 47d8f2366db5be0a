import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../../core/pages/page-metadata';
import { EMPLOYEE_TIMESHEETS_PAGE } from '../../shared/timesheets/timesheet-page-ids';

export const SELMO_TIMESHEET_DAY_PAGE = 'SelmoTimesheetDayPage';
export const SELMO_CLOCK_PAGE = 'SelmoClockDetailPage';
export const SELMO_WORK_DETAIL_PAGE = 'SelmoWorkDetailPage';
export const SELMO_ELAPSED_TIME_PAGE = 'SelmoElapsedTimeDetailPage';

const SHARED = {
  featureFlags: { hasAny: [flag.SELMO_MYSELF_TIMESHEET_VIEW, flag.SELMO_TEAM_TIMESHEET_VIEW] },
  hub: EMPLOYEE_TIMESHEETS_PAGE,
} as const;

/** Whose week it is stands in the query: names have signs that no path takes. */
export const SELMO_TIMESHEET_PAGES = [
  { id: SELMO_TIMESHEET_DAY_PAGE, route: 'timesheets/selmo/:day', ...SHARED },
  { id: SELMO_CLOCK_PAGE, route: 'timesheets/selmo/:day/clocks/:index', ...SHARED },
  { id: SELMO_WORK_DETAIL_PAGE, route: 'timesheets/selmo/:day/work/:id', ...SHARED },
  { id: SELMO_ELAPSED_TIME_PAGE, route: 'timesheets/selmo/:day/elapsed/:index', ...SHARED },
] as const satisfies readonly PageMetadata[];
