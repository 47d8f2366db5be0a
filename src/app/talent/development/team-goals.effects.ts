import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, mergeMap, switchMap } from 'rxjs';
import { teamActions } from '../../core/employee-data/team/team.actions';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { paramsOf } from '../../core/navigation/params-of';
import { teamGoalActions as actions, noteActions } from './development.actions';
import { TEAM_GOAL_DETAIL_PAGE, TEAM_GOAL_LIST_PAGE } from './development.pages';
import { GoalsService } from './goals.service';

/** Assignees are asked for in pages of this size, by name. */
const ASSIGNEES = { page: 1, limit: 30 };

@Injectable()
export class TeamGoalsEffects {
  private readonly actions$ = inject(Actions);
  private readonly goalsService = inject(GoalsService);
  private readonly logger = inject(LoggerService);

  readonly navigatedToTeamGoals$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TEAM_GOAL_LIST_PAGE),
      map(() => actions.loadTeamGoals({ payload: { page: 1 } })),
    ),
  );
  readonly navigatedToTeamGoalDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(TEAM_GOAL_DETAIL_PAGE),
      map(paramsOf({ goalId: String })),
      mergeMap(({ goalId }) => [
        teamActions.loadMembers(),
        actions.loadTeamGoalDetail({ payload: { goalId } }),
        actions.loadTeamGoalAssignees({ payload: { goalId, ...ASSIGNEES } }),
        noteActions.loadNotes({ payload: { teamGoalId: goalId } }),
      ]),
    ),
  );

  readonly refreshTeamGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshTeamGoals),
      map(() => actions.loadTeamGoals({ payload: { page: 1 } })),
    ),
  );
  readonly loadMoreTeamGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMoreTeamGoals),
      map(({ payload }) => actions.loadTeamGoals({ payload: { page: payload.nextPage } })),
    ),
  );
  readonly loadTeamGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadTeamGoals),
      switchMap(({ payload: { page = 1, pageSize } }) =>
        this.goalsService.getTeamGoals(page, pageSize).pipe(
          map((teamGoalsResponse) => actions.loadTeamGoalsSuccess({ payload: { teamGoalsResponse, page } })),
          failAs(this.logger, '[team-goals.effects:loadTeamGoals$] Unable to load team goals', (error) =>
            actions.loadTeamGoalsFailure({ payload: { error } }),
          ),
        ),
      ),
    ),
  );
  readonly loadTeamGoalDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadTeamGoalDetail),
      switchMap(({ payload: { goalId } }) =>
        this.goalsService.getTeamGoalDetail(goalId).pipe(
          map((goalDetailResponse) => actions.loadTeamGoalDetailSuccess({ payload: { goalDetailResponse } })),
          failAs(
            this.logger,
            `[team-goals.effects: loadTeamGoalDetails$]
          Unable to load Team Goal Details for teamGoalId: ${goalId}`,
            (error) => actions.loadTeamGoalDetailFailure({ payload: { goalId, error } }),
          ),
        ),
      ),
    ),
  );

  readonly loadTeamGoalAssignees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadTeamGoalAssignees),
      switchMap(({ payload: { goalId, page, limit } }) =>
        this.goalsService.getAssignees(Number(goalId), page, limit, 'name').pipe(
          map((assigneesResponse) =>
            actions.loadTeamGoalAssigneesSuccess({ payload: { assigneesResponse, page, goalId } }),
          ),
          failAs(
            this.logger,
            `[team-goals.effects: loadTeamGoalAssignees$]
          Unable to load Team Goal Assignees for teamGoalId: ${goalId}`,
            (error) => actions.loadTeamGoalAssigneesFailure({ payload: { goalId, error } }),
          ),
        ),
      ),
    ),
  );
  readonly refreshTeamGoalAssignees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshTeamGoalAssignees),
      map(({ payload: { goalId } }) => actions.loadTeamGoalAssignees({ payload: { goalId, ...ASSIGNEES } })),
    ),
  );
  readonly loadMoreTeamGoalAssignees$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMoreTeamGoalAssignees),
      map(({ payload: { goalId, nextPage: page } }) =>
        actions.loadTeamGoalAssignees({ payload: { goalId, ...ASSIGNEES, page } }),
      ),
    ),
  );
}
