/*
 * Carries broadcasts between the store and the inbox API. Showing the details page leads to a
 * load, a load or reload reads the message, and the answer comes back as a success or fail action.
 * A submitted decision goes through `Changes`, which is given the request, the texts for both
 * outcomes and the actions to dispatch afterwards.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, map, of } from 'rxjs';
import { Changes } from '../../core/changes/changes.service';
import { InboxStatus } from '../../core/changes/inbox-item';
import { newestOfEach } from '../../core/lists/of-each';
import { BROADCAST_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { itemShownOn } from '../item-slices';
import * as broadcast from './broadcast.state';
import { PXInboxApiService } from './px-inbox-api.service';

/** By the code of the action. */
const DONE: Readonly<Record<string, string>> = {
  ACKNOWLEDGE: 'mobile.broadcast.inbox.acknowledged',
  ARCHIVE: 'mobile.broadcast.inbox.archived',
};

/**
 * A failed read becomes a fail action inside the inner stream. Caught further out, the first error
 * would end the effect's own stream and later loads would depend on its being restarted.
 */
@Injectable()
export class CommunityBroadcastInboxDetailsEffects {
  /**
   * These injected fields must stay above the effects: `createEffect` runs its function at once,
   * and `changes.on` is called while the fields are being set.
   */
  private readonly actions$ = inject(Actions);
  private readonly api = inject(PXInboxApiService);
  private readonly changes = inject(Changes);

  readonly inboxDetailsNavigation$ = createEffect(() =>
    itemShownOn(BROADCAST_DETAILS_PAGE).pipe(
      map((selfHref) => broadcast.LoadCommunityBroadcastDetails({ payload: { selfHref } })),
    ),
  );
  /** Each message has its own place, for which the newest answer counts. */
  readonly loadInboxDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(broadcast.LoadCommunityBroadcastDetails, broadcast.ReloadCommunityBroadcastDetails),
      newestOfEach(
        ({ payload }) => payload.selfHref,
        ({ payload: { selfHref } }) =>
          this.api.getCommunityBroadcastItemDetails(selfHref).pipe(
            map((item) => broadcast.LoadCommunityBroadcastDetailsSuccess({ payload: { item } })),
            catchError((error: unknown) =>
              of(broadcast.LoadCommunityBroadcastDetailsFail({ payload: { selfHref, error } })),
            ),
          ),
      ),
    ),
  );

  readonly submitAction$ = this.changes.on(broadcast.SubmitCommunityBroadcastAction, ({ payload }) => {
    // The message's own address, under which the store keeps it. The request goes to a different
    // one, which the action brings along.
    const selfHref = payload.item._links.self.href;
    return {
      // ACKNOWLEDGE and ARCHIVE have texts of their own in `DONE`; any other code gets the general
      // success text.
      send: () => this.api.submitCommunityBroadcastAction(payload.action),
      saved: DONE[payload.action.code] ?? 'pellix.Success',
      refused: 'mobile.inbox.genericError',
      lookAt: 'mobile.tabs.inbox',
      // The reducer ignores the submit actions, so the stored message changes through this reload
      // and not through the outcome.
      loadAnew: () => [broadcast.ReloadCommunityBroadcastDetails({ payload: { selfHref } })],
      decides: { currentInboxStatus: InboxStatus.Todo, selfHref },
      onSaved: () => broadcast.SubmitCommunityBroadcastActionSuccess({ payload }),
      onFailed: (error) => broadcast.SubmitCommunityBroadcastActionFail({ payload: { ...payload, error } }),
    };
  });
}
