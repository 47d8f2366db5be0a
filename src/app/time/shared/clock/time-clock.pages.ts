/*
 * Declares the pages around the time clock, the flags that open them, and their entries in the
 * menu and among the quick links. The order of CLOCK_FLAGS matters: ShownClock takes the first key
 * whose flag the user has, so selmo goes before tavro, and tavro before workforce.
 */
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';
import { QuicklinkEntry } from '../../../core/pages/quick-link';

export const TIME_CLOCK_PAGE = 'TimeClockPage';
export const TIME_CLOCK_PUNCH_DETAIL_PAGE = 'TimeClockPunchDetailPage';
export const TIME_CLOCK_RECENT_ACTIVITY_PAGE = 'TimeClockRecentActivityPage';

const label = { translationKey: 'mobile.home.timeClock' };
const icon = 'stopwatch-outline';
const punches = { hasAny: [flag.TAVRO_MYSELF_PUNCH_VIEW] };
/** Each product has its clock; one page shows the first that the user has. */
export const CLOCK_FLAGS = {
  selmo: flag.SELMO_MYSELF_MOBILE_CLOCK_VIEW,
  tavro: flag.TAVRO_MYSELF_PUNCH_VIEW,
  workforce: flag.WFM_MYSELF_MOBILE_CLOCK_VIEW,
} as const;

/**
 * One clock flag of the three is enough to open the page. The const assertion keeps the ids as
 * literal types while the shape is still checked.
 */
export const TIME_CLOCK_PAGES = [
  {
    id: TIME_CLOCK_PAGE,
    route: 'time/clock',
    featureFlags: { hasAny: Object.values(CLOCK_FLAGS) },
    label,
    icon,
    searchable: true,
    searchKeywords: [{ translationKey: 'mobile.punch.keyword.punch' }],
  },
] as const satisfies readonly PageMetadata[];

/**
 * These need the Tavro flag itself: a user with only another product's clock gets the clock page
 * but not these two.
 */
export const TAVRO_CLOCK_PAGES = [
  {
    id: TIME_CLOCK_RECENT_ACTIVITY_PAGE,
    route: 'time/recent-activity',
    featureFlags: punches,
    hub: TIME_CLOCK_PAGE,
  },
  { id: TIME_CLOCK_PUNCH_DETAIL_PAGE, route: 'time/clock/:id', featureFlags: punches, hub: TIME_CLOCK_PAGE },
] as const satisfies readonly PageMetadata[];

export const TIME_MENU: readonly MenuEntry[] = [
  { id: 'time-clock', tags: [AppKind.Pellix], label, icon, pageId: TIME_CLOCK_PAGE },
];
export const TIME_QUICKLINKS: readonly QuicklinkEntry[] = [
  { id: 'time-clock', translationKey: label.translationKey, icon, pageId: TIME_CLOCK_PAGE, defaultOn: true },
];
