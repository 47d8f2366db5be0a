import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { Observable, catchError, concatMap, mergeMap, of } from 'rxjs';
import { showFailure } from '../../../core/errors/toast.actions';
import { LoggerService } from '../../../core/logging/logger.service';
import { availabilityActions as actions } from './availability.actions';
import { WfmAvailabilityService } from './schedule-clients';

@Injectable()
export class WfmAvailabilityEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(WfmAvailabilityService);
  private readonly logger = inject(LoggerService);

  readonly create$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.wfmCreateAvailability),
      concatMap(({ payload: { availabilityRequest } }) => this.saved(this.api.createAvailability(availabilityRequest))),
    ),
  );
  readonly update$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.wfmUpdateAvailability),
      concatMap(({ payload: { id, availabilityRequest } }) =>
        this.saved(this.api.updateAvailability(id, availabilityRequest)),
      ),
    ),
  );

  private saved(request: Observable<unknown>): Observable<Action> {
    return request.pipe(
      mergeMap(() => [actions.wfmSaveAvailabilitySuccess(), actions.loadAvailabilities()]),
      catchError((error: unknown) => {
        this.logger.info('Unable to save the availability', { error });
        return of(
          actions.wfmSaveAvailabilityFail({ payload: { error } }),
          showFailure('wfm.sched.mobile.page.availability.notification.failure'),
        );
      }),
    );
  }
}
