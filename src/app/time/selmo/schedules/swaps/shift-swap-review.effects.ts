import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { map, mergeMap } from 'rxjs';
import { InboxPageItemActionComplete } from '../../../../core/changes/inbox-item.actions';
import { showFailure } from '../../../../core/errors/toast.actions';
import { navigatedToPage } from '../../../../core/navigation/navigated-to-page';
import { paramsOf } from '../../../../core/navigation/params-of';
import { SELMO_FAILURE, toldOf } from '../../shared/selmo-outcomes';
import { SelmoShiftSwapActions as actions } from '../selmo-schedule.actions';
import { SELMO_SHIFT_SWAP_REVIEW_PAGE } from './shift-swap.pages';

/** A swap that waits for its decision. */
@Injectable()
export class SelmoShiftSwapReviewEffects {
  private readonly actions$ = inject(Actions);

  readonly loadOpenedSwap$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(SELMO_SHIFT_SWAP_REVIEW_PAGE),
      map(paramsOf({ id: Number })),
      // what was known of it may have changed
      mergeMap(({ id: busObjId }) => [actions.clearShiftSwap(), actions.loadShiftSwapById({ payload: { busObjId } })]),
    ),
  );

  /** The inbox asks anew whether the swap still waits; it also leads back to its list. */
  readonly tellDecision$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.decideShiftSwapResponse),
      mergeMap(({ payload: { response, inboxItem, busObjId } }): Action[] => [
        toldOf(response, 'selmo.schedule.shift_swap_action_applied'),
        InboxPageItemActionComplete({ payload: { ...inboxItem, shouldStayOnPage: false } }),
        // who came another way stays here
        ...(inboxItem.selfHref ? [] : [actions.loadShiftSwapById({ payload: { busObjId } })]),
      ]),
    ),
  );
  readonly tellFailedDecision$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.decideShiftSwapFail),
      map(() => showFailure(SELMO_FAILURE)),
    ),
  );
}
