import { Injectable, Signal, effect, inject, signal, untracked } from '@angular/core';
import { takeUntil } from 'rxjs';
import { isOfToday } from '../../core/lists/kept-day';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { PerformancePermissionService, checkInPermissionsConfig } from '../performance/performance-permission.service';
import { PerformanceUserService } from '../performance/performance-user.service';

/** Who the user is for the performance service, asked once a day and not again by each page. */
@Injectable({ providedIn: 'root' })
class CheckInUser {
  private readonly users = inject(PerformanceUserService);
  private readonly permissions = inject(PerformancePermissionService);
  private readonly logger = inject(LoggerService);
  private readonly signedOut$ = inject(AuthDataService).onLogoutOrTenantCleared();

  readonly id = signal<RemoteValue<string>>(notLoaded);

  constructor() {
    this.signedOut$.subscribe(() => this.id.set(notLoaded));
  }

  /** Those who may not hold check-ins are led away. */
  check(features: string): void {
    const { value, loading } = this.id();
    if (loading || (value && isOfToday(this.id()))) return;
    this.id.update((state) => startValue(state));
    this.permissions
      .currentUserHasPerformancePermissions(checkInPermissionsConfig)
      .pipe(takeUntil(this.signedOut$))
      .subscribe({
        next: (mayUse) => {
          const { currentUserId } = this.users;
          if (mayUse && currentUserId) this.id.update((state) => takeValue(state, currentUserId));
          else {
            this.id.set(notLoaded);
            this.logger.debug(`User does not have sufficient permissions to use ${features} features`);
          }
        },
        error: (error: unknown) => this.id.update((state) => failValue(state, error)),
      });
  }
}

interface CheckInAccess {
  /** The user's id at the performance service, once it is known that they may use it. */
  readonly me: Signal<RemoteValue<string>>;
  readonly check: () => void;
}

/**
 * For a page of the check-ins: begins with `start` as soon as the user is known and may see it. `features` names it in the
 * log.
 */
export function checkInAccess(features: string, start: (me: string) => void): CheckInAccess {
  const user = inject(CheckInUser);
  effect(() => {
    const { value } = user.id();
    if (value) untracked(() => start(value));
  });
  const check = () => user.check(features);
  check();
  return { me: user.id, check };
}
