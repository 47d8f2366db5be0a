import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { newestOfEach } from '../../../core/lists/of-each';
import { navigatedToPage } from '../../../core/navigation/navigated-to-page';
import { paramsOf } from '../../../core/navigation/params-of';
import { SelmoActions } from '../context/selmo-context.state';
import { SelmoErrorHandler } from '../foundation/selmo-error-handler';
import { SelmoTeamRequests, SelmoTimeOffApiService } from '../off/selmo-time-off-api.service';
import { SelmoTimeOffRequestUtils } from '../off/selmo-request-summary';
import { takenOnly } from '../off/selmo-time-off-refusal';
import { SelmoTeamFilters, filterKey } from '../off/selmo-time-off.model';
import { SELMO_TEAM_REQUEST_PAGE } from '../off/selmo-time-off.pages';
import {
  SelmoTeamTimeOffActions as actions,
  selectSelmoApprovalRequestById,
  selectSelmoTeamRequestFilters,
} from './selmo-team-time-off.state';

/** What the user's people have asked for, and what is decided about it. */
@Injectable()
export class SelmoTeamTimeOffEffects {
  private readonly actions$ = inject<Actions>(Actions);
  private readonly store = inject(Store);
  private readonly changes = inject(Changes);
  private readonly api = inject(SelmoTimeOffApiService);
  private readonly errors = inject(SelmoErrorHandler);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  readonly navigatedToTimeOffTeamRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.openSelmoTeamRequests),
      concatLatestFrom(() => this.store.select(selectSelmoTeamRequestFilters)),
      mergeMap(([, filters]) => [
        filters ? this.loadFirst(filters) : actions.loadSelmoTimeOffDirectTeams(),
        actions.loadSelmoTimeOffManagedTeams({ payload: { page: 1, searchTerm: null } }),
      ]),
    ),
  );
  /** A manager begins with the people right below; without an answer, with everybody. */
  readonly selmoTimeOffTeamDirectTeams$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTimeOffDirectTeams),
      switchMap(() =>
        this.api.getDirectTeams().pipe(
          map((teams) => teams.map(({ name }) => name)),
          catchError(() => of([])),
          map((teamNames) => actions.setSelmoTeamRequestFilters({ payload: { teamNames } })),
        ),
      ),
    ),
  );
  readonly triggerLoadTimeOffTeamRequests$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.setSelmoTeamRequestFilters),
      concatLatestFrom(() => this.store.select(selectSelmoTeamRequestFilters)),
      map(([, filters]) => filters),
      filter((filters) => filters !== null),
      map((filters) => this.loadFirst(filters)),
    ),
  );
  /** Here and below each answer has a place of its own, for which the newest counts. */
  readonly selmoApiTimeOffTeamRequestLoad$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTeamTimeOffRequests),
      newestOfEach(
        ({ payload }) => filterKey(payload.filters),
        ({ payload: { filters, page } }) =>
          this.api.getTeamRequests(filters, this.rowsOf(page)).pipe(
            mergeMap(({ requests, employeeLookups }) => [
              SelmoActions.employeesReceived({ payload: { employeeLookups } }),
              actions.loadSelmoTeamTimeOffRequestsSuccess({
                payload: { filters, page, requests, hasMore: requests.length === this.pageSize },
              }),
            ]),
            catchError((error: unknown) =>
              of(actions.loadSelmoTeamTimeOffRequestsFail({ payload: { filters, error } })),
            ),
          ),
      ),
    ),
  );
  readonly selmoTimeOffTeamManagedTeams$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTimeOffManagedTeams),
      switchMap(({ payload: { page, searchTerm } }) =>
        this.api.getManagedTeams(this.rowsOf(page), searchTerm).pipe(
          map((teams) =>
            actions.loadSelmoTimeOffManagedTeamsSuccess({
              payload: { page, searchTerm, teams, hasMore: teams.length === this.pageSize },
            }),
          ),
          catchError((error: unknown) =>
            of(actions.loadSelmoTimeOffManagedTeamsFail({ payload: { searchTerm, error } })),
          ),
        ),
      ),
    ),
  );

  readonly navigatedToTimeOffApprovalRequest$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(SELMO_TEAM_REQUEST_PAGE),
      map(paramsOf({ id: Number })),
      map((payload) => actions.loadSelmoTeamTimeOffRequestById({ payload })),
    ),
  );
  readonly selmoApiTimeOffTeamRequestsLoadByIds$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSelmoTeamTimeOffRequestById),
      newestOfEach(
        ({ payload }) => String(payload.id),
        ({ payload: { id } }) =>
          this.api.getTeamRequest(id).pipe(
            mergeMap((answer) => this.take(id, answer)),
            catchError((error: unknown) => of(actions.loadSelmoTeamTimeOffRequestByIdFail({ payload: { id, error } }))),
          ),
      ),
    ),
  );

  readonly selmoApiTimeOffTeamApproveRequests$ = this.changes.on(
    actions.approveSelmoTeamTimeOffRequest,
    ({ payload: { id, approveRequest, inboxItem } }) => {
      const filters = this.store.selectSignal(selectSelmoTeamRequestFilters);
      const request = this.store.selectSignal(selectSelmoApprovalRequestById({ id }))().value?.value;
      const { todIdsToApprove, todIdsToDeny } = approveRequest;
      const decided = [...todIdsToApprove, ...todIdsToDeny];
      const left = request && { ...request, days: request.days.filter((day) => !decided.includes(day.id)) };
      return {
        inTurnWith: 'Selmo team time off',
        send: () => this.api.approve(approveRequest).pipe(takenOnly(this.errors)),
        saved: todIdsToApprove.length > 0 ? 'selmo.pto.days_approved' : 'selmo.pto.days_denied',
        refused: 'mobile.core.error',
        lookAt: 'mobile.time.teamTimeOff.title',
        loadAnew: () => {
          const shown = filters();
          return [
            actions.loadSelmoTeamTimeOffRequestById({ payload: { id } }),
            ...(shown ? [this.loadFirst(shown)] : []),
          ];
        },
        // the item stays where it is while days of it wait
        decides: left && SelmoTimeOffRequestUtils.isPending(left) ? true : inboxItem,
        onSaved: () => actions.approveSelmoTeamTimeOffRequestComplete(),
        onFailed: () => actions.approveSelmoTeamTimeOffRequestComplete(),
      };
    },
  );

  private take(id: number, { requests, employeeLookups }: SelmoTeamRequests): readonly Action[] {
    return [
      SelmoActions.employeesReceived({ payload: { employeeLookups } }),
      actions.loadSelmoTeamTimeOffRequestByIdSuccess({ payload: { id, request: requests[0] ?? null } }),
    ];
  }
  private loadFirst(filters: SelmoTeamFilters): Action {
    return actions.loadSelmoTeamTimeOffRequests({ payload: { filters, page: 1 } });
  }
  private rowsOf(page: number) {
    return { index: (page - 1) * this.pageSize, max: this.pageSize };
  }
}
