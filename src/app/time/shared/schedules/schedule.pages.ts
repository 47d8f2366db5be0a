/*
 * Describes the schedule pages as data, along with the entries in the menu, the quick links and
 * the team links that lead to them. The page ids tie these together, and `SCHEDULE_ROUTES` names
 * its imports by the same ids. The flags are gathered from the product lists, so a product added
 * there also opens the page to its users.
 */
import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';
import { TeamLink } from '../../../core/pages/person-links';
import { QuicklinkEntry } from '../../../core/pages/quick-link';
import { pageFlagsOf } from '../products/time-pages';
import { EMPLOYEE_SCHEDULE_PAGE, TEAM_SCHEDULE_PAGE } from './schedule-page-ids';
import { EMPLOYEE_SCHEDULE_PRODUCTS, TEAM_SCHEDULE_PRODUCTS } from './schedule-products';

const label = { translationKey: 'mobile.home.schedule' };
const teamLabel = { translationKey: 'mobile.menu.teamSchedule' };
const icon = 'calendar-number-outline';
/**
 * Shared by the page and its team link, so that both ask for the same flags. The page takes the
 * whole object, the link only the list in `hasAny`.
 */
const team = pageFlagsOf(TEAM_SCHEDULE_PRODUCTS);

/** The page on which the products show when the user works. */
export const SCHEDULE_PAGES = [
  {
    id: EMPLOYEE_SCHEDULE_PAGE,
    route: 'schedule',
    featureFlags: pageFlagsOf(EMPLOYEE_SCHEDULE_PRODUCTS),
    label,
    icon,
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

/**
 * `as const satisfies` checks the entries against `PageMetadata` but keeps their ids and routes as
 * literal types, which a plain annotation would widen.
 */
export const TEAM_SCHEDULE_PAGES = [
  {
    id: TEAM_SCHEDULE_PAGE,
    route: 'team/schedule',
    featureFlags: team,
    label: teamLabel,
    icon,
    searchable: true,
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];

/** One day of a team's schedule of the workforce product. */
export const WFM_TEAM_SCHEDULE_PAGES = [
  {
    id: 'WfmScheduleDayPage',
    route: 'team/schedule/day/:dayId',
    featureFlags: pageFlagsOf(TEAM_SCHEDULE_PRODUCTS.filter(({ id }) => id === 'workforce')),
    hub: 'TeamPage',
  },
] as const satisfies readonly PageMetadata[];

/**
 * Names no flags of its own, only the page's id.
 */
export const SCHEDULE_MENU: readonly MenuEntry[] = [
  { id: 'schedule', tags: [AppKind.Pellix], label, icon, pageId: EMPLOYEE_SCHEDULE_PAGE },
];
export const SCHEDULE_QUICKLINKS: readonly QuicklinkEntry[] = [
  {
    id: 'schedule',
    translationKey: label.translationKey,
    icon,
    pageId: EMPLOYEE_SCHEDULE_PAGE,
    defaultOn: false,
  },
];
export const SCHEDULE_TEAM_LINKS: readonly TeamLink[] = [
  { id: TEAM_SCHEDULE_PAGE, label: teamLabel, icon, featureFlags: team.hasAny },
];
