import { Injectable, inject } from '@angular/core';
import { Observable, map, of } from 'rxjs';
import { ENVIRONMENT } from '../../../core/configuration/environment';
import { today } from '../../../core/dates/instant';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { getCurrentToaCoid as company } from '../shared/component-companies.state';
import { ProductRequest } from '../shared/gateway-and-headers.service';
import {
  ManualTransactionChange,
  NewManualTransaction,
  PolicyWithRevisions,
  WfmBalance,
  WfmBalanceTransaction,
  WfmCoworkerTimeOff,
  WfmPolicy,
  WfmPolicyConfiguration,
  WfmRequestCreate,
  WfmRequestUpdate,
  WfmTimeOffRequest,
  WfmTransactionsFilter,
  WfmValidateRequest,
} from './toa.model';

interface Identified {
  readonly id: string;
}
const joined = (list: readonly string[] | null | undefined): string | null => (list?.length ? list.join(',') : null);
const LATEST = '9999-12-31';

@Injectable({ providedIn: 'root' })
export class WfmBalanceService {
  private readonly request = inject(ProductRequest);

  getPersonaBalance(
    personaId: string,
    policyId?: string | null,
    asOfDate?: string | null,
  ): Observable<readonly WfmBalance[]> {
    const params = { asOfDate: asOfDate || today(), policyId: policyId || null };
    return this.request.getList(company, gatewayPath`/api/v1/toa/personas/${personaId}/balances`, params);
  }
}

@Injectable({ providedIn: 'root' })
export class WfmTimeOffApiService {
  private readonly request = inject(ProductRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getPlannedTimeOffForPersona(
    personaId: string,
    page = 1,
    perPage = this.pageSize,
  ): Observable<readonly WfmTimeOffRequest[]> {
    const path = gatewayPath`/api/v1/toa/personas/${personaId}/timeoff-requests/planned`;
    return this.request.getList(company, path, { page: String(page), per_page: String(perPage) });
  }
  getTimeOffRequestDetails(requestId: string): Observable<WfmTimeOffRequest> {
    return this.request
      .get<WfmTimeOffRequest>(company, gatewayPath`api/v1/toa/time-off-requests/${requestId}`)
      .pipe(map((request) => ({ ...recordIn(request, 'status'), id: requestId })));
  }
  getTimeOffPolicyConfigurationInformation(policyId: string): Observable<WfmPolicyConfiguration> {
    return this.request.get(company, gatewayPath`api/v1/toa/time-off-policies/${policyId}/configuration`);
  }
  createTimeOffRequest(requestCreate: WfmRequestCreate): Observable<Identified> {
    return this.request.post(company, gatewayPath`api/v1/toa/time-off-requests`, requestCreate);
  }
  updateTimeOffRequest(requestId: string, requestUpdate: WfmRequestUpdate): Observable<Identified> {
    return this.request.patch(company, gatewayPath`api/v1/toa/time-off-requests/${requestId}`, requestUpdate);
  }
  validateTimeOffRequestAndGetDuration(validateRequest: WfmValidateRequest): Observable<number> {
    return this.request.post(company, gatewayPath`api/v1/toa/time-off-requests/duration`, validateRequest);
  }
}

@Injectable({ providedIn: 'root' })
export class WfmBalanceTransactionService {
  private readonly request = inject(ProductRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getBalanceTransactions(
    personaId: string,
    page = 1,
    perPage = this.pageSize,
    filter?: Partial<WfmTransactionsFilter> | null,
  ): Observable<readonly WfmBalanceTransaction[]> {
    return this.request.getList(company, gatewayPath`/api/v1/toa/personas/${personaId}/balance-transactions`, {
      page: String(page),
      per_page: String(perPage),
      year: filter?.year ? String(filter.year) : null,
      transactionTypes: joined(filter?.transactionTypes),
      policyIds: joined(filter?.policyIds),
    });
  }
  createManualBalanceTransaction(transaction: NewManualTransaction): Observable<unknown> {
    return this.request.post(company, gatewayPath`/api/v1/toa/balance-transactions`, transaction);
  }
  updateManualBalanceTransaction(transaction: ManualTransactionChange, transactionId: string): Observable<unknown> {
    return this.request.patch(company, gatewayPath`/api/v1/toa/balance-transactions/${transactionId}`, transaction);
  }
  deleteManualBalanceTransaction(transactionId: string): Observable<unknown> {
    return this.request.delete(company, gatewayPath`/api/v1/toa/balance-transactions/${transactionId}`);
  }
}

export interface CompanyDisplayPreferences {
  readonly displayPreferences?: { readonly durationDisplayOption?: string | null } | null;
}

@Injectable({ providedIn: 'root' })
export class WfmToaDisplayPreferencesService {
  private readonly request = inject(ProductRequest);

  getCompanyDisplayPreferences(companyId: string): Observable<CompanyDisplayPreferences> {
    return this.request.get(company, gatewayPath`/api/v1/wfm/companies/${companyId}/display-preferences/toa`);
  }
}

export interface TeamRequestsQuery {
  readonly approverId: string | null;
  readonly page?: number;
  readonly perPage?: number;
  readonly startDate?: string | null;
  readonly endDate?: string | null;
  readonly includeMyPolicyApproverRequests?: boolean | null;
  readonly statuses?: string | null;
  readonly name?: string | null;
  readonly teams?: readonly string[] | null;
  readonly sortBy?: string | null;
}

@Injectable({ providedIn: 'root' })
export class WfmTeamTimeOffRequestService {
  private readonly request = inject(ProductRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getTeamRequests(query: TeamRequestsQuery): Observable<readonly WfmTimeOffRequest[]> {
    const { page = 1, perPage = this.pageSize, statuses, sortBy } = query;
    if (!query.approverId) return of([]);
    return this.request.getList(company, gatewayPath`/api/v1/toa/time-off-requests`, {
      page: String(page),
      per_page: String(perPage),
      ...this.common(query),
      statuses: !statuses || statuses === 'ALL' ? 'PENDING_APPROVAL,APPROVED' : statuses,
      sortBy: sortBy || null,
    });
  }
  getPendingRequestCount(query: Omit<TeamRequestsQuery, 'page' | 'perPage' | 'statuses' | 'sortBy'>) {
    if (!query.approverId) return of(0);
    const path = gatewayPath`/api/v1/toa/time-off-requests/pending/count`;
    return this.request.get<number>(company, path, this.common(query));
  }

  /** A flag that is off is never sent. */
  private common({
    approverId,
    startDate,
    endDate,
    includeMyPolicyApproverRequests = true,
    name,
    teams,
  }: TeamRequestsQuery) {
    return {
      approverId,
      startDate: startDate || null,
      endDate: endDate || null,
      includeMyPolicyApproverRequests: includeMyPolicyApproverRequests ? 'true' : null,
      name: name || null,
      teams: teams?.length ? teams : null,
    };
  }
}

@Injectable({ providedIn: 'root' })
export class WfmTimeOffPoliciesService {
  private readonly request = inject(ProductRequest);

  findPoliciesByPersonaId(
    personaId: string,
    startDate: string,
    endDate = LATEST,
    dollarPolicyIncluded = true,
    childPolicyIncluded = true,
  ): Observable<readonly WfmPolicy[]> {
    return this.request.getList(company, gatewayPath`/api/v1/toa/time-off-policies/personas/${personaId}/policies`, {
      startDate,
      endDate,
      dollarPolicyIncluded: String(dollarPolicyIncluded),
      childPolicyIncluded: String(childPolicyIncluded),
    });
  }
}

@Injectable({ providedIn: 'root' })
export class WfmEmployeeTeamTimeOffService {
  private readonly request = inject(ProductRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getTeamTimeOff(
    personaId: string,
    startDate: string,
    endDate: string,
    page = 1,
    perPage = this.pageSize,
  ): Observable<readonly WfmCoworkerTimeOff[]> {
    const params = { startDate, endDate, page: String(page), per_page: String(perPage) };
    return this.request.getList(company, gatewayPath`/api/v1/toa/personas/${personaId}/team-time-off-requests`, params);
  }
}

/** What can be asked for in a span of days. */
@Injectable({ providedIn: 'root' })
export class WfmTimeCodeService {
  private readonly request = inject(ProductRequest);

  getTimeCodes(startDate: string, endDate: string): Observable<readonly PolicyWithRevisions[]> {
    const path = gatewayPath`/api/v1/toa/employee/get-my-request-policies`;
    return this.request.getList(company, path, { startDate, endDate });
  }
  getEmployeeTimeCodes(
    startDate: string,
    endDate: string,
    personaId: string,
  ): Observable<readonly PolicyWithRevisions[]> {
    const path = gatewayPath`/api/v1/toa/employee/get-request-persona-policies`;
    return this.request.getList(company, path, { startDate, endDate, personaId });
  }
}
