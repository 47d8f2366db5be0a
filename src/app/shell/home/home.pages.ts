import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

const label = { translationKey: 'pellix.HomePageShort' };
const icon = 'home-outline';

export const HOME_PAGES = [
  {
    id: HOME_PAGE,
    route: 'home',
    // for everybody; the menu leaves out a page that doesn't say so
    featureFlags: { required: [] },
    label,
    icon,
    tabOrder: 0,
  },
] as const satisfies readonly PageMetadata[];

export const HOME_MENU: readonly MenuEntry[] = [{ id: 'home', tags: [AppKind.Pellix], label, icon, pageId: HOME_PAGE }];
