/** Comes only with the pages that show timesheets. */
export * from './employee-timesheets.component';
export * from './employee-timesheets-header.component';
export * from './team-timesheets.component';
export * from './timesheet-day.page';
export * from '../core/wfm-timesheets.providers';
export * from '../core/timesheet.selectors';
