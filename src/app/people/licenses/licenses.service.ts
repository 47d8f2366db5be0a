import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, map } from 'rxjs';
import { Approver } from '../../core/changes/workflow-response';
import { GenericCodesService } from '../../core/code-tables/generic-codes.service';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { parseDay } from '../../core/dates/calendar-day';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { ListPage } from '../../core/lists/remote-collection';
import { License, LicenseChange, LicenseSummary } from './licenses.model';
import { getLicenseSummary } from './licenses.state';

type Approvers = readonly Approver[];

const TYPES = 'LicenseType';
const PROVIDERS = 'LicenseProvider';

const withDays = ({ received, renewal, ...license }: License): License => ({
  ...license,
  received: parseDay(received),
  renewal: parseDay(renewal),
});

/** What people are licensed or certified to do. */
@Injectable({ providedIn: 'root' })
export class LicensesService {
  private readonly gateway = inject(GatewayRequest);
  private readonly codes = inject(GenericCodesService);
  private readonly store = inject(Store);
  private readonly limit = inject(ENVIRONMENT).defaultPageSize;

  /** Of the last one loaded; null while there is none. */
  getLicenseSummary$(employeeId: string): Observable<LicenseSummary | null> {
    return this.store.select(getLicenseSummary({ employeeId }));
  }

  getSummary(employeeId: string): Observable<LicenseSummary> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway
      .get<LicenseSummary>(gatewayPath`api/v1/employees/${eeid}/licenses/summary`, {
        caller: 'LicensesService.getSummary',
      })
      .pipe(map(({ expiringCount }) => ({ expiringCount })));
  }

  getPage(employeeId: string, page: number): Observable<ListPage<License>> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway
      .get<ListPage<License>>(gatewayPath`api/v1/employees/${eeid}/licenses`, {
        params: { page, limit: this.limit },
        caller: 'LicensesService.getPage',
      })
      .pipe(map(({ items, hasMore }) => ({ items: items.map(withDays), hasMore, page })));
  }

  getChoices(): Observable<{ licenseTypes: readonly CodeDescription[]; providerTypes: readonly CodeDescription[] }> {
    return this.codes.getMultipleGenericCodes([TYPES, PROVIDERS]).pipe(
      map(({ [TYPES]: licenseTypes, [PROVIDERS]: providerTypes }) => {
        if (!licenseTypes) throw new Error('The answer holds no kinds of licenses');
        return { licenseTypes, providerTypes: providerTypes ?? [] };
      }),
    );
  }

  save(employeeId: string, { id, ...data }: LicenseChange, approvers: Approvers): Observable<unknown> {
    const { eeid } = splitEmployeeId(employeeId);
    const [body, options] = [{ data, approvers }, { keepError: true }];
    return id
      ? this.gateway.put(gatewayPath`api/v1/employees/${eeid}/licenses/${id}`, body, options)
      : this.gateway.post(gatewayPath`api/v1/employees/${eeid}/licenses`, body, options);
  }

  remove(employeeId: string, id: string, approvers: Approvers): Observable<unknown> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway.delete(gatewayPath`api/v1/employees/${eeid}/licenses/${id}`, {
      body: { approvers },
      keepError: true,
    });
  }
}
