import { EnvironmentInjector, Injector, createEnvironmentInjector } from '@angular/core';
import { EffectSources } from '@ngrx/effects';
import { HostTenantEffects } from '../../auth/tenant/host-tenant.effects';
import { providePush } from '../../core/push/provide-push';
import { HostNavigation } from './host-navigation.service';
import { HostSession } from './host-session.service';
import { HostShortcutsSync } from './host-shortcuts.service';
import { QuillonMenuService } from './quillon-menu.service';

/** What the app does for the host beside its own start. A browser and the app's own shell never download it. */
export function startHostMode(injector: Injector): void {
  injector.get(QuillonMenuService).init();
  injector.get(HostNavigation).start();
  injector.get(HostSession).start();
  injector.get(HostShortcutsSync).start();
  // also for those who never open its settings: the gateway has to know the device
  createEnvironmentInjector([providePush()], injector.get(EnvironmentInjector));
  injector.get(EffectSources).addEffects(injector.get(HostTenantEffects));
}
