import { selmoTime } from '../../selmo';
import { tavroTime } from '../../tavro';
import { workforceTime } from '../../workforce';
import { TimePageProduct } from '../products/time-pages';

/** Who shows an employee's timesheet, in the order in which they stand on the page. */
export const EMPLOYEE_TIMESHEET_PRODUCTS: readonly TimePageProduct[] = [
  selmoTime.timesheet,
  workforceTime.timesheet,
  tavroTime.timesheet,
];

/** Who shows the timesheets of a team. */
export const TEAM_TIMESHEET_PRODUCTS: readonly TimePageProduct[] = [
  selmoTime.teamTimesheets,
  tavroTime.teamTimesheets,
  workforceTime.teamTimesheets,
];
