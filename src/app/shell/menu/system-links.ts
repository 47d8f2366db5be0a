import { AuthDataService } from '../../core/session/session';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';

/** The fixed links at the end of the menu. */
export const SYSTEM_LINKS: readonly MenuEntry[] = [
  {
    id: 'sign-out',
    tags: [AppKind.SystemLink],
    label: { translationKey: 'pellix.LogSpaceOut' },
    icon: 'log-out-outline',
    action: (injector) => injector.get(AuthDataService).logout(),
  },
];
