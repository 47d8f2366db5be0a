import { Injectable, Injector, inject } from '@angular/core';
import { Observable, catchError, combineLatest, defer, map, of, shareReplay, startWith, switchMap } from 'rxjs';
import { LoggerService } from '../../core/logging/logger.service';
import { PERSON_ACTIONS, PersonAction, PersonActionProvider, PersonActionSource } from '../../core/pages/person-links';

/** What the areas offer to do with a person. */
@Injectable({ providedIn: 'root' })
export class PersonActionsService implements PersonActionProvider {
  private readonly injector = inject(Injector);
  private readonly logger = inject(LoggerService);
  private readonly sources = (inject(PERSON_ACTIONS, { optional: true }) ?? [])
    .flat()
    .sort((one, other) => Number(one.isLast ?? false) - Number(other.isLast ?? false));

  getActions(employeeId: string): Observable<readonly PersonAction[]> {
    if (this.sources.length === 0) return of([]);
    return combineLatest(this.sources.map((source) => this.actionsOf(source, employeeId))).pipe(
      map((lists) => lists.flat()),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  /** Those of one area don't wait for another, nor fail with it. */
  private actionsOf({ load }: PersonActionSource, employeeId: string): Observable<readonly PersonAction[]> {
    return defer(load).pipe(
      switchMap((provider) => this.injector.get(provider).getActions(employeeId)),
      catchError((error: unknown) => {
        this.logger.warn('PersonActionsService: the actions of an area are missing.', { error });
        return of([]);
      }),
      startWith([]),
    );
  }
}
