import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { CLOCK_FLAGS } from '../shared/clock/time-clock.pages';
import { TimeProductRecord } from '../shared/products/time-product';
import { TAVRO_EMPLOYEE_TIMESHEET_FLAGS } from '../shared/timesheets/timesheet-page-ids';

export const tavroTime = {
  clock: {
    id: 'tavro',
    flags: [CLOCK_FLAGS.tavro],
    load: () => import('./clock/tavro-clock.product').then((module) => module.tavroClock),
  },
  off: {
    id: 'tavro',
    flags: [flag.TAVRO_MYSELF_TIME_OFF_VIEW, flag.TAVRO_TEAM_VIEW],
    load: () => import('./off/tavro-time-off.product').then((module) => module.tavroTimeOff),
  },
  teamOff: {
    id: 'tavro',
    tab: { header: 'mobile.time.timeoff.timeOffTavro' },
    flags: [flag.TAVRO_TEAM_VIEW],
    load: () => import('./team/tavro-team.product').then((module) => module.tavroTeam),
    waiting: () => import('./team/tavro-team-smart-label').then((module) => module.tavroTeamSmartLabel),
  },
  timesheet: {
    id: 'tavro',
    flags: TAVRO_EMPLOYEE_TIMESHEET_FLAGS,
    load: () => import('./timesheets/tavro-timesheets.product').then((module) => module.tavroEmployeeTimesheet),
  },
  teamTimesheets: {
    id: 'tavro',
    flags: [flag.TAVRO_TEAM_TIMESHEET_VIEW],
    load: () => import('./timesheets/tavro-timesheets.product').then((module) => module.tavroTeamTimesheets),
  },
} satisfies TimeProductRecord;
