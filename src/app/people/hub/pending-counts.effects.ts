import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { merge, mergeMap, switchMap } from 'rxjs';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { personPageActions } from '../../core/employee-data/people/employee.actions';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PeopleConstants } from '../people-constants';

/** What is shown on which page, and may have been decided since the last visit. */
@Injectable()
export class PendingCountsEffects {
  private readonly actions$ = inject(Actions);
  private readonly rights = inject(PersonRights);

  readonly countPhotos$ = this.count(
    [personPageActions.navigatedToPersonHub, personPageActions.navigatedToPhotoDetails],
    [PeopleConstants.Picture],
  );
  readonly countDocuments$ = this.count([personPageActions.navigatedToPersonHub], [PeopleConstants.Documents]);

  private count(
    arrivals: readonly (
      typeof personPageActions.navigatedToPersonHub | typeof personPageActions.navigatedToPhotoDetails
    )[],
    jobCodes: readonly string[],
  ) {
    return createEffect(() =>
      merge(...arrivals.map((arrival) => this.actions$.pipe(ofType(arrival)))).pipe(
        switchMap(({ payload }) => this.rights.wholeId(payload.id)),
        mergeMap((employeeId) =>
          jobCodes.map((jobCode) => LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode } })),
        ),
      ),
    );
  }
}
