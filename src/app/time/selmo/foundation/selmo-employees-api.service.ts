import { Injectable, inject } from '@angular/core';
import { Observable, catchError, map, of } from 'rxjs';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { LoggerService } from '../../../core/logging/logger.service';
import { SelmoEmployeeLookup } from './selmo-records';

/** Who an employee of the time product is for HR. */
export interface SelmoHrIds {
  readonly id: string;
  readonly eeid: string;
  readonly coid: string;
}

@Injectable({ providedIn: 'root' })
export class SelmoEmployeesApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getEmployeeLookup(empName: string): Observable<Readonly<Record<string, SelmoEmployeeLookup>>> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/employee/lookup`, { params: { empNames: [empName] } });
  }

  /** Who somebody of HR is here; null when that can't be had. */
  getEmployeeByEeidAndCoid(eeid: string, coid: string, full = false): Observable<SelmoEmployeeLookup | null> {
    const path = gatewayPath`/api/v1/selmo/employee/companies/${coid}/employees/${eeid}`;
    return this.gateway.get<SelmoEmployeeLookup>(path, { params: { full } }).pipe(
      map((employee) => recordIn(employee, 'name')),
      catchError((error: unknown) => {
        this.logger.debug(
          'SELMO Employee API: Caught error when trying to retrieve employee info by eeid, coid. Returning null.',
          { error, context: { eeid, coid } },
        );
        return of(null);
      }),
    );
  }

  /** Null when they can't be had. Who isn't known to HR isn't among them. */
  getEeidCoidForEmpIds(ids: readonly string[]): Observable<readonly SelmoHrIds[] | null> {
    return this.gateway.get<readonly SelmoHrIds[]>(gatewayPath`/api/v1/selmo/employee/eeids`, { params: { ids } }).pipe(
      catchError((error: unknown) => {
        this.logger.debug(
          'SELMO Employee API: Caught error when trying to retrieve eeids/coids for selmo empIds. Returning null.',
          { error, context: { selmoEmpIds: ids } },
        );
        return of(null);
      }),
    );
  }
}
