import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { Approver } from '../../core/changes/workflow-response';
import { Code } from '../../core/employee-data/people/employment.model';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { TerminationReasonSet, TerminationRequest } from './termination.model';

const JSON_HEADERS = { 'Content-Type': 'application/json' };
const OPTIONS = { headers: JSON_HEADERS, keepError: true };

/** The end of an employment. Every request goes out once. */
@Injectable({ providedIn: 'root' })
export class TerminationService {
  private readonly gateway = inject(GatewayRequest);
  private readonly authentication = inject(AuthManagementService);

  getTerminationTypes(countryCode: string): Observable<TerminationReasonSet> {
    return this.gateway.get(gatewayPath`api/v1/termination-reasons`, { ...OPTIONS, params: { countryCode } });
  }
  getCobraQualifyingReasons(): Observable<readonly Code[]> {
    return this.gateway.get(gatewayPath`api/v1/cobra-qualifying-reasons`, OPTIONS);
  }
  getRoeReasons(): Observable<readonly Code[]> {
    return this.gateway.get(gatewayPath`api/v1/roe-reasons`, OPTIONS);
  }

  submitTerminationRequest(
    employeeId: string,
    request: TerminationRequest & { readonly approvers?: readonly Approver[] },
  ): Observable<unknown> {
    const { eeid, coid } = splitEmployeeId(employeeId);
    return this.gateway.post(gatewayPath`api/v1/employees/${eeid}/terminate`, request, {
      params: { coid },
      headers: this.authentication.attachHighRiskFeatureHttpHeader(JSON_HEADERS),
      keepError: true,
    });
  }
}
