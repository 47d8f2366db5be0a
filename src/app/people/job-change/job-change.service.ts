import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { Approver } from '../../core/changes/workflow-response';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { JobChange } from './job-change.model';

@Injectable({ providedIn: 'root' })
export class JobChangeService {
  private readonly gateway = inject(GatewayRequest);
  private readonly authentication = inject(AuthManagementService);

  /** Goes out once: pay must not change twice. */
  submit(employeeId: string, data: JobChange, approvers: readonly Approver[]): Observable<unknown> {
    const { eeid, coid } = splitEmployeeId(employeeId);
    return this.gateway.post(
      gatewayPath`api/v1/employees/${eeid}/job-change`,
      { data, approvers },
      { params: { coid }, headers: this.authentication.attachHighRiskFeatureHttpHeader(), keepError: true },
    );
  }
}
