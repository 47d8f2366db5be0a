import { TeamLink } from '../../../core/pages/person-links';
import { TEAM_TIME_OFF_PAGE, TEAM_TIME_OFF_PAGES } from './time-off.pages';

const [{ label, featureFlags }] = TEAM_TIME_OFF_PAGES;

/** By itself: it asks the products, which know the pages. */
export const TIME_OFF_TEAM_LINKS: readonly TeamLink[] = [
  {
    id: TEAM_TIME_OFF_PAGE,
    label,
    icon: 'calendar-outline',
    featureFlags: featureFlags.hasAny,
    smartLabel: () => import('../products/team-smart-label').then((module) => module.teamSmartLabel),
  },
];
