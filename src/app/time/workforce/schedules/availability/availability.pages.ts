import { FeatureFlagDirectory as flag } from '../../../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../../../core/pages/menu-entry';
import { PageMetadata } from '../../../../core/pages/page-metadata';

export const AVAILABILITY_PAGE = 'WfmAvailabilityPage';

const label = { translationKey: 'wfm.sched.page.availability' };
const icon = 'calendar-outline';

/** When the user can work. */
export const AVAILABILITY_PAGES = [
  {
    id: AVAILABILITY_PAGE,
    route: 'schedule/availability',
    featureFlags: { required: [flag.WFM_MYSELF_TEAM_SCHEDULE_VIEW] },
    label,
    icon,
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

export const AVAILABILITY_MENU: readonly MenuEntry[] = [
  { id: 'schedule-availability', tags: [AppKind.Pellix], label, icon, pageId: AVAILABILITY_PAGE },
];
