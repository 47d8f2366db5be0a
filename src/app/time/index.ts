/*
 * Describes the time area to the app as one AppArea: pages, menus, links and notifications are
 * imported at once, while routes, deep links and the standing task sit behind dynamic imports. The
 * area's own pages go with its own loadRoutes, and each topic pairs further pages with the routes
 * that serve them. A new page therefore needs an entry in a page list and a route in the module
 * that its topic loads. Separately, the team timesheets can be prepared in the background.
 */
import { EnvironmentInjector } from '@angular/core';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { AppArea } from '../core/pages/app-area';
import { SELMO_TEAM_PAGES, SELMO_TIME_OFF_PAGES } from './selmo/off/selmo-time-off.pages';
import { SELMO_NOTIFICATIONS } from './selmo/schedules/selmo-notifications';
import { SELMO_SHIFT_SWAP_PAGES } from './selmo/schedules/swaps/shift-swap.pages';
import { SELMO_STAFF_MENU, SELMO_STAFF_PAGES } from './selmo/staff/selmo-staff.pages';
import { SELMO_TIMESHEET_PAGES } from './selmo/timesheets/selmo-timesheet.pages';
import { TAVRO_CLOCK_PAGES, TIME_CLOCK_PAGES, TIME_MENU, TIME_QUICKLINKS } from './shared/clock/time-clock.pages';
import {
  CORE_TIME_OFF_PAGES,
  TAVRO_TEAM_PAGES,
  TAVRO_TIME_OFF_PAGES,
  TEAM_TIME_OFF_PAGES,
  TIME_OFF_MENU,
  TIME_OFF_PAGES,
  TIME_OFF_PERSON_LINKS,
  TIME_OFF_QUICKLINKS,
} from './shared/off/time-off.pages';
import { TIME_OFF_TEAM_LINKS } from './shared/off/time-off.team-links';
import {
  SCHEDULE_MENU,
  SCHEDULE_PAGES,
  SCHEDULE_QUICKLINKS,
  SCHEDULE_TEAM_LINKS,
  TEAM_SCHEDULE_PAGES,
  WFM_TEAM_SCHEDULE_PAGES,
} from './shared/schedules/schedule.pages';
import {
  TAVRO_TIMESHEET_PAGES,
  TIMESHEET_MENU,
  TIMESHEET_PAGES,
  TIMESHEET_QUICKLINKS,
  TIMESHEET_TEAM_LINKS,
  TEAM_TIMESHEET_PAGES,
  WFM_TIMESHEET_PAGES,
} from './shared/timesheets/timesheet.pages';
import { WORKFORCE_TIME_OFF_MENU, WORKFORCE_TIME_OFF_PAGES } from './workforce/off/workforce-time-off.pages';
import { AVAILABILITY_MENU, AVAILABILITY_PAGES } from './workforce/schedules/availability/availability.pages';

export { REQUESTS_LIST_PAGE, TEAM_TIME_OFF_PAGE } from './shared/off/time-off.pages';
export { SELMO_TEAM_REQUEST_PAGE } from './selmo/off/selmo-time-off.pages';
export { SELMO_SHIFT_SWAP_REVIEW_PAGE } from './selmo/schedules/swaps/shift-swap.pages';

/**
 * Makes an object with one entry, so that several can be spread into deepLinks. For 'wfm/time-off'
 * it holds that key and a function which imports the module and picks the link of the same name.
 * The import in the type is erased when compiled and loads nothing, yet a path that wfmDeepLinks
 * doesn't have fails to compile.
 */
const wfmLink = (path: keyof (typeof import('./workforce/shared/wfm-deep-links'))['wfmDeepLinks']) => ({
  [path]: () => import('./workforce/shared/wfm-deep-links').then((module) => module.wfmDeepLinks[path]),
});

/**
 * The spreads fix the order of the entries: those of TIME_MENU come first, those of
 * SELMO_STAFF_MENU last. What is imported at the top is part of the first load, so keep the page
 * lists light and leave components to the route modules.
 */
export const timeArea: AppArea = {
  pages: TIME_CLOCK_PAGES,
  menu: [
    ...TIME_MENU,
    ...TIMESHEET_MENU,
    ...SCHEDULE_MENU,
    ...AVAILABILITY_MENU,
    ...TIME_OFF_MENU,
    ...WORKFORCE_TIME_OFF_MENU,
    ...SELMO_STAFF_MENU,
  ],
  quicklinks: [...TIME_QUICKLINKS, ...TIMESHEET_QUICKLINKS, ...SCHEDULE_QUICKLINKS, ...TIME_OFF_QUICKLINKS],
  personLinks: TIME_OFF_PERSON_LINKS,
  teamLinks: [...TIME_OFF_TEAM_LINKS, ...TIMESHEET_TEAM_LINKS, ...SCHEDULE_TEAM_LINKS],
  texts: 'time',
  standingTasks: [
    {
      featureFlags: [flag.QARN_TENANT_HAS_EMBEDDED_APP],
      isOfHost: true,
      // Resolves to the function startOfflinePunch itself; it is not called here.
      load: () => import('./workforce/clock/offline/start-offline-punch').then((module) => module.startOfflinePunch),
    },
  ],
  notifications: SELMO_NOTIFICATIONS,
  // Belongs to TIME_CLOCK_PAGES above, the pages of the area itself.
  loadRoutes: () => import('./shared/clock/time-clock.routes').then((module) => module.TIME_CLOCK_ROUTES),
  deepLinks: { ...wfmLink('wfm/time-off'), ...wfmLink('wfm/timesheets'), ...wfmLink('wfm/schedule') },
  topics: [
    {
      pages: TAVRO_CLOCK_PAGES,
      // These pages are declared beside TIME_CLOCK_PAGES, but have routes of their own.
      loadRoutes: () => import('./tavro/clock/tavro-clock.routes').then((module) => module.TAVRO_CLOCK_ROUTES),
    },
    {
      pages: [...TIMESHEET_PAGES, ...TEAM_TIMESHEET_PAGES],
      // One's own timesheets and those of the team share one route module, so both lists stand in
      // one topic.
      loadRoutes: () => import('./shared/timesheets/timesheet.routes').then((module) => module.TIMESHEET_ROUTES),
    },
    {
      pages: WFM_TIMESHEET_PAGES,
      loadRoutes: () =>
        import('./workforce/timesheets/workforce-timesheets.routes').then((module) => module.WFM_TIMESHEET_ROUTES),
    },
    {
      pages: TAVRO_TIMESHEET_PAGES,
      loadRoutes: () =>
        import('./tavro/timesheets/tavro-timesheets.routes').then((module) => module.TAVRO_TIMESHEET_ROUTES),
    },
    {
      pages: [...SCHEDULE_PAGES, ...TEAM_SCHEDULE_PAGES],
      // Covers one's own and the team's schedule; WFM_TEAM_SCHEDULE_PAGES have a topic of their
      // own further down.
      loadRoutes: () => import('./shared/schedules/schedule.routes').then((module) => module.SCHEDULE_ROUTES),
    },
    {
      pages: AVAILABILITY_PAGES,
      loadRoutes: () =>
        import('./workforce/schedules/availability/availability.routes').then((module) => module.AVAILABILITY_ROUTES),
    },
    {
      pages: WFM_TEAM_SCHEDULE_PAGES,
      loadRoutes: () =>
        import('./workforce/schedules/team/team-schedule-day.routes').then((module) => module.WFM_TEAM_SCHEDULE_ROUTES),
    },
    {
      pages: CORE_TIME_OFF_PAGES,
      loadRoutes: () => import('./core/off/core-time-off.routes').then((module) => module.CORE_TIME_OFF_ROUTES),
    },
    {
      pages: SELMO_SHIFT_SWAP_PAGES,
      loadRoutes: () =>
        import('./selmo/schedules/swaps/shift-swap.routes').then((module) => module.SELMO_SHIFT_SWAP_ROUTES),
    },
    {
      pages: SELMO_STAFF_PAGES,
      loadRoutes: () => import('./selmo/staff/selmo-staff.routes').then((module) => module.SELMO_STAFF_ROUTES),
    },
    {
      pages: SELMO_TEAM_PAGES,
      // The pages are declared with the time off of selmo, while their routes come from its team
      // folder.
      loadRoutes: () => import('./selmo/team/selmo-team.routes').then((module) => module.SELMO_TEAM_ROUTES),
    },
    {
      pages: SELMO_TIME_OFF_PAGES,
      loadRoutes: () => import('./selmo/off/selmo-time-off.routes').then((module) => module.SELMO_TIME_OFF_ROUTES),
    },
    {
      pages: SELMO_TIMESHEET_PAGES,
      loadRoutes: () =>
        import('./selmo/timesheets/selmo-timesheet.routes').then((module) => module.SELMO_TIMESHEET_ROUTES),
    },
    {
      pages: TAVRO_TEAM_PAGES,
      // Declared in the shared time-off pages, yet served by the routes of tavro.
      loadRoutes: () => import('./tavro/team/tavro-team.routes').then((module) => module.TAVRO_TEAM_ROUTES),
    },
    {
      pages: TAVRO_TIME_OFF_PAGES,
      loadRoutes: () => import('./tavro/off/tavro-time-off.routes').then((module) => module.TAVRO_TIME_OFF_ROUTES),
    },
    {
      pages: WORKFORCE_TIME_OFF_PAGES,
      loadRoutes: () =>
        import('./workforce/off/workforce-time-off.routes').then((module) => module.WORKFORCE_TIME_OFF_ROUTES),
    },
    {
      pages: TIME_OFF_PAGES,
      loadRoutes: () => import('./shared/off/time-off.routes').then((module) => module.TIME_OFF_ROUTES),
    },
    {
      pages: TEAM_TIME_OFF_PAGES,
      // The same module as in the topic before, with another export. A module is evaluated once,
      // so the second import costs no second load.
      loadRoutes: () => import('./shared/off/time-off.routes').then((module) => module.TEAM_TIME_OFF_ROUTES),
    },
  ],
};

/** Nobody waits for it: what it brings comes with the timesheets, too. */
export const PREPARE_TEAM_TIMESHEETS = (injector: EnvironmentInjector): void => {
  // The promise is not returned, so a caller can't wait for it. The catch at the end covers a
  // chunk that can't be fetched as well as a failure in prepareTeamTimesheets, and keeps both from
  // becoming unhandled rejections. The injector is passed on because the injection context is gone
  // by the time the import resolves.
  import('./shared/timesheets/prepare-team-timesheets')
    .then((module) => module.prepareTeamTimesheets(injector))
    .catch(() => undefined);
};
