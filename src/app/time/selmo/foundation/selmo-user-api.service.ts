import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { SelmoEmployeeLookup, SelmoFormPermissions, SelmoUser, SelmoUserLocale } from './selmo-records';

/** Who the signed-in user is for the server, and what they may do. */
@Injectable({ providedIn: 'root' })
export class SelmoUserApiService {
  private readonly gateway = inject(GatewayRequest);

  getCurrentUser(employee = false): Observable<SelmoUser> {
    return this.gateway
      .get<SelmoUser>(gatewayPath`/api/v1/selmo/user/current`, { params: { employee } })
      .pipe(map((user) => recordIn(user, 'employee')));
  }
  getUserLocale(): Observable<SelmoUserLocale> {
    return this.gateway
      .get<SelmoUserLocale>(gatewayPath`/api/v1/selmo/i18n/user-locale`)
      .pipe(map((locale) => recordIn(locale)));
  }
  /** For callers that tell the user of a failure. */
  getSelmoEmployeeByEeidAndCoid(eeid: string, coid: string, full = false): Observable<SelmoEmployeeLookup> {
    const path = gatewayPath`/api/v1/selmo/employee/companies/${coid}/employees/${eeid}`;
    return this.gateway.get(path, { params: { full } });
  }
  getAccessibleElementsForSingleForm(formName: string): Observable<SelmoFormPermissions> {
    return this.gateway
      .get<{
        readonly mapOfAccessibleFormElements: Readonly<Record<string, SelmoFormPermissions>>;
      }>(gatewayPath`/api/v1/selmo/form/accessible-elements`, { params: { formNames: [formName] } })
      .pipe(map(({ mapOfAccessibleFormElements: forms }) => forms[formName] ?? {}));
  }
}
