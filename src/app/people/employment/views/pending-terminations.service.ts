import { Injectable, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { EMPTY, Observable, filter, startWith, switchMap } from 'rxjs';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { VIEW_TERMINATION } from '../employment-rights';
import { TerminationDecided } from '../job-data/employment.actions';
import { PendingRequestsCount, PendingRequestsCounterService } from '../job-data/pending-requests-counter.service';

/** Requests to end somebody's employment that wait: whoever doesn't see them sends another one. */
@Injectable({ providedIn: 'root' })
export class PendingTerminationsService {
  private readonly actions$ = inject(Actions);
  private readonly rights = inject(PersonRights);
  private readonly counter = inject(PendingRequestsCounterService);

  /** Now and after each new request. A count that couldn't be had leaves the one before. */
  of(id: string): Observable<Partial<PendingRequestsCount>> {
    return this.rights.has(id, VIEW_TERMINATION).pipe(
      switchMap((canView) =>
        canView
          ? this.actions$.pipe(
              ofType(TerminationDecided),
              filter(({ payload }) => payload.id === id),
              startWith(null),
              switchMap(() => this.counter.getPendingTerminationRequestsCount(id)),
            )
          : EMPTY,
      ),
      filter(({ error }) => !error),
    );
  }
}
