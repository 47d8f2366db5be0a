import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { Approver, ChangeOutcome } from '../../core/changes/workflow-response';
import { WorkflowSubmitService } from '../../core/changes/workflow-submit.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { GatewayPath, gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { PhoneNumber, digitsOnly } from '../../core/ids/phone-number';
import { PeopleConstants } from '../people-constants';
import { showFailedChange } from '../failed-change';
import { AltPhoneNumberValue } from './alternate-phones.model';

const MESSAGES = {
  success: ['mobile.person.updateSubmit', ToastType.Success],
  pending: ['mobile.core.successfullySubmittedRequest', ToastType.Success],
} as const;

/** Changes the alternate phone numbers of an employee. Each call tells the user how it ended, and gives whether it was taken. */
@Injectable({ providedIn: 'root' })
export class AltPhoneNumberWorkflowService {
  private readonly gateway = inject(GatewayRequest);
  private readonly workflow = inject(WorkflowSubmitService);
  private readonly employees = inject(EmployeeDataService);
  private readonly store = inject(Store);

  submitAltPhoneNumberAddWorkflowRequest(employeeId: string, data: AltPhoneNumberValue): Observable<boolean> {
    return this.submit(employeeId, (path, params, approvers) =>
      this.gateway.post(path, { data, approvers }, { params }),
    );
  }

  submitAltPhoneNumberEditWorkflowRequest(
    employeeId: string,
    data: AltPhoneNumberValue,
    type: string | undefined,
    oldNumber: string,
  ): Observable<boolean> {
    const number = digitsOnly(oldNumber);
    return this.submit(employeeId, (path, params, approvers) =>
      this.gateway.put(path, { data, type, number, approvers }, { params }),
    );
  }

  submitAltPhoneNumberDeleteWorkflowRequest(
    employeeId: string,
    altPhoneNumber: PhoneNumber,
    type: string | undefined,
  ): Observable<boolean> {
    const number = digitsOnly(altPhoneNumber.number);
    return this.submit(employeeId, (path, params, approvers) =>
      this.gateway.delete(path, { params, body: { type, number, approvers } }),
    );
  }

  private submit(
    employeeId: string,
    send: (path: GatewayPath, params: { coid: string | null }, approvers: readonly Approver[]) => Observable<unknown>,
  ): Observable<boolean> {
    const { eeid, coid } = splitEmployeeId(employeeId);
    const path = gatewayPath`/api/v1/employees/${eeid}/alternate-phones`;
    return this.workflow
      .submit((approvers) => send(path, { coid }, approvers))
      .pipe(map((outcome) => this.take(employeeId, outcome)));
  }

  private take(employeeId: string, outcome: ChangeOutcome): boolean {
    if (outcome.kind === 'withdrawn') return false;
    if (outcome.kind === 'failure') {
      this.store.dispatch(showFailedChange(outcome.error));
      // the user is told to look whether it went through
      if (isUnanswered(outcome.error)) this.reload(employeeId);
      return false;
    }
    const [translationKey, type] = MESSAGES[outcome.kind];
    this.store.dispatch(ShowTranslatedToast({ payload: { id: 'AlternatePhoneNumberChange', translationKey, type } }));
    this.reload(employeeId);
    return true;
  }

  private reload(employeeId: string): void {
    this.employees.loadEmployee(employeeId);
    this.store.dispatch(
      LoadPendingWorkflowItemsCount({ payload: { employeeId, jobCode: PeopleConstants.EEOtherPhone } }),
    );
  }
}
