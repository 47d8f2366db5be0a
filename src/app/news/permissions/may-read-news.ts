import { Signal, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { runningInQuillon } from '../../core/session/session';
import { kelqRenderStyle } from '../../ui-kit/kelq-page/kelq-services';
import { NEWS_RERID, WebPermissionFeatureFlagsDataService, WebPermissionsService } from './web-permissions.service';

/**
 * Inside a web page of the suite its own authorization has a say too. It takes the news away only when it says so: an
 * answer that doesn't come leaves it at the flags. Call it where `inject` works.
 */
export function mayReadNews(): Signal<boolean> {
  const isEmbedded = toSignal(inject(kelqRenderStyle).isEmbedded$, { initialValue: false });
  if (!isEmbedded() || inject(runningInQuillon)) return signal(true);
  const permissions = inject(WebPermissionsService);
  permissions.loadPermissions([NEWS_RERID]);
  const mayRead$ = combineLatest([
    permissions.getPermissions$(),
    inject(WebPermissionFeatureFlagsDataService).getQualifiedFeatureFlagValueByEmployeeId$(
      '',
      flag.CORE_NEWS_INFORMATION_VIEW,
    ),
  ]).pipe(map(([features, mayRead]) => mayRead || !features.some(({ rerId }) => rerId === NEWS_RERID)));
  return toSignal(mayRead$, { initialValue: true });
}
