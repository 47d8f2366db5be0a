import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { now, toMillis } from '../dates/instant';
import { Instant } from '../dates/time-kinds';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { SuggestedTaskDetails } from './team-news.model';

/** What the server knows of a task that somebody was given. */
interface SentAssignment {
  readonly assignmentId: number;
  readonly eeid: string;
  readonly employeeName: string;
  readonly actionName: string;
  /** Markup. */
  readonly actionDesc?: string | null;
  readonly actionDescText?: string | null;
  readonly dueDate?: string | number | null;
  readonly assignedDateStr?: string | null;
  readonly completionDateStr?: string | null;
  readonly comments?: string | null;
}

export interface TaskAssignmentDetails extends SentAssignment {
  readonly id: number;
  readonly task: string;
  readonly taskDetails?: string | null;
  readonly taskDetailsText?: string | null;
  readonly assignedDate?: string | null;
  readonly completedDate?: string | null;
}

/** What the server answers when a task was given. */
export interface GivenTask {
  readonly assignmentId?: number;
}

/** What a manager can do about team news, and the tasks that came of it. */
@Injectable({ providedIn: 'root' })
export class SuggestedTasksService {
  private readonly gateway = inject(GatewayRequest);

  getDetails(teamNewsId: number, suggestedTaskId: number): Observable<SuggestedTaskDetails> {
    return this.gateway
      .get<SuggestedTaskDetails | null>(gatewayPath`api/v1/team-news/${teamNewsId}/suggested-tasks/${suggestedTaskId}`)
      .pipe(
        map((task) => {
          if (!task?.title) throw new Error('The answer holds no task.');
          return task;
        }),
      );
  }

  /** To be done by that moment, or at any time. */
  setNewTask(
    teamNewsId: number,
    suggestedTaskId: number,
    eeid: string,
    dueDate?: Instant | null,
  ): Observable<GivenTask | null> {
    const due = dueDate ? { dueDate: toMillis(dueDate) } : {};
    return this.createTaskAssignment(suggestedTaskId, { teamNewsId, eeid, ...due });
  }

  setTaskAsCompleted(
    teamNewsId: number,
    suggestedTaskId: number,
    eeid: string,
    comments: string,
  ): Observable<GivenTask | null> {
    return this.createTaskAssignment(suggestedTaskId, { teamNewsId, eeid, completionDate: toMillis(now()), comments });
  }

  createTaskAssignment(suggestedTaskId: number, body: object): Observable<GivenTask | null> {
    return this.gateway.post(gatewayPath`api/v1/suggested-tasks/${suggestedTaskId}/assignment`, body);
  }

  getAssignmentDetails(assignmentId: number | string): Observable<TaskAssignmentDetails> {
    return this.gateway
      .get<SentAssignment | null>(gatewayPath`api/v1/suggested-tasks/assignments/${assignmentId}`)
      .pipe(
        map((answer) => {
          if (!answer?.assignmentId) throw new Error('The answer holds no task.');
          return {
            ...answer,
            id: answer.assignmentId,
            task: answer.actionName,
            taskDetails: answer.actionDesc,
            taskDetailsText: answer.actionDescText,
            assignedDate: answer.assignedDateStr,
            completedDate: answer.completionDateStr,
          };
        }),
      );
  }

  completeAssignment(assignmentId: number | string, comment: string): Observable<unknown> {
    const body = { completionDate: toMillis(now()), comment };
    return this.gateway.put(gatewayPath`api/v1/suggested-tasks/assignments/${assignmentId}`, body);
  }

  deleteAssignment(assignmentId: number | string): Observable<unknown> {
    return this.gateway.delete(gatewayPath`api/v1/suggested-tasks/assignments/${assignmentId}`, {
      headers: { 'Content-Type': 'application/json' },
    });
  }

  changeAssignmentDueDate(assignmentId: number | string, dueDate: unknown): Observable<unknown> {
    return this.gateway.put(gatewayPath`api/v1/suggested-tasks/assignments/${assignmentId}/due-date`, { dueDate });
  }
}
