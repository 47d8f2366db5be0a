import { Injector } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { AuthDataService } from '../../core/session/session';

/** The fixed links at the end of the menu. */
export const SYSTEM_LINKS: readonly MenuEntry[] = [
  {
    id: 'privacy-policy',
    tags: [AppKind.SystemLink],
    label: { translationKey: 'mobile.settings.privacyNotice' },
    icon: 'shield-checkmark-outline',
    isExternal: true,
    action: openPrivacyPolicy,
  },
  {
    id: 'sign-out',
    tags: [AppKind.SystemLink],
    label: { translationKey: 'pellix.LogSpaceOut' },
    icon: 'log-out-outline',
    action: (injector) => injector.get(AuthDataService).logout(),
  },
];

function openPrivacyPolicy(injector: Injector): void {
  const browser = injector.get(OpenUrlWindowService);
  injector
    .get(RuntimeAppConfigService)
    .get('publicSiteUrl')
    .subscribe((url) => browser.openInSystemBrowser(`${url ?? injector.get(ENVIRONMENT).publicSiteUrl}/privacy`));
}
