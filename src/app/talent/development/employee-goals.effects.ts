/*
 * Connects navigation and the goal actions with the requests of GoalsService. Opening the list
 * page, refreshing, loading more and loading everything all lead to the same loadEmployeeGoals
 * action, so a single effect sends the list requests and reports how they ended. Details take a
 * path of their own, with requests kept apart by person and goal and a toast for a failure. When
 * everything is wanted, the list in the store drives the requests: a page that arrives there
 * brings about the next one.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { filter, map, switchMap } from 'rxjs';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { isOfToday } from '../../core/lists/kept-day';
import { newestOfEach } from '../../core/lists/of-each';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { goalActions as actions } from './development.actions';
import { EMPLOYEE_GOAL_DETAIL_PAGE, EMPLOYEE_GOAL_LIST_PAGE } from './development.pages';
import { selectEmployeeGoalList } from './development.state';
import { GoalsService } from './goals.service';
import { pagesToCome } from './listed-records';
import { PersonKeys } from './person-keys';

@Injectable()
export class EmployeeGoalsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly keys = inject(PersonKeys);
  private readonly goalsService = inject(GoalsService);
  private readonly logger = inject(LoggerService);

  /**
   * The list is looked up only once the person of the visit is known. One that isOfToday accepts
   * ends the chain, so coming back to the page then sends no request.
   */
  readonly navigatedToEmployeeGoals$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(EMPLOYEE_GOAL_LIST_PAGE),
      switchMap((visit) => this.keys.ofVisit(visit)),
      concatLatestFrom((person) => this.store.select(selectEmployeeGoalList(person))),
      filter(([, list]) => !isOfToday(list)),
      map(([{ employeeId }]) => actions.loadEmployeeGoals({ payload: { employeeId, page: 1 } })),
    ),
  );
  /**
   * No check for a kept value here, unlike the list: each visit with its keys asks for the goal
   * again. What ofVisit gives serves as the payload as it is.
   */
  readonly navigatedToEmployeeGoalDetail$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(EMPLOYEE_GOAL_DETAIL_PAGE),
      switchMap((visit) => this.keys.ofVisit(visit, 'goalId')),
      map((payload) => actions.loadEmployeeGoalDetail({ payload })),
    ),
  );

  /**
   * With switchMap, a new list request cuts off the running one, even if that was for another
   * person. The handling of errors stands in the inner pipe, so that a failed request ends only
   * itself and later actions are still heard. An undefined pageSize leaves the size to the default
   * of the service.
   */
  readonly loadEmployeeGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeGoals),
      switchMap(({ payload: { employeeId, page = 1, pageSize } }) =>
        this.goalsService.getEmployeeGoals(employeeId, page, pageSize).pipe(
          map((goalsResponse) => actions.loadEmployeeGoalsSuccess({ payload: { employeeId, goalsResponse, page } })),
          failAs(this.logger, '[employee-goals.effects:loadEmployeeGoals$] Unable to load goals', (error) =>
            actions.loadEmployeeGoalsFailure({ payload: { employeeId, error } }),
          ),
        ),
      ),
    ),
  );
  /**
   * The key joins both ids, so employee 12 with goal 345 gives "12 345". Two goals, or the same
   * goal of two people, therefore count as different requests and don't replace each other.
   */
  readonly loadEmployeeGoalDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeGoalDetail),
      newestOfEach(
        ({ payload }) => `${payload.employeeId} ${payload.goalId}`,
        ({ payload: { employeeId, goalId } }) =>
          this.goalsService.getEmployeeGoalDetail(employeeId, goalId).pipe(
            map((goalDetailResponse) =>
              actions.loadEmployeeGoalDetailSuccess({ payload: { employeeId, goalDetailResponse } }),
            ),
            failAs(
              this.logger,
              `[employee-goals.effects: loadEmployeeGoalDetails$] Unable to load Goal Details for
            employeeId: ${employeeId} and goalId: ${goalId}`,
              (error) => actions.loadEmployeeGoalDetailFailure({ payload: { employeeId, goalId, error } }),
            ),
          ),
      ),
    ),
  );
  /**
   * The text and the id of the toast are fixed; the error in the payload isn't shown by it.
   */
  readonly handleLoadEmployeeGoalDetailFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadEmployeeGoalDetailFailure),
      map(() =>
        ShowTranslatedToast({
          payload: {
            id: 'LoadEmployeeGoalDetailFailure',
            translationKey: 'mobile.goals.errorMessage',
            type: ToastType.Danger,
          },
        }),
      ),
    ),
  );

  readonly refreshEmployeeGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.refreshEmployeeGoals),
      map(({ payload: { employeeId } }) => actions.loadEmployeeGoals({ payload: { employeeId, page: 1 } })),
    ),
  );
  readonly loadMoreEmployeeGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadMoreEmployeeGoals),
      map(({ payload: { employeeId, nextPage: page } }) =>
        actions.loadEmployeeGoals({ payload: { employeeId, page } }),
      ),
    ),
  );
  /**
   * An untouched list stands at page 0 and gives 1. Once page 1 is in the store and more are to
   * come, 2 follows, then 3, until a page says that it is the last. The store must take in a page
   * before the next is asked for, so the requests run one after another. A later action for
   * another person switches to that person's list.
   */
  readonly loadAllGoals$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadAllEmployeeGoals),
      switchMap(({ payload: { employeeId } }) =>
        pagesToCome(this.store.select(selectEmployeeGoalList({ employeeId }))).pipe(
          map((page) => actions.loadEmployeeGoals({ payload: { employeeId, page } })),
        ),
      ),
    ),
  );
}
