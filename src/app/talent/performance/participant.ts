import { WritableSignal, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable } from 'rxjs';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';
import { PerformancePermissionService, checkInPermissionsOnlyConfig } from './performance-permission.service';
import { PerformanceUserService } from './performance-user.service';
import { PerformancePerson } from './performance.model';

/** The person whom the page's address names, and whether check-ins are open to them. */
export class Participant {
  private readonly users = inject(PerformanceUserService);
  private readonly permissions = inject(PerformancePermissionService);

  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('participantId') ?? '';
  readonly person = signal<RemoteValue<PerformancePerson>>(notLoaded);
  private readonly mayUse = signal<RemoteValue<boolean>>(notLoaded);
  /** Without an answer the page only shows what there is. */
  readonly hasPermissions = computed(() => this.mayUse().value ?? false);

  /** Part of every refresh: asks for what isn't known yet. */
  load(): void {
    this.ask(this.person, () => this.users.getPerson(this.id));
    this.ask(this.mayUse, () => this.permissions.userHasPerformancePermissions(this.id, checkInPermissionsOnlyConfig));
  }

  private ask<T>(state: WritableSignal<RemoteValue<T>>, answer: () => Observable<T>): void {
    if (state().loading || state().value !== null) return;
    state.update((before) => startValue(before));
    answer().subscribe({
      next: (value) => state.update((before) => takeValue(before, value)),
      error: (error: unknown) => state.update((before) => failValue(before, error)),
    });
  }
}
