import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of, switchMap } from 'rxjs';
import { EditProfileSuccess } from '../profile/edit-profile.actions';
import { NamePronunciationActions as actions } from './name-pronunciation.actions';
import { NamePronunciationService } from './name-pronunciation.service';

@Injectable()
export class NamePronunciationEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(NamePronunciationService);

  /** switchMap: the newest question knows most, and only one person is on the screen. */
  readonly getNamePronunciation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.load),
      switchMap(({ payload: { eeid } }) =>
        this.service.getNamePronunciation(eeid).pipe(
          map((pronunciation) => actions.loadSuccess({ payload: { eeid, pronunciation } })),
          catchError((error: unknown) => of(actions.loadFail({ payload: { eeid, error } }))),
        ),
      ),
    ),
  );

  readonly loadAfterChange$ = createEffect(() =>
    this.actions$.pipe(
      ofType(EditProfileSuccess),
      map(({ payload: { profile } }) => actions.load({ payload: { eeid: profile.eeid } })),
    ),
  );
}
