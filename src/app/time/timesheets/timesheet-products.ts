import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { TimePageProduct } from '../products/time-pages';
import { TAVRO_EMPLOYEE_TIMESHEET_FLAGS } from './timesheet-page-ids';

/** Who shows an employee's timesheet, in the order in which they stand on the page. */
export const EMPLOYEE_TIMESHEET_PRODUCTS: readonly TimePageProduct[] = [
  {
    id: 'selmo',
    flags: [flag.SELMO_MYSELF_TIMESHEET_VIEW, flag.SELMO_TEAM_TIMESHEET_VIEW],
    load: () => import('../selmo/timesheets/selmo-timesheet.product').then((module) => module.selmoTimesheet),
  },
  {
    id: 'workforce',
    flags: [
      flag.WFM_MYSELF_TIMESHEETS_VIEW,
      flag.WFM_TEAM_TIMESHEET_APPROVAL_VIEW,
      flag.WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW,
    ],
    load: () => import('./workforce-timesheets.product').then((module) => module.workforceTimesheets),
  },
  {
    id: 'tavro',
    flags: TAVRO_EMPLOYEE_TIMESHEET_FLAGS,
    load: () => import('../tavro/timesheets/tavro-timesheets.product').then((module) => module.tavroEmployeeTimesheet),
  },
];

/** Who shows the timesheets of a team. */
export const TEAM_TIMESHEET_PRODUCTS: readonly TimePageProduct[] = [
  {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_TIMESHEET_VIEW],
    load: () => import('../selmo/timesheets/selmo-timesheet.product').then((module) => module.selmoTeamTimesheets),
  },
  {
    id: 'tavro',
    flags: [flag.TAVRO_TEAM_TIMESHEET_VIEW],
    load: () => import('../tavro/timesheets/tavro-timesheets.product').then((module) => module.tavroTeamTimesheets),
  },
  {
    id: 'workforce',
    flags: [flag.WFM_TEAM_TIMESHEET_APPROVAL_VIEW],
    load: () => import('./workforce-timesheets.product').then((module) => module.workforceTeamTimesheets),
  },
];
