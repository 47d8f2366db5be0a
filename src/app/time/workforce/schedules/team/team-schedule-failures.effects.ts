import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map } from 'rxjs';
import { ShowToastMessage, ToastType, showFailure } from '../../../../core/errors/toast.actions';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { teamScheduleActions as actions } from '../schedule.actions';

/** A change that failed is told, wherever the user is by then. */
@Injectable()
export class TeamScheduleFailureEffects {
  private readonly actions$ = inject(Actions);
  private readonly format = inject(TimeAttendanceFormat);

  readonly tellOfFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        actions.addNoteToScheduleDayFail,
        actions.changeScheduleStatusFail,
        actions.copyScheduleFail,
        actions.createScheduleFail,
        actions.deleteShiftFail,
        actions.upsertShiftsFail,
      ),
      map(({ payload: { error } }) => {
        const message = this.format.getErrorMessageTranslated(error, 'SCHED');
        return message
          ? ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } })
          : showFailure('wfm.sched.page.schedule.change.failed');
      }),
    ),
  );
}
