import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, exhaustMap, filter, map, mergeMap, of, tap } from 'rxjs';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { InboxStatus } from '../../core/changes/inbox-item';
import { InboxPageItemActionComplete } from '../../core/changes/inbox-item.actions';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { UNIFIED_INBOX_DETAILS_PAGE } from '../../core/push/inbox-item-source';
import { showFailedDecision } from '../failed-decision';
import { itemShownOn } from '../item-slices';
import { UnifiedInboxApiService } from './unified-inbox-api.service';
import * as unified from './unified.state';

@Injectable()
export class UnifiedInboxDetailsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(UnifiedInboxApiService);
  private readonly opener = inject(OpenUrlWindowService);

  readonly loadOnEntering$ = createEffect(() =>
    itemShownOn(UNIFIED_INBOX_DETAILS_PAGE).pipe(
      map((selfHref) => unified.LoadUnifiedInboxItemDetails({ payload: { selfHref } })),
    ),
  );
  /** mergeMap: each item has its own place. */
  readonly loadDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(unified.LoadUnifiedInboxItemDetails),
      mergeMap(({ payload: { selfHref } }) =>
        this.api.getUnifiedInboxItemDetails(selfHref).pipe(
          map((item) => unified.LoadUnifiedInboxItemDetailsSuccess({ payload: { selfHref, item } })),
          catchError((error: unknown) => of(unified.LoadUnifiedInboxItemDetailsFail({ payload: { selfHref, error } }))),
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
  /** exhaustMap: one tap sends once. */
  readonly performAction$ = createEffect(() =>
    this.actions$.pipe(
      ofType(unified.PerformUnifiedInboxAction),
      filter(({ payload: { action } }) => action.code !== unified.NAVIGATE),
      exhaustMap(({ payload }) =>
        this.api.performUnifiedInboxApiAction(payload.inboxDetailItem, payload.action.code).pipe(
          map(() => unified.PerformUnifiedInboxActionSuccess({ payload })),
          catchError((error: unknown) => of(unified.PerformUnifiedInboxActionFail({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );
  readonly performActionSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(unified.PerformUnifiedInboxActionSuccess),
      mergeMap(({ payload: { inboxDetailItem } }) => [
        InboxPageItemActionComplete({
          payload: {
            currentInboxStatus: InboxStatus.Todo,
            selfHref: inboxDetailItem._links.self.href,
            shouldStayOnPage: false,
          },
        }),
        ShowTranslatedToast({
          payload: { id: crypto.randomUUID(), translationKey: 'pellix.Success', type: ToastType.Success },
        }),
      ]),
    ),
  );
  /** Mostly somebody else was quicker: the item as it is now tells what can still be done. */
  readonly performActionFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(unified.PerformUnifiedInboxActionFail),
      mergeMap(({ payload: { inboxDetailItem, error } }) => [
        showFailedDecision(error),
        unified.LoadUnifiedInboxItemDetails({ payload: { selfHref: inboxDetailItem._links.self.href } }),
      ]),
    ),
  );
}
