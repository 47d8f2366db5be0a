/*
 * Lists the time-off products for a user's own pages and for those of a team, with the flags that
 * give access and a function that imports the views. The imports run when load is called, so a
 * product that is not loaded costs no more than its entry here.
 */
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { TeamTimeOffProduct, TimeOffProduct } from './time-off-views';

/**
 * One of these is enough, so a person with just a team flag gets the workforce product too.
 */
export const WORKFORCE_TIME_OFF_FLAGS = [
  flag.WFM_MYSELF_TIME_OFF_VIEW,
  flag.WFM_TEAM_EMPLOYEE_TIME_OFF_VIEW,
  flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT,
];

/** In the order in which they stand on a page. */
export const TIME_OFF_PRODUCTS: readonly TimeOffProduct[] = [
  {
    id: 'core',
    flags: [flag.CORE_MYSELF_TIME_OFF_VIEW, flag.CORE_MYSELF_TIME_OFF_ADD],
    load: () => import('../core-off/core-time-off.product').then((module) => module.coreTimeOff),
  },
  {
    id: 'workforce',
    flags: WORKFORCE_TIME_OFF_FLAGS,
    load: () => import('../workforce-time-off/workforce-time-off.product').then((module) => module.workforceTimeOff),
  },
  {
    id: 'tavro',
    flags: [flag.TAVRO_MYSELF_TIME_OFF_VIEW, flag.TAVRO_TEAM_VIEW],
    load: () => import('../tavro/off/tavro-time-off.product').then((module) => module.tavroTimeOff),
  },
  {
    id: 'selmo',
    flags: [flag.SELMO_MYSELF_TIME_OFF_VIEW],
    load: () => import('../selmo/off/selmo-time-off.product').then((module) => module.selmoTimeOff),
  },
];

/**
 * The same ids as above, but separate objects with their own flags and views, so each is loaded on
 * its own.
 */
export const TEAM_TIME_OFF_PRODUCTS: readonly TeamTimeOffProduct[] = [
  {
    id: 'tavro',
    tab: { header: 'mobile.time.timeoff.timeOffTavro' },
    flags: [flag.TAVRO_TEAM_VIEW],
    load: () => import('../tavro/team/tavro-team.product').then((module) => module.tavroTeam),
  },
  {
    id: 'selmo',
    tab: { header: 'mobile.time.timeoff.timeOffSelmo' },
    flags: [flag.SELMO_TEAM_VIEW],
    load: () => import('../selmo/team/selmo-team.product').then((module) => module.selmoTeam),
  },
  {
    id: 'workforce',
    tab: { header: 'mobile.time.timeoff.timeOffWfm' },
    flags: [flag.WFM_TEAM_TIME_OFF_VIEW],
    // The same module as for the user's own time off, with the export for teams.
    load: () =>
      import('../workforce-time-off/workforce-time-off.product').then((module) => module.workforceTeamTimeOff),
  },
];
