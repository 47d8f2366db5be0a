import { Injectable, Signal, effect, inject, signal, untracked } from '@angular/core';
import { takeUntil } from 'rxjs';
import { isOfToday } from '../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { shownPage } from '../../core/navigation/shown-page';
import { AuthDataService } from '../../core/session/session';
import { PermissionConfig, PerformancePermissionService } from './performance-permission.service';
import { PerformanceUserService } from './performance-user.service';

const newGroup = () => ({ id: signal<RemoteValue<string>>(notLoaded), isRefused: signal(false) });

/** Who the user is for the performance service, asked once a day for each group of pages and not again by each page. */
@Injectable({ providedIn: 'root' })
class PerformanceAccess {
  private readonly users = inject(PerformanceUserService);
  private readonly permissions = inject(PerformancePermissionService);
  private readonly logger = inject(LoggerService);
  private readonly signedOut$ = inject(AuthDataService).onLogoutOrTenantCleared();
  private readonly groups = new Map<PermissionConfig, ReturnType<typeof newGroup>>();

  constructor() {
    this.signedOut$.subscribe(() => this.groups.forEach(({ id }) => id.set(notLoaded)));
  }

  groupOf(config: PermissionConfig): ReturnType<typeof newGroup> {
    const group = this.groups.get(config) ?? newGroup();
    this.groups.set(config, group);
    return group;
  }

  check(config: PermissionConfig, features: string): void {
    const { id, isRefused } = this.groupOf(config);
    const { value, loading } = id();
    if (loading || (value && isOfToday(id()))) return;
    id.update((state) => startValue(state));
    isRefused.set(false);
    this.permissions
      .currentUserHasPerformancePermissions(config)
      .pipe(takeUntil(this.signedOut$))
      .subscribe({
        next: (mayUse) => {
          const { currentUserId } = this.users;
          if (mayUse && currentUserId) id.update((state) => takeValue(state, currentUserId));
          else {
            id.set(notLoaded);
            isRefused.set(true);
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
 * For a page of the performance service: begins with `start` as soon as the user is known and may see it. Those who may
 * not are led to the page that says so. `features` names it in the log.
 */
export function performanceAccess(
  config: PermissionConfig,
  features: string,
  start: (me: string) => void = () => undefined,
): PageAccess {
  const [access, navigation, isOnPage] = [inject(PerformanceAccess), inject(NavigationService), shownPage()];
  const { id: me, isRefused } = access.groupOf(config);
  effect(() => {
    const { value } = me();
    if (value) untracked(() => start(value));
  });
  // whoever has left the page by then is led away when they come back
  effect(() => {
    const { noAccessPage } = config;
    if (!noAccessPage || !isRefused() || !isOnPage()) return;
    // once: should that page not open, the user is asked whether to try again
    isRefused.set(false);
    untracked(() => navigation.setRootPage(noAccessPage));
  });
  const check = () => access.check(config, features);
  check();
  return { me, check };
}
