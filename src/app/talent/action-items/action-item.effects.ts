import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, mergeMap, of } from 'rxjs';
import { showFailure, toastActions } from '../../core/errors/toast.actions';
import { undoDelete } from './action-item.actions';
import { ActionItemsService } from './action-items.service';

@Injectable()
export class ActionItemEffects {
  private readonly actions$ = inject(Actions);
  private readonly items = inject(ActionItemsService);

  readonly undoDelete$ = createEffect(() =>
    this.actions$.pipe(
      ofType(undoDelete),
      mergeMap(({ payload }) =>
        this.items.undoDelete(payload.id).pipe(
          map(() => toastActions.hide()),
          catchError(() => of(showFailure('mobile.core.error'))),
        ),
      ),
    ),
  );
}
