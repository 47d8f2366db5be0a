import { ClockProduct } from '../clock/clock-views';
import { TeamTimeOffProduct, TimeOffProduct } from './time-off-views';
import { TimePageProduct } from './time-pages';

/** What one product shows on the pages that all of them share; it leaves out the pages on which it has no place. */
export interface TimeProductRecord {
  readonly clock?: ClockProduct;
  readonly off?: TimeOffProduct;
  readonly teamOff?: TeamTimeOffProduct;
  readonly schedule?: TimePageProduct;
  readonly teamSchedule?: TimePageProduct;
  readonly timesheet?: TimePageProduct;
  readonly teamTimesheets?: TimePageProduct;
}
