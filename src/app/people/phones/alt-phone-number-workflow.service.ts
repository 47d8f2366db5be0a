import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { Change } from '../../core/changes/change';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { Approver } from '../../core/changes/workflow-response';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { GatewayPath, gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest, GatewayWriteOptions } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { PhoneNumber, digitsOnly } from '../../core/ids/phone-number';
import { PeopleConstants } from '../people-constants';
import { AltPhoneNumberValue } from './alternate-phones.model';

/** What can be changed of the alternate phone numbers of an employee. */
@Injectable({ providedIn: 'root' })
export class AltPhoneNumberWorkflowService {
  private readonly gateway = inject(GatewayRequest);

  add(employeeId: string, data: AltPhoneNumberValue): Change {
    return this.changeOf(employeeId, (path, options, approvers) =>
      this.gateway.post(path, { data, approvers }, options),
    );
  }

  edit(employeeId: string, data: AltPhoneNumberValue, type: string | undefined, oldNumber: string): Change {
    const number = digitsOnly(oldNumber);
    return this.changeOf(employeeId, (path, options, approvers) =>
      this.gateway.put(path, { data, type, number, approvers }, options),
    );
  }

  delete(employeeId: string, altPhoneNumber: PhoneNumber, type: string | undefined): Change {
    const number = digitsOnly(altPhoneNumber.number);
    return this.changeOf(employeeId, (path, options, approvers) =>
      this.gateway.delete(path, { ...options, body: { type, number, approvers } }),
    );
  }

  private changeOf(
    employeeId: string,
    send: (path: GatewayPath, options: GatewayWriteOptions, approvers: readonly Approver[]) => Observable<unknown>,
  ): Change {
    const { eeid, coid } = splitEmployeeId(employeeId);
    const path = gatewayPath`/api/v1/employees/${eeid}/alternate-phones`;
    return {
      send: (approvers) => send(path, { params: { coid }, keepError: true }, approvers),
      mayNeedApproval: true,
      saved: 'mobile.person.updateSubmit',
      refused: 'mobile.profile.errorMessage',
      lookAt: 'mobile.people.alternatePhoneNumbers.root',
      loadAnew: () => [
        employeeActions.loadEmployee({ payload: { id: employeeId } }),
        LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.EEOtherPhone } }),
      ],
      inTurnWith: 'Alternate phone number',
    };
  }
}
