import { EnvironmentProviders, Injectable, inject, makeEnvironmentProviders } from '@angular/core';
import { Actions, createEffect, ofType, provideEffects } from '@ngrx/effects';
import { createFeatureSelector, createReducer, createSelector, on } from '@ngrx/store';
import { catchError, debounceTime, filter, map, of, switchMap, take } from 'rxjs';
import { provideSlices } from '../app-state/feature-slices';
import { MyselfDataService } from '../employee-data/myself/myself-data.service';
import { EmployeeDataService } from '../employee-data/people/employee-data.service';
import { FeatureFlagDirectory as flag } from '../flags/feature-flag-directory';
import { FeatureFlagsService } from '../flags/feature-flags.service';
import { splitEmployeeId } from '../ids/employee-id';
import { notLoaded } from '../lists/remote-value';
import { RemoteValues, failValueOf, startValueOf, takeValueOf } from '../lists/remote-values';
import { teamNewsActions as actions } from './team-news.actions';
import { TeamNewsService } from './team-news.service';

export const TEAM_NEWS_FEATURE = 'teamNews';
/** In place of an employee's number: the whole team. */
const TEAM = '';

const keyOf = (employeeId: string | undefined): string => splitEmployeeId(employeeId).eeid || TEAM;

/** How many entries the manager hasn't read: of the team, and of single people. */
export const unreadNewsReducer = createReducer<RemoteValues<number>>(
  {},
  on(actions.loadUnreadTeamNewsCount, (counts): RemoteValues<number> => startValueOf(counts, TEAM)),
  on(actions.loadUnreadTeamNewsCountSuccess, (counts, { payload }): RemoteValues<number> =>
    takeValueOf(counts, TEAM, payload.count),
  ),
  on(actions.loadUnreadTeamNewsCountFail, (counts, { payload }): RemoteValues<number> =>
    failValueOf(counts, TEAM, payload.err),
  ),
  on(actions.loadUnreadEmployeeNewsCount, (counts, { payload }): RemoteValues<number> =>
    startValueOf(counts, keyOf(payload.employeeId)),
  ),
  on(actions.loadUnreadEmployeeNewsCountSuccess, (counts, { payload }): RemoteValues<number> =>
    takeValueOf(counts, keyOf(payload.employeeId), payload.count),
  ),
  on(actions.loadUnreadEmployeeNewsCountFail, (counts, { payload }): RemoteValues<number> =>
    failValueOf(counts, keyOf(payload.employeeId), payload.err),
  ),
  // a hub that stands beside the news shows it at once
  on(actions.markEmployeeNewsAsReadSuccess, (counts, { payload }): RemoteValues<number> =>
    takeValueOf(counts, keyOf(payload.employeeId), 0),
  ),
  on(actions.markTeamNewsAsReadSuccess, (counts): RemoteValues<number> => takeValueOf(counts, TEAM, 0)),
);

interface TeamNewsCounts {
  readonly unread?: RemoteValues<number>;
}
const selectUnread = (employeeId?: string) =>
  createSelector(
    createFeatureSelector<TeamNewsCounts | undefined>(TEAM_NEWS_FEATURE),
    (news) => news?.unread?.[keyOf(employeeId)] ?? notLoaded,
  );
/** Null while nothing is known. Without an id: of the whole team. */
export const selectUnreadNewsCount = (employeeId?: string) =>
  createSelector(selectUnread(employeeId), ({ value }) => value);
export const selectUnreadNewsCountLoading = (employeeId?: string) =>
  createSelector(selectUnread(employeeId), ({ loading }) => loading);

@Injectable()
export class TeamNewsUnreadEffects {
  private readonly actions$ = inject(Actions);
  private readonly news = inject(TeamNewsService);
  private readonly employees = inject(EmployeeDataService);
  private readonly myself = inject(MyselfDataService);
  private readonly maySee$ = inject(FeatureFlagsService)
    .isOn(flag.TALENT_TEAM_NEWS_VIEW)
    .pipe(take(1), filter(Boolean));

  readonly loadUnreadNewsCountOnTeamPage$ = createEffect(() =>
    this.employees.onNavigatedToTeamHub().pipe(
      switchMap(() => this.maySee$),
      map(() => actions.loadUnreadTeamNewsCount()),
    ),
  );
  readonly loadUnreadTeamNewsCount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadUnreadTeamNewsCount),
      switchMap(() =>
        this.news.getUnreadTeamNewsCount().pipe(
          map((count) => actions.loadUnreadTeamNewsCountSuccess({ payload: { count } })),
          catchError((err: unknown) => of(actions.loadUnreadTeamNewsCountFail({ payload: { err } }))),
        ),
      ),
    ),
  );
  readonly loadUnreadNewsCountOnEmployeeProfilePage$ = createEffect(() =>
    this.employees.onNavigatedToPersonHub().pipe(
      switchMap(({ payload: { id } }) =>
        this.maySee$.pipe(
          switchMap(() => this.myself.isMyself(id)),
          take(1),
          // nobody is on a team of their own
          filter((isMyself) => !isMyself),
          map(() => id),
        ),
      ),
      map((employeeId) => actions.loadUnreadEmployeeNewsCount({ payload: { employeeId } })),
    ),
  );
  readonly loadUnreadEmployeeNewsCount$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadUnreadEmployeeNewsCount),
      switchMap(({ payload: { employeeId } }) =>
        this.news.getUnreadEmployeeNewsCount(splitEmployeeId(employeeId).eeid).pipe(
          map((count) => actions.loadUnreadEmployeeNewsCountSuccess({ payload: { employeeId, count } })),
          catchError((err: unknown) => of(actions.loadUnreadEmployeeNewsCountFail({ payload: { employeeId, err } }))),
        ),
      ),
    ),
  );

  // debounceTime: a page that opens with its list to load is one visit
  readonly markTeamNewsAsRead$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.teamNewsPageOpened, actions.loadTeamNews),
      debounceTime(0),
      switchMap(() =>
        this.news.markAllNewsAsRead().pipe(
          map(() => actions.markTeamNewsAsReadSuccess()),
          catchError((error: unknown) => of(actions.markTeamNewsAsReadFail({ payload: { error } }))),
        ),
      ),
    ),
  );
  readonly markEmployeeNewsAsRead$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.employeeNewsPageOpened, actions.loadEmployeeNews),
      debounceTime(0),
      switchMap(({ payload: { employeeId } }) =>
        this.news.markEmployeeNewsAsRead(splitEmployeeId(employeeId).eeid).pipe(
          map(() => actions.markEmployeeNewsAsReadSuccess({ payload: { employeeId } })),
          catchError((error: unknown) => of(actions.markEmployeeNewsAsReadFail({ payload: { error } }))),
        ),
      ),
    ),
  );
}

/** For the routes of every page that tells how much news there is, and of the news themselves. */
export const provideUnreadTeamNews = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideSlices(TEAM_NEWS_FEATURE, { unread: unreadNewsReducer }),
    provideEffects(TeamNewsUnreadEffects),
  ]);
