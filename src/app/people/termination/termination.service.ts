import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { Approver } from '../../core/changes/workflow-response';
import { Code } from '../../core/employee-data/people/employment.model';
import { listIn, recordIn } from '../../core/http/expected-answer';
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
    return this.gateway
      .get<TerminationReasonSet>(gatewayPath`api/v1/termination-reasons`, { ...OPTIONS, params: { countryCode } })
      .pipe(map((answer) => recordIn(answer, 'terminationReasons', 'terminationTypes')));
  }
  getCobraQualifyingReasons(): Observable<readonly Code[]> {
    return this.gateway.get<readonly Code[]>(gatewayPath`api/v1/cobra-qualifying-reasons`, OPTIONS).pipe(map(listIn));
  }
  getRoeReasons(): Observable<readonly Code[]> {
    return this.gateway.get<readonly Code[]>(gatewayPath`api/v1/roe-reasons`, OPTIONS).pipe(map(listIn));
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
