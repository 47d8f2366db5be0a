import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { TimePageProduct } from '../products/time-pages';

/** Who shows an employee's own schedule. */
export const EMPLOYEE_SCHEDULE_PRODUCTS: readonly TimePageProduct[] = [
  {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_SCHEDULE_VIEW],
    load: () => import('../selmo/schedules/selmo-schedule.product').then((module) => module.selmoSchedule),
  },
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
    load: () => import('../selmo/schedules/selmo-schedule.product').then((module) => module.selmoTeamSchedule),
  },
  {
    id: 'workforce',
    flags: [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW, flag.WFM_TEAM_SCHEDULE_VIEW],
    load: () =>
      import('../workforce-schedules/team/workforce-team-schedule.product').then(
        (module) => module.workforceTeamSchedule,
      ),
  },
];
