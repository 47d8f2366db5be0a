import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, exhaustMap, map, mergeMap, of } from 'rxjs';
import { InboxStatus } from '../../core/changes/inbox-item';
import { InboxPageItemActionComplete } from '../../core/changes/inbox-item.actions';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { BROADCAST_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { showFailedDecision } from '../failed-decision';
import { itemShownOn } from '../item-slices';
import * as broadcast from './broadcast.state';
import { PXInboxApiService } from './px-inbox-api.service';

/** By the code of the action. */
const DONE: Readonly<Record<string, string>> = {
  ACKNOWLEDGE: 'mobile.broadcast.inbox.acknowledged',
  ARCHIVE: 'mobile.broadcast.inbox.archived',
};

@Injectable()
export class CommunityBroadcastInboxDetailsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(PXInboxApiService);
  private readonly logger = inject(LoggerService);

  readonly inboxDetailsNavigation$ = createEffect(() =>
    itemShownOn(BROADCAST_DETAILS_PAGE).pipe(
      map((selfHref) => broadcast.LoadCommunityBroadcastDetails({ payload: { selfHref } })),
    ),
  );
  /** mergeMap: each message has its own place. */
  readonly loadInboxDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(broadcast.LoadCommunityBroadcastDetails, broadcast.ReloadCommunityBroadcastDetails),
      mergeMap(({ payload: { selfHref } }) =>
        this.api.getCommunityBroadcastItemDetails(selfHref).pipe(
          map((item) => broadcast.LoadCommunityBroadcastDetailsSuccess({ payload: { item } })),
          catchError((error: unknown) =>
            of(broadcast.LoadCommunityBroadcastDetailsFail({ payload: { selfHref, error } })),
          ),
        ),
      ),
    ),
  );

  /** exhaustMap: one tap sends once. */
  readonly submitAction$ = createEffect(() =>
    this.actions$.pipe(
      ofType(broadcast.SubmitCommunityBroadcastAction),
      exhaustMap(({ payload }) =>
        this.api.submitCommunityBroadcastAction(payload.action).pipe(
          map(() => broadcast.SubmitCommunityBroadcastActionSuccess({ payload })),
          catchError((error: unknown) => {
            this.logger.info('CommunityBroadcastInboxDetailsEffects: error submitting action', { error });
            return of(broadcast.SubmitCommunityBroadcastActionFail({ payload: { ...payload, error } }));
          }),
        ),
      ),
    ),
  );
  readonly submitActionSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(broadcast.SubmitCommunityBroadcastActionSuccess),
      mergeMap(({ payload: { item, action } }) => [
        InboxPageItemActionComplete({
          payload: { currentInboxStatus: InboxStatus.Todo, selfHref: item._links.self.href, shouldStayOnPage: false },
        }),
        ShowTranslatedToast({
          payload: {
            id: crypto.randomUUID(),
            translationKey: DONE[action.code] ?? 'pellix.Success',
            type: ToastType.Success,
          },
        }),
      ]),
    ),
  );
  /** The answer may have counted all the same: the message as it is now tells. */
  readonly submitActionFailed$ = createEffect(() =>
    this.actions$.pipe(
      ofType(broadcast.SubmitCommunityBroadcastActionFail),
      mergeMap(({ payload: { item, error } }) => [
        showFailedDecision(error),
        broadcast.ReloadCommunityBroadcastDetails({ payload: { selfHref: item._links.self.href } }),
      ]),
    ),
  );
}
