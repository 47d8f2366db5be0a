import { Injectable, Signal, WritableSignal, effect, inject, signal, untracked } from '@angular/core';
import { takeUntil } from 'rxjs';
import { isOfToday } from '../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { PermissionConfig, PerformancePermissionService } from './performance-permission.service';
import { PerformanceUserService } from './performance-user.service';

/** Who the user is for the performance service, asked once a day for each group of pages and not again by each page. */
@Injectable({ providedIn: 'root' })
class PerformanceAccess {
  private readonly users = inject(PerformanceUserService);
  private readonly permissions = inject(PerformancePermissionService);
  private readonly logger = inject(LoggerService);
  private readonly signedOut$ = inject(AuthDataService).onLogoutOrTenantCleared();
  private readonly ids = new Map<PermissionConfig, WritableSignal<RemoteValue<string>>>();

  constructor() {
    this.signedOut$.subscribe(() => this.ids.forEach((id) => id.set(notLoaded)));
  }

  idFor(config: PermissionConfig): WritableSignal<RemoteValue<string>> {
    const id = this.ids.get(config) ?? signal<RemoteValue<string>>(notLoaded);
    this.ids.set(config, id);
    return id;
  }

  /** Those who may not use the pages are led away. */
  check(config: PermissionConfig, features: string): void {
    const id = this.idFor(config);
    const { value, loading } = id();
    if (loading || (value && isOfToday(id()))) return;
    id.update((state) => startValue(state));
    this.permissions
      .currentUserHasPerformancePermissions(config)
      .pipe(takeUntil(this.signedOut$))
      .subscribe({
        next: (mayUse) => {
          const { currentUserId } = this.users;
          if (mayUse && currentUserId) id.update((state) => takeValue(state, currentUserId));
          else {
            id.set(notLoaded);
            this.logger.debug(`User does not have sufficient permissions to use ${features} features`);
          }
        },
        error: (error: unknown) => id.update((state) => failValue(state, error)),
      });
  }
}

export interface PageAccess {
  /** The user's id at the performance service, once it is known that they may use the page. */
  readonly me: Signal<RemoteValue<string>>;
  readonly check: () => void;
}

/**
 * For a page of the performance service: begins with `start` as soon as the user is known and may see it. `features` names
 * it in the log.
 */
export function performanceAccess(
  config: PermissionConfig,
  features: string,
  start: (me: string) => void = () => undefined,
): PageAccess {
  const access = inject(PerformanceAccess);
  const me = access.idFor(config);
  effect(() => {
    const { value } = me();
    if (value) untracked(() => start(value));
  });
  const check = () => access.check(config, features);
  check();
  return { me, check };
}
