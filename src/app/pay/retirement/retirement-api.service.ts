import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of } from 'rxjs';
import { Approver, WorkflowResponse, WorkflowStatus } from '../../core/changes/workflow-response';
import { toDayOfServer, toLocalDate } from '../../core/dates/date-format';
import { recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { MYSELF } from '../../core/ids/employee-id';
import { LoggerService } from '../../core/logging/logger.service';
import { RetirementPlan, RetirementTotals } from './retirement.model';

export interface RetirementAnswer {
  readonly totals: readonly RetirementTotals[];
  readonly plans: readonly RetirementPlan[];
  readonly pendingChanges?: number;
}

export interface RetirementPlanEdit extends WorkflowResponse {
  readonly retirementPlan?: RetirementPlan;
  /** Its words come from the request, not from the server: they are no text for users. */
  readonly isRequestFailure?: true;
  /** Nobody knows whether the change was made. */
  readonly isUnanswered?: true;
}

/** The plans that an employee saves in, at the gateway. */
@Injectable({ providedIn: 'root' })
export class RetirementApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getRetirementTotals(employeeId = MYSELF as string, companyId?: string): Observable<RetirementAnswer> {
    return this.gateway
      .get<RetirementAnswer>(gatewayPath`/api/v1/pay/employees/${employeeId}/retirement-plans`, {
        params: { companyId: companyId || null },
        keepError: true,
        onFailure: (error) =>
          this.logger.error('RetirementApiService: Error getting retirement totals from server.', { error }),
      })
      .pipe(
        map((answer) => recordIn(answer, 'totals', 'plans')),
        map((answer) => ({ ...answer, plans: answer.plans.map(summaryOfPlan) })),
      );
  }

  getRetirementPlanDetails(
    employeeId = MYSELF as string,
    deductionCode: string,
    companyId: string,
  ): Observable<RetirementPlan> {
    return this.gateway
      .get<Readonly<Record<string, unknown>>>(
        gatewayPath`/api/v1/pay/employees/${employeeId}/companies/${companyId}/retirement-plans/${deductionCode}`,
        {
          keepError: true,
          onFailure: (error) =>
            this.logger.error('RetirementApiService: Error getting retirement plan details from server.', { error }),
        },
      )
      .pipe(map((answer) => normalizeRetirementPlanDetail(recordIn(answer, 'deductionCode', 'companyId'))));
  }

  /** A refusal is an answer: the change has failed, not the stream. */
  updateRetirementPlanDetail(
    retirementPlan: RetirementPlan,
    approvers: readonly Approver[] = [],
  ): Observable<RetirementPlanEdit> {
    const { companyId, deductionCode, eePayPerContributionAmt, eeGoalAmt } = retirementPlan;
    return this.gateway
      .put<WorkflowResponse>(
        gatewayPath`/api/v1/pay/employees/${MYSELF}/companies/${companyId}/retirement-plans/${deductionCode}`,
        { approvers, eePayPerContributionAmt, eeGoalAmt },
        { headers: { 'Content-Type': 'application/json' }, keepError: true },
      )
      .pipe(
        map((response) => ({ ...response, retirementPlan })),
        catchError((error: unknown) => {
          const { message } = (error ?? {}) as { readonly message?: unknown };
          return of({
            status: WorkflowStatus.Fail,
            messages: [typeof message === 'string' ? message : ''],
            isRequestFailure: true as const,
            ...(isUnanswered(error) && { isUnanswered: true as const }),
          });
        }),
      );
  }
}

/** The list leaves out some fields: these mustn't empty what the plan's own load has brought. */
function summaryOfPlan(listed: RetirementPlan): RetirementPlan {
  const read = Object.entries(normalizeRetirementPlanDetail({ ...listed }));
  return Object.fromEntries(read.filter(([field]) => field in listed)) as unknown as RetirementPlan;
}

export function normalizeRetirementPlanDetail(answer: Readonly<Record<string, unknown>>): RetirementPlan {
  const { eeGoalRule, deductionStartDate, deductionStopDate } = answer;
  return {
    ...(answer as unknown as RetirementPlan),
    eeGoalRule: typeof eeGoalRule === 'string' ? eeGoalRule.trim().toUpperCase() : '',
    deductionStartDate: toLocalDate(toDayOfServer(deductionStartDate as string)),
    deductionStopDate: toLocalDate(toDayOfServer(deductionStopDate as string)),
  };
}
