import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../../core/pages/menu-entry';
import { PageMetadata } from '../../../core/pages/page-metadata';

export const SELMO_MY_STAFF_PAGE = 'SelmoMyStaffPage';

const label = { translationKey: 'mobile.menu.myStaff' };
const icon = 'people-outline';

export const SELMO_STAFF_PAGES = [
  {
    id: SELMO_MY_STAFF_PAGE,
    route: 'time/my-staff',
    featureFlags: { required: [flag.SELMO_TEAM_STAFF_VIEW] },
    label,
    icon,
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

export const SELMO_STAFF_MENU: readonly MenuEntry[] = [
  { id: 'my-staff', tags: [AppKind.Pellix], label, icon, pageId: SELMO_MY_STAFF_PAGE },
];
