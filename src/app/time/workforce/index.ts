import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { CLOCK_FLAGS } from '../shared/clock/time-clock.pages';
import { TimeProductRecord } from '../shared/products/time-product';

const SCHEDULE_FLAGS = [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW, flag.WFM_TEAM_SCHEDULE_VIEW];

export const workforceTime = {
  clock: {
    id: 'workforce',
    flags: [CLOCK_FLAGS.workforce],
    load: () => import('./clock/workforce-clock.product').then((module) => module.workforceClock),
  },
  off: {
    id: 'workforce',
    flags: [flag.WFM_MYSELF_TIME_OFF_VIEW, flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW, flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT],
    load: () => import('./off/workforce-time-off.product').then((module) => module.workforceTimeOff),
  },
  teamOff: {
    id: 'workforce',
    tab: { header: 'mobile.time.timeoff.timeOffWfm' },
    flags: [flag.WFM_TEAM_TIME_OFF_VIEW],
    load: () => import('./off/workforce-time-off.product').then((module) => module.workforceTeamTimeOff),
  },
  schedule: {
    id: 'workforce',
    flags: SCHEDULE_FLAGS,
    load: () => import('./schedules/own/workforce-schedule.product').then((module) => module.workforceSchedule),
  },
  teamSchedule: {
    id: 'workforce',
    flags: SCHEDULE_FLAGS,
    load: () =>
      import('./schedules/team/workforce-team-schedule.product').then((module) => module.workforceTeamSchedule),
  },
  timesheet: {
    id: 'workforce',
    flags: [
      flag.WFM_MYSELF_TIMESHEETS_VIEW,
      flag.WFM_TEAM_TIMESHEET_APPROVAL_VIEW,
      flag.WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW,
    ],
    load: () => import('./timesheets/workforce-timesheets.product').then((module) => module.workforceTimesheets),
  },
  teamTimesheets: {
    id: 'workforce',
    flags: [flag.WFM_TEAM_TIMESHEET_APPROVAL_VIEW],
    load: () => import('./timesheets/workforce-timesheets.product').then((module) => module.workforceTeamTimesheets),
  },
} satisfies TimeProductRecord;
