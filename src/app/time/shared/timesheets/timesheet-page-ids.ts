import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';

/** By themselves: what the products show on these pages leads to them, and the page tables name the products. */
export const EMPLOYEE_TIMESHEETS_PAGE = 'EmployeeTimesheetsPage';
export const TEAM_TIMESHEETS_PAGE = 'TeamTimesheetsPage';
export const TAVRO_TIMESHEET_DAY_PAGE = 'TavroTimesheetDayPage';

export const TAVRO_EMPLOYEE_TIMESHEET_FLAGS = [flag.TAVRO_MYSELF_TIMESHEET_VIEW, flag.TAVRO_TEAM_TIMESHEET_VIEW];
