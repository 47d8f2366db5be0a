import { createActionGroup, props } from '@ngrx/store';
import { SelmoEmployeeTimesheet, SelmoTeamFilter } from './selmo-timesheet.model';

interface Found {
  readonly filter: SelmoTeamFilter;
  readonly page: number;
}

export const SelmoTeamTimesheetActions = createActionGroup({
  source: 'SELMO Team Timesheets',
  events: {
    /** The list has come on the screen, perhaps for a given team and week. */
    'Open Selmo Team Timesheets': props<{ payload: Partial<SelmoTeamFilter> }>(),
    'Set Selmo Team Timesheets Filters': props<{ payload: Partial<SelmoTeamFilter> }>(),
    'Load Selmo Team Timesheets': props<{ payload: Found }>(),
    'Load Selmo Team Timesheets Success': props<{
      payload: Found & { readonly timesheets: readonly SelmoEmployeeTimesheet[]; readonly hasMore: boolean };
    }>(),
    'Load Selmo Team Timesheets Fail': props<{
      payload: { readonly filter: SelmoTeamFilter; readonly error: unknown };
    }>(),
    'Authorize Selmo Work Summaries': props<{
      payload: {
        readonly authorized: boolean;
        readonly workSummaryIds: readonly number[];
        readonly startDate: string;
        readonly endDate: string;
        readonly empName: string;
      };
    }>(),
  },
});
