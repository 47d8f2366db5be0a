import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { Approver } from '../../../core/changes/workflow-response';
import { listIn } from '../../../core/http/expected-answer';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { LoggerService } from '../../../core/logging/logger.service';
import { CoreAccrual, CorePtoPlan, CorePtoRequest, CorePtoSummary, NewCorePtoRequest } from './core-time-off.model';

/** Time off of the HR product itself. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class CorePtoService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getSummary(noCache = false): Observable<CorePtoSummary> {
    return this.gateway
      .get<CorePtoSummary>(gatewayPath`/api/v1/pto/zq/summary`, {
        headers: noCache ? { 'Cache-control': 'no-cache' } : {},
        ...this.onFailure('CorePtoService: Error getting pto summary from server.'),
      })
      .pipe(map((summary) => ({ ...summary, plans: listIn(summary?.plans) })));
  }
  getPlans(): Observable<readonly CorePtoPlan[]> {
    return this.getList(gatewayPath`/api/v1/pto/zq/balances`, 'PtoPlansService: Error getting pto plan from server.');
  }
  getAccruals(page: number, limit: number, plancode?: string | null): Observable<readonly CoreAccrual[]> {
    return this.getList(
      gatewayPath`/api/v1/pto/zq/accruals`,
      'CorePtoService: Error getting pto accruals from server.',
      { page, limit, plancode: plancode || null },
    );
  }
  getRequests(page: number, limit: number, plancode?: string | null): Observable<readonly CorePtoRequest[]> {
    return this.getList(
      gatewayPath`/api/v1/pto/zq/requests`,
      'PtoRequestsService: Error getting pto requests from server.',
      { page, limit, plancode: plancode || null },
    );
  }
  createTimeOffRequest(request: NewCorePtoRequest, approvers: readonly Approver[] = []): Observable<unknown> {
    const body = approvers.length > 0 ? { ...request, approvers } : request;
    return this.gateway.post(gatewayPath`/api/v1/pto/zq/requests`, body, {
      headers: { 'Content-Type': 'application/json' },
      keepError: true,
    });
  }

  private getList<T>(
    path: GatewayPath,
    failure: string,
    params: Readonly<Record<string, string | number | null>> = {},
  ): Observable<readonly T[]> {
    return this.gateway.get<readonly T[]>(path, { params, ...this.onFailure(failure) }).pipe(map(listIn));
  }
  private onFailure(message: string) {
    return { onFailure: (error: unknown) => this.logger.info(message, { error }) };
  }
}
