/*
 * Connects the unified inbox actions with the server and the browser. Entering the details page
 * gives a load action, the load gives a success or a failure, and the reducer stores either under
 * the selfHref. A performed action takes one of two ways by its code: Navigate opens a link, and
 * any other code is sent as a change, after which the item can be loaded again.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, filter, map, of, tap } from 'rxjs';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { Changes } from '../../core/changes/changes.service';
import { InboxStatus } from '../../core/changes/inbox-item';
import { newestOfEach } from '../../core/lists/of-each';
import { UNIFIED_INBOX_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { decidesOn, itemShownOn } from '../item-slices';
import { UnifiedInboxApiService } from './unified-inbox-api.service';
import * as unified from './unified.state';

@Injectable()
export class UnifiedInboxDetailsEffects {
  /**
   * These fields must stay above the effects: createEffect calls its function at once, while the
   * class is being built, and would find them undefined otherwise.
   */
  private readonly actions$ = inject(Actions);
  private readonly api = inject(UnifiedInboxApiService);
  private readonly changes = inject(Changes);
  private readonly opener = inject(OpenUrlWindowService);

  /**
   * Only turns the shown address into a load action, so entering and reloading share the one path
   * through loadDetails$.
   */
  readonly loadOnEntering$ = createEffect(() =>
    itemShownOn(UNIFIED_INBOX_DETAILS_PAGE).pipe(
      map((selfHref) => unified.LoadUnifiedInboxItemDetails({ payload: { selfHref } })),
    ),
  );
  /** Each item has its own place, for which the newest answer counts. */
  readonly loadDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(unified.LoadUnifiedInboxItemDetails),
      newestOfEach(
        ({ payload }) => payload.selfHref,
        ({ payload: { selfHref } }) =>
          this.api.getUnifiedInboxItemDetails(selfHref).pipe(
            map((item) => unified.LoadUnifiedInboxItemDetailsSuccess({ payload: { selfHref, item } })),
            catchError((error: unknown) =>
              of(unified.LoadUnifiedInboxItemDetailsFail({ payload: { selfHref, error } })),
            ),
          ),
      ),
    ),
  );

  /** To the product that the item comes from. */
  readonly followLink$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(unified.PerformUnifiedInboxAction),
        map(({ payload: { action } }) => (action.code === unified.NAVIGATE ? action.url : undefined)),
        filter((url) => /^https?:/i.test(url ?? '')),
        tap((url) => this.opener.openInSystemBrowser(url!)),
      ),
    { dispatch: false },
  );
  /**
   * Describes the change and leaves sending it, the messages and the follow-up actions to Changes.
   */
  readonly performAction$ = this.changes.on(unified.PerformUnifiedInboxAction, ({ payload }) => {
    const { inboxDetailItem, action } = payload;
    // Null means there is nothing to send; followLink$ answers the same action for this code. The
    // two conditions must stay opposite, or an action would be both opened and posted.
    if (action.code === unified.NAVIGATE) return null;
    const selfHref = inboxDetailItem._links.self.href;
    return {
      // A function, so that the request is made when Changes calls it and not when the change is
      // described.
      send: () => this.api.performUnifiedInboxApiAction(inboxDetailItem, action.code),
      saved: 'pellix.Success',
      refused: 'mobile.inbox.genericError',
      lookAt: 'mobile.tabs.inbox',
      inTurnWith: decidesOn(inboxDetailItem),
      // The actions on offer are part of the item, so only a new load can tell what is left to do
      // after the decision.
      loadAnew: () => [unified.LoadUnifiedInboxItemDetails({ payload: { selfHref } })],
      decides: { currentInboxStatus: InboxStatus.Todo, selfHref },
      // Success and failure carry the payload of the decision, so a listener knows which action on
      // which item it was.
      onSaved: () => unified.PerformUnifiedInboxActionSuccess({ payload }),
      onFailed: (error) => unified.PerformUnifiedInboxActionFail({ payload: { ...payload, error } }),
    };
  });
}
