import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, exhaustMap, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { InboxStatus } from '../../../core/changes/inbox-item';
import { InboxPageReloadItems } from '../../../core/changes/inbox-item.actions';
import { WorkflowSubmitService, handleWorkflowResponse } from '../../../core/changes/workflow-submit.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { ShowToastMessage, ShowTranslatedToast, ToastType } from '../../../core/errors/toast.actions';
import { isOfToday } from '../../../core/lists/kept-day';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { CORE_ACCRUALS_PAGE, TIME_OFF_PAGE } from '../../shared/off/time-off.pages';
import { showFailedRequest } from '../../shared/products/failed-request';
import { CorePtoService } from './core-pto.service';
import { CorePtoRefusal } from './core-time-off.model';
import * as core from './core-time-off.state';

export const CORE_REQUEST_FORM = 'core-time-off-request';

@Injectable()
export class CoreTimeOffHubEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(CorePtoService);

  /** A balance of another day isn't today's. */
  readonly refreshOfAnotherDay$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TIME_OFF_PAGE),
      concatLatestFrom(() => this.store.select(core.selectCorePtoPlans)),
      filter(([, plans]) => plans.value !== null && !isOfToday(plans)),
      map(() => core.LoadCorePtoSummary({ payload: { noCache: false } })),
    ),
  );
  /** switchMap, here and below: the newest answer counts. */
  readonly loadSummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoSummary),
      switchMap(({ payload: { noCache } }) =>
        this.api.getSummary(noCache).pipe(
          map((payload) => core.LoadCorePtoSummarySuccess({ payload })),
          catchError((payload: unknown) => of(core.LoadCorePtoSummaryFail({ payload }))),
        ),
      ),
    ),
  );
  readonly loadSummarySuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoSummarySuccess),
      mergeMap(({ payload: { pendingRequests, plans } }) => [
        core.LoadCorePtoPendingCountSuccess({ payload: pendingRequests }),
        core.LoadCorePtoPlansSuccess({ payload: plans }),
      ]),
    ),
  );
  readonly loadPlans$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoPlans),
      switchMap(() =>
        this.api.getPlans().pipe(
          map((payload) => core.LoadCorePtoPlansSuccess({ payload })),
          catchError((payload: unknown) => of(core.LoadCorePtoPlansFail({ payload }))),
        ),
      ),
    ),
  );
}

@Injectable()
export class CoreTimeOffAccrualsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(CorePtoService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  readonly accrualsPageChange$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(CORE_ACCRUALS_PAGE),
      map(({ queryParams }) => core.LoadAccruals({ planCode: (queryParams['planCode'] as string) || null })),
    ),
  );
  readonly userLoadAccruals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadAccruals),
      concatLatestFrom(({ planCode }) => this.store.select(core.getCoreTimeOffAccruals(planCode))),
      map(([{ planCode }, accruals]) =>
        accruals.ids.length > 0 && isOfToday(accruals)
          ? core.NoActionRequired({
              reason: `Store already contains accrual items. [planCode: '${planCode ?? ''}']`,
            })
          : this.page(1, planCode),
      ),
    ),
  );
  readonly userLoadMoreAccruals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadMoreAccruals),
      concatLatestFrom(({ planCode }) => this.store.select(core.getCoreTimeOffAccruals(planCode))),
      map(([{ planCode }, { hasMore, page }]) =>
        hasMore
          ? this.page(page + 1, planCode)
          : core.NoActionRequired({ reason: `No more pages exist for PTO accruals. [planCode: '${planCode ?? ''}']` }),
      ),
    ),
  );
  readonly userRefreshAccruals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.RefreshAccruals),
      map(({ payload }) => this.page(1, payload.planCode)),
    ),
  );
  /** mergeMap: each filter has a list of its own. */
  readonly apiLoadAccrualsPage$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadAccrualsPage),
      mergeMap(({ payload }) =>
        this.api.getAccruals(payload.pageNumber, payload.pageSize, payload.planCode).pipe(
          map((items) => core.LoadAccrualsPageSuccess({ payload: { ...payload, items } })),
          catchError((error: unknown) => of(core.LoadAccrualsPageFail({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );

  private page(pageNumber: number, planCode?: string | null) {
    return core.LoadAccrualsPage({ payload: { pageNumber, pageSize: this.pageSize, planCode } });
  }
}

@Injectable()
export class CoreTimeOffRequestsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(CorePtoService);
  private readonly workflow = inject(WorkflowSubmitService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  readonly loadMoreRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadMoreCorePtoRequests),
      concatLatestFrom(() => this.store.select(core.coreRequests.nextPage)),
      map(([{ payload }, page]) => core.LoadCorePtoRequests({ payload: { ...payload, page } })),
    ),
  );
  readonly loadTimeOffRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoRequests),
      switchMap(({ payload }) =>
        this.api.getRequests(payload.page, this.pageSize, payload.planCode).pipe(
          map((requests) => {
            const hasMore = requests.length === this.pageSize;
            return core.LoadCorePtoRequestsSuccess({ payload: { ...payload, requests, hasMore } });
          }),
          catchError((error: unknown) => of(core.LoadCorePtoRequestsFail({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );
  /** exhaustMap: a second tap sends nothing. */
  readonly createTimeOffRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.CreateCorePtoRequest),
      exhaustMap(({ request }) =>
        this.workflow
          .submit((approvers) => this.api.createTimeOffRequest(request, approvers))
          .pipe(
            handleWorkflowResponse({
              onSuccess: () => core.CreateCorePtoRequestSuccess({ payload: { isPending: false } }),
              onPending: () => core.CreateCorePtoRequestSuccess({ payload: { isPending: true } }),
              onFail: (error) => core.CreateCorePtoRequestFail({ payload: { error } }),
              onWithdrawn: () => core.CreateCorePtoRequestCancel(),
            }),
          ),
      ),
    ),
  );
  readonly showSuccessToast$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.CreateCorePtoRequestSuccess),
      map(({ payload: { isPending } }) => {
        const translationKey = isPending
          ? 'mobile.core.successfullySubmittedRequest'
          : 'mobile.time.timeoff.requestSubmitted';
        return ShowTranslatedToast({ payload: { id: crypto.randomUUID(), translationKey, type: ToastType.Success } });
      }),
    ),
  );
  readonly refreshAfterRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.CreateCorePtoRequestSuccess, core.CreateCorePtoRequestFail),
      mergeMap(() => [
        core.LoadCorePtoSummary({ payload: { noCache: true } }),
        core.LoadCorePtoRequests({ payload: { page: 1 } }),
      ]),
    ),
  );
  /** What waits for approval stands in the inbox, too. */
  readonly refreshPendingRequestsAndWaitingInbox$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.CreateCorePtoRequestSuccess),
      filter(({ payload }) => payload.isPending),
      map(() => InboxPageReloadItems({ payload: { status: InboxStatus.Waiting } })),
    ),
  );
  /** One word for each failure: the server's own where it is meant for the user. */
  readonly createTimeOffRequestFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.CreateCorePtoRequestFail),
      map(({ payload }) => {
        const { shouldDisplay, message } = (payload.error ?? {}) as CorePtoRefusal;
        return shouldDisplay && message
          ? ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } })
          : showFailedRequest(payload.error, 'mobile.core.error');
      }),
    ),
  );
}

export const coreTimeOffEffects = [CoreTimeOffHubEffects, CoreTimeOffAccrualsEffects, CoreTimeOffRequestsEffects];
