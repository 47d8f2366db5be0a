/*
 * Connects the team time-off pages and decisions with the API: navigation and page actions go in,
 * and success or failure actions for the reducer come out. Navigating to a page starts its load,
 * refresh and paging are translated into the one action that fetches a list, and a loaded list or
 * request triggers the load of the balances that belong to it. Approving and declining run through
 * the shared Changes service and have in common what is loaded again afterwards. The store's
 * record of which list and request it holds, the owner, decides whether a list must be fetched,
 * what to reload and whether to navigate back.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { EMPTY, catchError, filter, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { InboxPageItemActionComplete } from '../../../core/changes/inbox-item.actions';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { isOfToday } from '../../../core/lists/kept-day';
import { withoutDetail } from '../../../core/navigation/detail-pane';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { navigationFeature } from '../../../core/navigation/navigation.state';
import { isLeavingPage } from '../../../core/navigation/shown-page';
import {
  TEAM_TIME_OFF_DETAIL_PAGE,
  TEAM_TIME_OFF_PAGE,
  TEAM_TIME_OFF_REQUESTS_PAGE,
} from '../../shared/off/time-off.pages';
import { TavroRequestFilter } from '../off/tavro-time-off.model';
import { TavroTeamTimeOffService } from './tavro-team-api.service';
import * as team from './tavro-team.state';

@Injectable()
export class TavroTeamTimeOffEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly api = inject(TavroTeamTimeOffService);
  private readonly navigation = inject(NavigationService);
  private readonly router = inject(Router);
  private readonly isLeaving = isLeavingPage();
  private readonly flags = inject(FeatureFlagsService);
  /**
   * A page with as many requests as this counts as a sign that more follow. With a size of 30, 30
   * requests set hasMore and 12 end the list. If the last page happens to be full, one more
   * request is needed to find that nothing follows. The list without a type is never continued.
   */
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /**
   * The flag is read anew at each navigation, and while it is off nothing is loaded. The list is
   * asked for without type and name, as the overview selects it.
   */
  readonly navigatedToTeamTimeOff$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TEAM_TIME_OFF_PAGE),
      concatLatestFrom(() => this.flags.hasAny([flag.TAVRO_TEAM_VIEW])),
      filter(([, isOn]) => isOn),
      mergeMap(() => [team.LoadPendingRequestCount(), team.LoadTeamRequests({ payload: { page: 1 } })]),
    ),
  );
  /** Also when the search text in the address has changed. */
  readonly openList$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TEAM_TIME_OFF_REQUESTS_PAGE),
      map(({ params, queryParams }) => {
        // These are the same two parts of the address that the list page reads for itself. Nothing
        // is fetched when the store already holds the list of this type and name from today.
        const type = String(params['type']) as TavroRequestFilter;
        return { type, name: queryParams['name'] as string };
      }),
      concatLatestFrom(() => this.store.select(team.selectTavroTeamTimeOff)),
      // whoever comes back from a request finds the list where it was left
      filter(([list, { requestsList }]) => requestsList.owner !== team.ownerOf(list).owner || !isOfToday(requestsList)),
      map(([payload]) => team.RefreshTeamRequests({ payload })),
    ),
  );
  /**
   * The page is set after the payload has been spread, so a refresh starts at the beginning
   * whatever else the payload holds.
   */
  readonly refresh$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.RefreshTeamRequests),
      map(({ payload }) => team.LoadTeamRequests({ payload: { ...payload, page: 1 } })),
    ),
  );
  /**
   * The next page is read from the store when the action arrives, so the caller needs to know just
   * type and name.
   */
  readonly loadMore$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadMoreTeamRequests),
      concatLatestFrom(() => this.store.select(team.selectTeamRequestsNextPage)),
      map(([{ payload }, page]) => team.LoadTeamRequests({ payload: { ...payload, page } })),
    ),
  );
  /** switchMap, here and below: the newest answer counts. */
  readonly loadRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadTeamRequests),
      switchMap(({ payload }) =>
        this.api.getRequests(payload, payload.page, this.pageSize).pipe(
          map((requests) =>
            team.LoadTeamRequestsSuccess({
              payload: { ...payload, requests, hasMore: !!payload.type && requests.length === this.pageSize },
            }),
          ),
          catchError((error: unknown) => of(team.LoadTeamRequestsFail({ payload: { ...payload, error } }))),
        ),
      ),
    ),
  );
  /** They tell whether a request counts in days. Without them it is shown in hours. */
  readonly loadBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadTeamRequestsSuccess),
      map(({ payload: { requests } }) => [...new Set(requests.map(({ empId }) => empId))]),
      filter((empIds) => empIds.length > 0),
      mergeMap((empIds) =>
        this.api.getEmployeeAccrualBalances(empIds.join()).pipe(
          map((balances) => team.LoadTeamBalancesSuccess({ payload: balances.map(team.readTeamBalance) })),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
  /**
   * The error is caught on the inner request. Caught on the outer stream, the first failure would
   * end it, and later actions would no longer load the counts.
   */
  readonly loadCounts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadPendingRequestCount),
      switchMap(() =>
        this.api.getPendingCounts().pipe(
          map((payload) => team.LoadPendingRequestCountSuccess({ payload })),
          catchError((payload: unknown) => of(team.LoadPendingRequestCountFail({ payload }))),
        ),
      ),
    ),
  );
  /**
   * The id is passed on as it stands in the address. It may name the row instead of the request,
   * which the step back after a decision takes into account.
   */
  readonly openDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TEAM_TIME_OFF_DETAIL_PAGE),
      map(({ params }) => team.LoadTeamRequest({ payload: { id: String(params['id']) } })),
    ),
  );
  /**
   * The request is announced first and the load of its employee's balances second, since empId is
   * known from the answer alone. The payload keeps the id that was asked for, which can differ
   * from the requestId in the answer: "row-1" may bring the request R1.
   */
  readonly loadRequest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadTeamRequest),
      switchMap(({ payload: { id } }) =>
        this.api.getRequest(id).pipe(
          mergeMap((request) => [
            team.LoadTeamRequestSuccess({ payload: { id, request } }),
            team.LoadCurrentAccrualBalance({ payload: { empId: request.empId } }),
          ]),
          catchError((error: unknown) => of(team.LoadTeamRequestFail({ payload: { id, error } }))),
        ),
      ),
    ),
  );
  /**
   * Unlike the balances for a list, a failure here is reported to the store, and a newer employee
   * replaces a load still under way.
   */
  readonly loadAccrualBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(team.LoadCurrentAccrualBalance),
      switchMap(({ payload: { empId } }) =>
        this.api.getEmployeeAccrualBalances(empId).pipe(
          map((answer) => {
            const balances = answer.map(team.readTeamBalance);
            return team.LoadCurrentAccrualBalanceSuccess({ payload: { empId, balances } });
          }),
          catchError((error: unknown) => of(team.LoadCurrentAccrualBalanceFail({ payload: { empId, error } }))),
        ),
      ),
    ),
  );

  /**
   * The shared part is declared further down in the class. That works because this callback runs
   * when an action arrives, after all fields have been initialised. Spreading it at field level
   * would find it undefined.
   */
  readonly approveTimeOffRequests$ = this.changes.on(team.ApproveTimeOffRequests, ({ payload }) => ({
    ...this.decision,
    send: () => this.api.approvePtoRequest(payload),
    saved: 'mobile.time.teamTimeOff.approval.success',
    refused: 'mobile.time.teamTimeOff.approval.error',
    // The payload goes along with the second action too, because the step back compares its
    // request id with the page that is shown by then.
    onSaved: () => [team.ApproveTimeOffRequestsSuccess({ payload }), team.TimeOffSuccessNavBack({ payload })],
    onFailed: (error) => team.ApproveTimeOffRequestsFail({ payload: { error } }),
  }));
  /**
   * Runs like the approval, with its own call, texts and actions. Both spread the same shared
   * part, so they take the same turn and load the same things anew.
   */
  readonly declinePtoRequest = this.changes.on(team.DenyTimeOffRequests, ({ payload }) => ({
    ...this.decision,
    send: () => this.api.declinePtoRequest(payload),
    saved: 'mobile.time.teamTimeOff.deny.success',
    refused: 'mobile.time.teamTimeOff.deny.error',
    onSaved: () => [team.DenyTimeOffRequestsSuccess({ payload }), team.TimeOffSuccessNavBack({ payload })],
    onFailed: (error) => team.DenyTimeOffRequestsFail({ payload: { error } }),
  }));
  /** What was decided in the inbox may be one of these: its address doesn't tell. */
  readonly refreshAfterInbox$ = createEffect(() =>
    this.actions$.pipe(
      ofType(InboxPageItemActionComplete),
      filter(({ payload }) => !!payload.selfHref),
      concatLatestFrom(() => this.store.select(team.selectTavroTeamTimeOff)),
      filter(([, { requestsList }]) => requestsList.loaded),
      mergeMap(() => this.decision.loadAnew()),
    ),
  );
  /**
   * A page is left, or the pane beside the list closed, only while it still shows the request that was decided. The modal
   * closes by itself.
   */
  readonly timeOffSuccessNavBack$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(team.TimeOffSuccessNavBack),
        concatLatestFrom(() => [
          this.store.select(navigationFeature.selectRouterState),
          this.store.select(team.selectTeamRequest),
        ]),
        tap(([{ payload }, { componentTree, splitViewRoute }, { owner, value }]) => {
          // A user who is already on the way elsewhere must not be sent back a second step by a
          // late answer.
          if (payload.isFromModal || this.isLeaving()) return;
          const page = componentTree.find(({ component }) => component === TEAM_TIME_OFF_DETAIL_PAGE);
          // This is the id from the address, or undefined when the detail page isn't in the tree.
          const shownId: unknown = page?.params['id'];
          // the address may have the id of the row
          const requestId = shownId === owner ? (value?.requestId ?? shownId) : shownId;
          // A detail page shows one request, so the first id is enough. If R1 is approved and the
          // user has moved on to R2 before the answer, nothing happens. If the address says
          // "row-1" and the store holds R1 for it, the ids match and the page is left.
          if (!page || requestId !== payload.requestIds[0]) return;
          // Without a split view the detail is a page of its own and is popped. With one, the list
          // stays and the detail is taken out of the address.
          if (!splitViewRoute) return this.navigation.back();
          // what is decided isn't a step to come back to
          void this.router.navigateByUrl(withoutDetail(this.router.parseUrl(this.router.url)), { replaceUrl: true });
        }),
      ),
    { dispatch: false },
  );

  /** What was decided leaves the list that is there, and the inbox, where each request waits as well. */
  private readonly decision = {
    inTurnWith: 'Tavro time off',
    decides: true,
    lookAt: 'mobile.time.teamTimeOff.title',
    // Reads the state at the moment of the reload, not when the decision began, so a list or
    // request opened in the meantime is the one that is refreshed. The detail is included only
    // when one has been loaded: with just a list in the store, two actions come out.
    loadAnew: (): readonly Action[] => {
      const { requestsList, request } = this.store.selectSignal(team.selectTavroTeamTimeOff)();
      return [
        team.LoadPendingRequestCount(),
        this.loadAgain(requestsList.owner),
        ...(request.owner ? [team.LoadTeamRequest({ payload: { id: request.owner } })] : []),
      ];
    },
  } as const;

  /**
   * Takes the owner text apart into type and name again. "PENDING|" gives the type PENDING and no
   * name. Null becomes "|", so both are undefined and the overview's list is loaded. The empty
   * parts must become undefined to mean the same list as a payload that leaves them out.
   */
  private loadAgain(owner: string | null): Action {
    const [type, name] = (owner ?? '|').split('|');
    const list = { type: (type || undefined) as TavroRequestFilter | undefined, name: name || undefined };
    return team.LoadTeamRequests({ payload: { ...list, page: 1 } });
  }
}
