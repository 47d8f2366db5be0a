import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap, take } from 'rxjs';
import { Approver } from '../../core/changes/workflow-response';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { recordIn } from '../../core/http/expected-answer';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import {
  EmergencyContact,
  EmergencyContactFormData,
  EmergencyContactV1,
  EmergencyContactView,
  fromV1,
  toV1,
  toView,
  withUsualFirst,
} from './emergency-contact.model';
import { VIEW_EMERGENCY_CONTACTS } from './emergency-contact-rights';

type Approvers = readonly Approver[];

/** The people to call for an employee. The server has two versions; here contacts always look as in the second. */
@Injectable({ providedIn: 'root' })
export class EmergencyContactsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly flags = inject(FeatureFlagsService);
  private readonly rights = inject(PersonRights);

  getList(employeeId: string): Observable<EmergencyContactView[]> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.inVersion(
      () =>
        this.gateway
          .get<EmergencyContact[]>(gatewayPath`api/v2/employees/${eeid}/contacts`, { keepError: true })
          .pipe(map((contacts) => contacts.map(toView))),
      () =>
        this.gateway
          .get<EmergencyContactV1[]>(gatewayPath`api/v1/employees/${eeid}/contacts`, { keepError: true })
          .pipe(map((contacts) => contacts.map((contact) => toView(fromV1(contact))))),
    );
  }

  getFormData(): Observable<EmergencyContactFormData> {
    return this.gateway
      .get<EmergencyContactFormData>(gatewayPath`api/v1/employees/emergency-contacts/form-data`, { keepError: true })
      .pipe(map((data) => withUsualFirst(recordIn(data, 'relationship'))));
  }

  create(employeeId: string, contact: EmergencyContact, approvers: Approvers): Observable<unknown> {
    const { eeid } = splitEmployeeId(employeeId);
    const post = (path: ReturnType<typeof gatewayPath>, data: object) =>
      this.gateway.post(path, { data, approvers }, { keepError: true });
    return this.inVersion(
      () => post(gatewayPath`api/v2/employees/${eeid}/emergency-contacts`, contact),
      () => post(gatewayPath`api/v1/employees/${eeid}/emergency-contacts`, toV1(contact)),
    );
  }

  edit(employeeId: string, contact: EmergencyContact, approvers: Approvers): Observable<unknown> {
    const [{ eeid }, id] = [splitEmployeeId(employeeId), contact.contactId ?? ''];
    const put = (path: ReturnType<typeof gatewayPath>, data: object) =>
      this.gateway.put(path, { data, approvers }, { keepError: true });
    return this.inVersion(
      () => put(gatewayPath`api/v2/employees/${eeid}/emergency-contacts/${id}`, contact),
      () => put(gatewayPath`api/v1/employees/${eeid}/emergency-contacts/${id}`, toV1(contact)),
    );
  }

  /** Version 2 has no way of its own for this. */
  remove(employeeId: string, contact: EmergencyContactView, approvers: Approvers): Observable<unknown> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway.delete(gatewayPath`api/v1/employees/${eeid}/emergency-contacts/${contact.contactId}`, {
      body: { data: contact, approvers },
      keepError: true,
    });
  }

  /** Says nothing until it is known. */
  canIViewEmergencyContacts(employeeId: string): Observable<boolean> {
    return this.rights.has(employeeId, VIEW_EMERGENCY_CONTACTS);
  }

  private inVersion<T>(second: () => Observable<T>, first: () => Observable<T>): Observable<T> {
    return this.flags.isOn(flag.EMERGENCY_CONTACTS_V2).pipe(
      take(1),
      switchMap((isOn) => (isOn ? second() : first())),
    );
  }
}
