import { Injectable, inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { Change } from '../../core/changes/change';
import { LoadPendingWorkflowItemsCount } from '../../core/changes/pending-workflow.actions';
import { Approver, waitsForApproval } from '../../core/changes/workflow-response';
import { selectPxProfile } from '../../core/employee-data/employee-data.selectors';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { GatewayPath, gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest, GatewayWriteOptions } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { PhoneNumber, digitsOnly } from '../../core/ids/phone-number';
import { PeopleConstants } from '../people-constants';
import { AltPhoneNumberValue, CHANGES_ALTERNATE_PHONES, isAlternateOf } from './alternate-phones.model';

const toPhone = ({ type, ...phone }: AltPhoneNumberValue): PhoneNumber => ({ ...phone, ...(type && { type }) });

/** What can be changed of the alternate phone numbers of an employee. */
@Injectable({ providedIn: 'root' })
export class AltPhoneNumberWorkflowService {
  private readonly gateway = inject(GatewayRequest);
  private readonly store = inject(Store);

  add(employeeId: string, data: AltPhoneNumberValue): Change {
    return {
      ...this.changeOf(employeeId, (path, options, approvers) => this.gateway.post(path, { data, approvers }, options)),
      onSaved: (answer) => this.takeIn(employeeId, answer, (phones) => [...phones, toPhone(data)]),
    };
  }

  edit(employeeId: string, data: AltPhoneNumberValue, type: string | undefined, oldNumber: string): Change {
    const number = digitsOnly(oldNumber);
    return {
      ...this.changeOf(employeeId, (path, options, approvers) =>
        this.gateway.put(path, { data, type, number, approvers }, options),
      ),
      onSaved: (answer) =>
        this.takeIn(employeeId, answer, (phones) =>
          phones.map((phone) => (isAlternateOf({ type, number }, phone) ? toPhone(data) : phone)),
        ),
    };
  }

  delete(employeeId: string, altPhoneNumber: PhoneNumber, type: string | undefined): Change {
    // the one on show may lack digits with which it is stored
    const phones = this.store.selectSignal(selectPxProfile(employeeId))()?.phoneNumbers;
    const stored = phones?.find((phone) => isAlternateOf({ ...altPhoneNumber, type }, phone));
    const number = digitsOnly((stored ?? altPhoneNumber).number);
    return {
      ...this.changeOf(employeeId, (path, options, approvers) =>
        this.gateway.delete(path, { ...options, body: { type, number, approvers } }),
      ),
      onSaved: (answer) =>
        this.takeIn(employeeId, answer, (phones) => phones.filter((phone) => !isAlternateOf({ type, number }, phone))),
    };
  }

  /** The next change names the number as it is now, whether the profile has come anew or not. */
  private takeIn(
    id: string,
    answer: unknown,
    change: (phones: readonly PhoneNumber[]) => readonly PhoneNumber[],
  ): readonly Action[] {
    const profile = this.store.selectSignal(selectPxProfile(id))();
    if (waitsForApproval(answer) || !profile) return [];
    const changes = { phoneNumbers: change(profile.phoneNumbers ?? []) };
    return [employeeActions.profileChanged({ payload: { id: profile.id, changes } })];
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
      inTurnWith: CHANGES_ALTERNATE_PHONES,
    };
  }
}
