import { inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, of } from 'rxjs';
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
  readonly hasPermissions = signal(false);

  load(): void {
    this.person.update((state) => startValue(state));
    this.users.getPerson(this.id).subscribe({
      next: (person) => this.person.update((state) => takeValue(state, person)),
      error: (error: unknown) => this.person.update((state) => failValue(state, error)),
    });
    // without an answer the page only shows what there is
    this.permissions
      .userHasPerformancePermissions(this.id, checkInPermissionsOnlyConfig)
      .pipe(catchError(() => of(false)))
      .subscribe((mayUse) => this.hasPermissions.set(mayUse));
  }
}
