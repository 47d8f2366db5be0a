import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { TimePageProduct } from '../products/time-pages';

/** Who shows an employee's own schedule. */
export const EMPLOYEE_SCHEDULE_PRODUCTS: readonly TimePageProduct[] = [
  {
    id: 'workforce',
    flags: [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW, flag.WFM_TEAM_SCHEDULE_VIEW],
    load: () => import('./workforce-schedules.product').then((module) => module.workforceSchedule),
  },
];

/** Who shows the schedule of a team. */
export const TEAM_SCHEDULE_PRODUCTS: readonly TimePageProduct[] = [
  {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_SCHEDULE_VIEW],
  },
  {
    id: 'workforce',
    flags: [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW, flag.WFM_TEAM_SCHEDULE_VIEW],
  },
];
