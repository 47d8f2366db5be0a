import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { Action } from '@ngrx/store';
import { Observable, OperatorFunction, catchError, defaultIfEmpty, from, mergeMap, of, switchMap, take } from 'rxjs';
import { mayHaveArrived } from '../http/retry-with-backoff';
import { pxApproverPickerService } from './approver-picker.service';
import { Approver, ChangeOutcome, WorkflowResponse, WorkflowStatus } from './workflow-response';

/** Sends the change with these approvers. */
export type ChangeRequest = (approvers: readonly Approver[]) => Observable<unknown>;

/**
 * The one way to send a change that may need approval. It never cuts a change off: whoever submits runs each to its end
 * (`mergeMap`) and keeps the form's own submit off until the outcome.
 */
@Injectable({ providedIn: 'root' })
export class WorkflowSubmitService {
  private readonly injector = inject(Injector);

  /** Gives one outcome and ends. */
  submit(request: ChangeRequest): Observable<ChangeOutcome> {
    return this.send(request, []);
  }

  private send(request: ChangeRequest, approvers: readonly Approver[]): Observable<ChangeOutcome> {
    return request(approvers).pipe(
      take(1),
      switchMap((response) => this.toOutcome(response as WorkflowResponse | null, request, approvers)),
      // a request that ends without an answer was cut off by a sign-out: there is nobody left to tell
      defaultIfEmpty<ChangeOutcome, ChangeOutcome>({ kind: 'withdrawn' }),
      catchError((error: unknown) => of<ChangeOutcome>({ kind: 'failure', error: saidByServer(error) })),
    );
  }

  private toOutcome(
    response: WorkflowResponse | null,
    request: ChangeRequest,
    asked: readonly Approver[],
  ): Observable<ChangeOutcome> {
    switch (response?.status) {
      case WorkflowStatus.Pending:
        return of({ kind: 'pending' });
      case WorkflowStatus.Fail:
        return of({ kind: 'failure', error: response });
      case WorkflowStatus.ApproversRequired:
        // asked again with the same answer, the user would never get out
        if (asked.length > 0 || !response.approvers?.length) return of({ kind: 'failure', error: response });
        return from(this.injector.get(pxApproverPickerService).pick(response.approvers)).pipe(
          switchMap((chosen) => (chosen ? this.send(request, chosen) : of<ChangeOutcome>({ kind: 'withdrawn' }))),
        );
      default:
        // many servers answer an applied change with the changed record or with nothing
        return of({ kind: 'success' });
    }
  }
}

/**
 * A refusal is the same whether it comes as an answer or as an HTTP error, whose status tells whether the record has gone.
 * Where no answer came, nobody has refused.
 */
const saidByServer = (error: unknown): unknown =>
  error instanceof HttpErrorResponse && !mayHaveArrived(error) && typeof error.error === 'object' && error.error
    ? { ...(error.error as object), status: error.status }
    : error;

type Actions = Action | readonly Action[];

export interface WorkflowResponseHandlers {
  readonly onSuccess: () => Actions;
  readonly onPending: () => Actions;
  readonly onFail: (error: unknown) => Actions;
  /** The user left the choice of approvers: end the submission, keep the form as it is, say nothing. */
  readonly onWithdrawn: () => Actions;
}

/** Behind `submit`: turns the outcome into the actions that follow it. */
export const handleWorkflowResponse = (handlers: WorkflowResponseHandlers): OperatorFunction<ChangeOutcome, Action> =>
  mergeMap((outcome) => {
    const actions = ((): Actions => {
      switch (outcome.kind) {
        case 'success':
          return handlers.onSuccess();
        case 'pending':
          return handlers.onPending();
        case 'withdrawn':
          return handlers.onWithdrawn();
        case 'failure':
          return handlers.onFail(outcome.error);
      }
    })();
    return Array.isArray(actions) ? (actions as readonly Action[]) : [actions as Action];
  });
