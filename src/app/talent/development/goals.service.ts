/*
 * Fetches the goals of people, the goals of teams and their assignees from the gateway. Each
 * method takes the same path: it builds the address, gets an answer of unknown shape, and lets
 * listIn or recordIn take the records out of it. The goals of a person pass one more step, which
 * parses their due date. The service itself keeps no answers and catches no errors.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { parseDay } from '../../core/dates/calendar-day';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { MYSELF } from '../../core/ids/employee-id';
import { Assignee, Goal, ListAnswer, TeamGoal } from './development.model';
import { listIn, recordIn } from './talent-answers';

/**
 * Gives a copy and leaves the answer as it was. List and detail both use it, so a due date has the
 * same form whichever request brought the goal.
 */
const withDay = (goal: Goal): Goal => ({ ...goal, dueDate: parseDay(goal.dueDate) });

/** The goals of people and of whole teams. Each request is sent once: its effects tell what has failed. */
@Injectable({ providedIn: 'root' })
export class GoalsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly employees = inject(PXEmployeeService);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /**
   * The defaults stand in for undefined only, not for null. The effects rely on that when they
   * pass on a pageSize that nobody has set.
   */
  getEmployeeGoals(employeeId = MYSELF, page = 1, limit = this.pageSize): Observable<ListAnswer<Goal>> {
    const { eeid } = this.employees.extractIds(employeeId);
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/employees/${eeid}/goals`, { params: { page, limit }, keepError: true })
      .pipe(
        map((answer) => listIn<Goal>(answer)),
        map((answer) => ({ ...answer, items: answer.items.map(withDay) })),
      );
  }

  /**
   * The default comes before a required parameter, so a caller who wants it has to pass undefined
   * explicitly.
   */
  getEmployeeGoalDetail(employeeId = MYSELF, goalId: string): Observable<Goal> {
    const { eeid } = this.employees.extractIds(employeeId);
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/employees/${eeid}/goals/${goalId}`, { keepError: true })
      .pipe(map((answer) => withDay(recordIn<Goal>(answer))));
  }

  /**
   * Takes no employee, and passes the records on without the date step of a person's goals.
   */
  getTeamGoals(page = 1, limit = this.pageSize): Observable<ListAnswer<TeamGoal>> {
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/team-goals`, { params: { page, limit }, keepError: true })
      .pipe(map((answer) => listIn<TeamGoal>(answer)));
  }

  getTeamGoalDetail(goalId: string): Observable<TeamGoal> {
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/team-goals/${goalId}`, { keepError: true })
      .pipe(map((answer) => recordIn<TeamGoal>(answer)));
  }

  /**
   * Page, limit and order have no defaults here; the caller decides on all three.
   */
  getAssignees(goalId: number, page: number, limit: number, orderBy: string): Observable<ListAnswer<Assignee>> {
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/team-goals/${goalId}/assignees`, {
        params: { page, limit, orderBy },
        keepError: true,
      })
      .pipe(map((answer) => listIn<Assignee>(answer)));
  }
}
