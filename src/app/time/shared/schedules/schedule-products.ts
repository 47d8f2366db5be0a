import { selmoTime } from '../../selmo';
import { workforceTime } from '../../workforce';
import { TimePageProduct } from '../products/time-pages';

/** Who shows an employee's own schedule. */
export const EMPLOYEE_SCHEDULE_PRODUCTS: readonly TimePageProduct[] = [selmoTime.schedule, workforceTime.schedule];

/** Who shows the schedule of a team. */
export const TEAM_SCHEDULE_PRODUCTS: readonly TimePageProduct[] = [selmoTime.teamSchedule, workforceTime.teamSchedule];
