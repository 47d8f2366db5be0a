import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { Approver } from '../../../core/changes/workflow-response';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { LoggerService } from '../../../core/logging/logger.service';
import { CoreAccrual, CorePtoPlan, CorePtoRequest, CorePtoSummary, NewCorePtoRequest } from './core-time-off.model';

/** Time off of the HR product itself. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class CorePtoService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getSummary(noCache = false): Observable<CorePtoSummary> {
    return this.gateway.get(gatewayPath`/api/v1/pto/zq/summary`, {
      headers: noCache ? { 'Cache-control': 'no-cache' } : {},
      ...this.onFailure('CorePtoService: Error getting pto summary from server.'),
    });
  }
  getPlans(): Observable<readonly CorePtoPlan[]> {
    return this.gateway.get(
      gatewayPath`/api/v1/pto/zq/balances`,
      this.onFailure('PtoPlansService: Error getting pto plan from server.'),
    );
  }
  getAccruals(page: number, limit: number, plancode?: string | null): Observable<readonly CoreAccrual[]> {
    return this.gateway.get(gatewayPath`/api/v1/pto/zq/accruals`, {
      params: { page, limit, plancode: plancode || null },
      ...this.onFailure('CorePtoService: Error getting pto accruals from server.'),
    });
  }
  getRequests(page: number, limit: number, plancode?: string | null): Observable<readonly CorePtoRequest[]> {
    return this.gateway.get(gatewayPath`/api/v1/pto/zq/requests`, {
      params: { page, limit, plancode: plancode || null },
      ...this.onFailure('PtoRequestsService: Error getting pto requests from server.'),
    });
  }
  createTimeOffRequest(request: NewCorePtoRequest, approvers: readonly Approver[] = []): Observable<unknown> {
    const body = approvers.length > 0 ? { ...request, approvers } : request;
    return this.gateway.post(gatewayPath`/api/v1/pto/zq/requests`, body, {
      headers: { 'Content-Type': 'application/json' },
      keepError: true,
    });
  }

  private onFailure(message: string) {
    return { onFailure: (error: unknown) => this.logger.info(message, { error }) };
  }
}
