/*
 * Turns a refresh of a person's page into a load of that person's pronunciation, provided the
 * right to see it is there, and turns each load into a success or a failure. The two effects meet
 * only through the action stream: what the first one emits, the second one picks up. The rights
 * are checked in the first, so a load dispatched from elsewhere is sent without that check.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, of, switchMap, take } from 'rxjs';
import { personPageActions } from '../../core/employee-data/people/employee.actions';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { newestOfEach } from '../../core/lists/of-each';
import { VIEW_NAME_PRONUNCIATION } from '../profile/profile-rights';
import { NamePronunciationActions as actions } from './name-pronunciation.actions';
import { NamePronunciationService } from './name-pronunciation.service';

@Injectable()
export class NamePronunciationEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(NamePronunciationService);
  private readonly rights = inject(PersonRights);

  /** switchMap: the newest question knows most, and only one person is on the screen. */
  readonly loadOnRefresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(personPageActions.refreshRequested),
      switchMap(({ payload }) => this.rights.wholeId(payload.id)),
      switchMap((id) =>
        this.rights.has(id, VIEW_NAME_PRONUNCIATION).pipe(
          take(1),
          filter(Boolean),
          map(() => actions.load({ payload: { eeid: splitEmployeeId(id).eeid } })),
        ),
      ),
    ),
  );

  /**
   * The error is caught inside the inner stream. Caught further out, it would end the stream of
   * loads itself, while here a failed request becomes an action and later loads are still heard.
   */
  readonly getNamePronunciation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.load),
      newestOfEach(
        ({ payload }) => payload.eeid,
        ({ payload: { eeid } }) =>
          this.service.getNamePronunciation(eeid).pipe(
            map((pronunciation) => actions.loadSuccess({ payload: { eeid, pronunciation } })),
            catchError((error: unknown) => of(actions.loadFail({ payload: { eeid, error } }))),
          ),
      ),
    ),
  );
}
