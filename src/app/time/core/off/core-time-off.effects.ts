/*
 * Turns time-off actions into server calls and their answers back into actions, for balances and
 * the count of pending requests, for accruals, for the list of requests and for a new request. No
 * loaded data is kept here: where a decision depends on what is already there, the store is read
 * beside the action. Loads begin with a page visit, a completed inbox action, a refresh or another
 * effect. The classes lean on each other: the hub's refresh dispatches actions that the accruals
 * and requests classes answer, so the three belong together.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { Words } from '../../../core/changes/change';
import { refusalOf } from '../../../core/changes/change-toasts';
import { Changes } from '../../../core/changes/changes.service';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { isOfToday } from '../../../core/lists/kept-day';
import { newestOfEach } from '../../../core/lists/of-each';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { runLoads } from '../../shared/run-loads';
import { CORE_ACCRUALS_PAGE, TIME_OFF_PAGE } from '../../shared/off/time-off.pages';
import { CorePtoService } from './core-pto.service';
import { CorePtoRefusal } from './core-time-off.model';
import * as core from './core-time-off.state';

@Injectable()
export class CoreTimeOffHubEffects {
  private readonly actions$ = inject<Actions>(Actions);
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
  /** Something of one's own was taken back in the inbox, or decided: its address doesn't tell whether it was time off. */
  readonly refreshAfterInbox$ = createEffect(() =>
    this.actions$.pipe(
      ofType(InboxPageItemActionComplete),
      concatLatestFrom(() => this.store.select(core.selectCorePtoPendingCount)),
      filter(([{ payload }, count]) => !!payload.selfHref && !!count),
      mergeMap(() => [
        core.LoadCorePtoSummary({ payload: { noCache: true } }),
        core.LoadCorePtoRequests({ payload: { page: 1 } }),
      ]),
    ),
  );
  /**
   * Each load is listed with its success and its failure, since either one ends it.
   * RefreshAccruals has no answer of its own: userRefreshAccruals$ turns it into LoadAccrualsPage
   * for page 1, so the ends named here are those of the page.
   */
  readonly refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.RefreshCoreTimeOff),
      switchMap(() =>
        runLoads(
          this.actions$,
          [
            {
              begin: core.LoadCorePtoSummary({ payload: { noCache: true } }),
              ends: [core.LoadCorePtoSummarySuccess, core.LoadCorePtoSummaryFail],
            },
            {
              begin: core.LoadCorePtoRequests({ payload: { page: 1 } }),
              ends: [core.LoadCorePtoRequestsSuccess, core.LoadCorePtoRequestsFail],
            },
            {
              begin: core.RefreshAccruals({ payload: {} }),
              ends: [core.LoadAccrualsPageSuccess, core.LoadAccrualsPageFail],
            },
          ],
          core.RefreshCoreTimeOffComplete(),
        ),
      ),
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
  /**
   * One summary answer is split in two. The plans go on as the same success action that loadPlans$
   * yields, so they reach the state the same way from either call. The count is what
   * refreshAfterInbox$ reads later.
   */
  readonly loadSummarySuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoSummarySuccess),
      mergeMap(({ payload: { pendingRequests, plans } }) => [
        core.LoadCorePtoPendingCountSuccess({ payload: pendingRequests }),
        core.LoadCorePtoPlansSuccess({ payload: plans }),
      ]),
    ),
  );
  /**
   * Fetches the plans without the pending count. catchError sits in the inner pipe, so a failed
   * call ends only itself and the effect still hears the next action.
   */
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

/**
 * Three ways lead to one load: LoadAccruals may settle for what the store holds, LoadMoreAccruals
 * goes on after the stored page, and RefreshAccruals asks in any case. They meet in page(), and
 * apiLoadAccrualsPage$ alone calls the server.
 */
@Injectable()
export class CoreTimeOffAccrualsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(CorePtoService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /**
   * A missing or empty planCode in the address becomes null, which stands for no filter:
   * ?planCode=VAC gives 'VAC', ?planCode= gives null.
   */
  readonly accrualsPageChange$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(CORE_ACCRUALS_PAGE),
      map(({ queryParams }) => core.LoadAccruals({ planCode: (queryParams['planCode'] as string) || null })),
    ),
  );
  /**
   * Asks for page 1 unless that list is loading or already has items of today. Items kept since
   * yesterday are fetched anew, and so is an empty list, even if it was today's answer. The effect
   * dispatches whatever it emits, so doing nothing needs an action too.
   */
  readonly userLoadAccruals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadAccruals),
      concatLatestFrom(({ planCode }) => this.store.select(core.getCoreTimeOffAccruals(planCode))),
      map(([{ planCode }, accruals]) =>
        accruals.loading || (accruals.ids.length > 0 && isOfToday(accruals))
          ? core.NoActionRequired({
              reason: `Store already contains accrual items. [planCode: '${planCode ?? ''}']`,
            })
          : this.page(1, planCode),
      ),
    ),
  );
  /**
   * The next page is counted from the list of the same plan: with page 2 in the store, page 3 is
   * asked for. Without hasMore no call is made.
   */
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
  /**
   * Doesn't look at the store, so a list of today is fetched again as well. The hub's refresh$
   * sends an empty payload, which means the list without a plan.
   */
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

  /**
   * The page size travels in the action and comes back with the answer, because
   * apiLoadAccrualsPage$ spreads the payload into both success and failure.
   */
  private page(pageNumber: number, planCode?: string | null) {
    return core.LoadAccrualsPage({ payload: { pageNumber, pageSize: this.pageSize, planCode } });
  }
}

@Injectable()
export class CoreTimeOffRequestsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(CorePtoService);
  private readonly changes = inject(Changes);
  /**
   * Both the limit sent to the server and the measure for hasMore, so the two must stay the same
   * number.
   */
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /**
   * The payload is passed on with its planCode, so the next page is asked for with the filter
   * whose page was read. hasMore isn't consulted here.
   */
  readonly loadMoreRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadMoreCorePtoRequests),
      concatLatestFrom(({ payload }) => this.store.select(core.coreRequestsOf(payload.planCode))),
      map(([{ payload }, { page }]) => core.LoadCorePtoRequests({ payload: { ...payload, page: page + 1 } })),
    ),
  );
  /** Each filter has a list of its own, for which the newest answer counts. */
  readonly loadTimeOffRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(core.LoadCorePtoRequests),
      newestOfEach(
        ({ payload }) => payload.planCode ?? '',
        ({ payload }) =>
          this.api.getRequests(payload.page, this.pageSize, payload.planCode).pipe(
            map((requests) => {
              // A full page is taken as a sign of more. With a size of 30, 12 requests end the
              // list; exactly 30 lead to one further call, whose empty answer then sets hasMore to
              // false.
              const hasMore = requests.length === this.pageSize;
              return core.LoadCorePtoRequestsSuccess({ payload: { ...payload, requests, hasMore } });
            }),
            catchError((error: unknown) => of(core.LoadCorePtoRequestsFail({ payload: { ...payload, error } }))),
          ),
      ),
    ),
  );
  /**
   * Only describes the change: Changes makes the effect of it and supplies the approvers that send
   * passes on.
   */
  readonly createTimeOffRequest$ = this.changes.on(core.CreateCorePtoRequest, ({ request }) => ({
    mayNeedApproval: true,
    send: (approvers) => this.api.createTimeOffRequest(request, approvers),
    saved: 'mobile.time.timeoff.requestSubmitted',
    refused: wordsOf,
    lookAt: 'pellix.Requests',
    // A new request changes the pending count and may change the balances, so the summary is asked
    // for with noCache. The list starts again at page 1, without a plan.
    loadAnew: () => [
      core.LoadCorePtoSummary({ payload: { noCache: true } }),
      core.LoadCorePtoRequests({ payload: { page: 1 } }),
    ],
    onSaved: () => core.CreateCorePtoRequestSuccess(),
    onFailed: (error) => core.CreateCorePtoRequestFail({ payload: { error } }),
  }));
}

/** The server's own where they are meant for the user. */
function wordsOf(error: unknown): Words | null {
  // The fallback lets null and undefined be destructured. Both fields must be filled: {
  // shouldDisplay: true, message: 'Too late' } is shown as it is, while a message without the
  // flag, or the flag with an empty message, goes to refusalOf.
  const { shouldDisplay, message } = (error ?? {}) as CorePtoRefusal;
  return shouldDisplay && message ? { value: message } : refusalOf({ refused: 'mobile.core.error' }, error);
}

export const coreTimeOffEffects = [CoreTimeOffHubEffects, CoreTimeOffAccrualsEffects, CoreTimeOffRequestsEffects];
