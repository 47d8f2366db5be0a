import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, mergeMap } from 'rxjs';
import { Change } from '../../../../core/changes/change';
import { Changes } from '../../../../core/changes/changes.service';
import { isFreeFor } from '../../../../core/lists/remote-value';
import { navigatedToPage } from '../../../../core/navigation/navigated-to-page';
import { paramsOf } from '../../../../core/navigation/params-of';
import { SelmoValidationResult } from '../../foundation/selmo-error-handler';
import { warningsOf } from '../../shared/selmo-outcomes';
import { SelmoScheduleShiftSwapService } from '../selmo-schedule-shift-swap.service';
import { SelmoShiftSwapActions as actions } from '../selmo-schedule.actions';
import { selectShiftSwapById } from '../selmo-shift-swap.state';
import { SELMO_SHIFT_SWAP_REVIEW_PAGE } from './shift-swap.pages';

/** A swap that waits for its decision. */
@Injectable()
export class SelmoShiftSwapReviewEffects {
  private readonly actions$ = inject(Actions);
  private readonly changes = inject(Changes);
  private readonly service = inject(SelmoScheduleShiftSwapService);
  private readonly opened = inject(Store).selectSignal(selectShiftSwapById);

  readonly loadOpenedSwap$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(SELMO_SHIFT_SWAP_REVIEW_PAGE),
      map(paramsOf({ id: Number })),
      // what was known of it may have changed
      mergeMap(({ id: busObjId }) => [actions.clearShiftSwap(), actions.loadShiftSwapById({ payload: { busObjId } })]),
    ),
  );

  readonly decideShiftSwap$ = this.changes.on(
    actions.decideShiftSwap,
    ({ payload: { decisionRequest, inboxItem } }): Change<SelmoValidationResult> => ({
      send: () => this.service.decideShiftSwap(decisionRequest),
      saved: 'selmo.schedule.shift_swap_action_applied',
      warnings: warningsOf,
      refused: 'mobile.selmo.notSaved',
      lookAt: 'mobile.selmo.schedule.swapRequest',
      loadAnew: () =>
        isFreeFor(this.opened(), String(decisionRequest.busobjId))
          ? [actions.loadShiftSwapById({ payload: { busObjId: decisionRequest.busobjId } })]
          : [],
      decides: inboxItem,
      onSaved: (response) => actions.decideShiftSwapResponse({ payload: { response } }),
      onFailed: (error) => actions.decideShiftSwapFail({ payload: { error } }),
    }),
  );
}
