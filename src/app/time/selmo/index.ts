import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { CLOCK_FLAGS } from '../shared/clock/time-clock.pages';
import { TimeProductRecord } from '../shared/products/time-product';

export const selmoTime = {
  clock: {
    id: 'selmo',
    flags: [CLOCK_FLAGS.selmo],
    load: () => import('./clock/selmo-clock.product').then((module) => module.selmoClock),
  },
  off: {
    id: 'selmo',
    flags: [flag.SELMO_MYSELF_TIME_OFF_VIEW],
    load: () => import('./off/selmo-time-off.product').then((module) => module.selmoTimeOff),
  },
  teamOff: {
    id: 'selmo',
    tab: { header: 'mobile.time.timeoff.timeOffSelmo' },
    flags: [flag.SELMO_TEAM_VIEW],
    load: () => import('./team/selmo-team.product').then((module) => module.selmoTeam),
  },
  schedule: {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_SCHEDULE_VIEW],
    load: () => import('./schedules/selmo-schedule.product').then((module) => module.selmoSchedule),
  },
  teamSchedule: {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_SCHEDULE_VIEW],
    load: () => import('./schedules/selmo-schedule.product').then((module) => module.selmoTeamSchedule),
  },
  timesheet: {
    id: 'selmo',
    flags: [flag.SELMO_MYSELF_TIMESHEET_VIEW, flag.SELMO_TEAM_TIMESHEET_VIEW],
    load: () => import('./timesheets/selmo-timesheet.product').then((module) => module.selmoTimesheet),
  },
  teamTimesheets: {
    id: 'selmo',
    flags: [flag.SELMO_TEAM_TIMESHEET_VIEW],
    load: () => import('./timesheets/selmo-timesheet.product').then((module) => module.selmoTeamTimesheets),
  },
} satisfies TimeProductRecord;
