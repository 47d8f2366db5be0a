import { PublicWebsiteService } from '../../core/browser/public-website.service';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { AuthDataService } from '../../core/session/session';

/** The fixed links at the end of the menu. */
export const SYSTEM_LINKS: readonly MenuEntry[] = [
  {
    id: 'privacy',
    tags: [AppKind.SystemLink],
    label: { translationKey: 'mobile.settings.privacyNotice' },
    icon: 'lock-closed-outline',
    isExternal: true,
    action: (injector) => injector.get(PublicWebsiteService).open('/privacy'),
  },
  {
    id: 'sign-out',
    tags: [AppKind.SystemLink],
    label: { translationKey: 'pellix.LogSpaceOut' },
    icon: 'log-out-outline',
    action: (injector) => injector.get(AuthDataService).logout(),
  },
];
