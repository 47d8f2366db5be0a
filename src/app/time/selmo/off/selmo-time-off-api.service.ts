import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseDay } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { listIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { SelmoValidationResponse } from '../foundation/selmo-error-handler';
import { SelmoEmployeeLookup, SelmoNamed, SelmoPage } from '../foundation/selmo-records';
import {
  SelmoApprovalRequest,
  SelmoApproveBody,
  SelmoBalance,
  SelmoBalanceForType,
  SelmoPluginData,
  SelmoReason,
  SelmoRequestBody,
  SelmoRequestDay,
  SelmoTeamFilters,
  SelmoTimeOffRequest,
  SelmoTimeOffType,
} from './selmo-time-off.model';

export interface Rows {
  readonly index: number;
  readonly max: number;
}
/** The server stamps its days with midnight in Greenwich. */
type DayDto = Omit<SelmoRequestDay, 'date' | 'submittedDate' | 'conclusionDate'> & {
  readonly date: string;
  readonly submittedDate?: string | null;
  readonly conclusionDate?: string | null;
};
interface RequestDto {
  readonly id: number;
  readonly days: readonly DayDto[];
}
interface TeamPage extends SelmoPage<{ readonly empName: string; readonly timeOffRequestDto: RequestDto }> {
  /** Who they are that ask. */
  readonly employeeLookups: readonly SelmoEmployeeLookup[];
}
export interface SelmoTeamRequests {
  readonly requests: readonly SelmoApprovalRequest[];
  readonly employeeLookups: readonly SelmoEmployeeLookup[];
}
export interface SelmoBalances {
  readonly balances: readonly SelmoBalance[];
  readonly isAbleToViewYeBalance: boolean;
}

const toRequest = ({ id, days }: RequestDto): SelmoTimeOffRequest => ({
  id,
  days: days.map((day) => ({
    ...day,
    date: parseDay(day.date) as CalendarDay,
    submittedDate: parseDay(day.submittedDate),
    conclusionDate: parseDay(day.conclusionDate),
  })),
});
const toTeamRequests = ({ entities, employeeLookups }: TeamPage): SelmoTeamRequests => ({
  requests: entities.map(({ empName, timeOffRequestDto }) => ({ empName, value: toRequest(timeOffRequestDto) })),
  employeeLookups,
});
const entitiesOf = <T>({ entities }: SelmoPage<T>): readonly T[] => listIn(entities);

/** Time off at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class SelmoTimeOffApiService {
  private readonly gateway = inject(GatewayRequest);

  getTypes(): Observable<readonly SelmoTimeOffType[]> {
    return this.gateway
      .get<SelmoPage<SelmoTimeOffType>>(gatewayPath`/api/v1/selmo/time-off/types`)
      .pipe(map(entitiesOf));
  }
  getReasons(typeName: string): Observable<readonly SelmoReason[]> {
    return this.gateway
      .get<SelmoPage<SelmoReason>>(gatewayPath`/api/v1/selmo/time-off/types/${typeName}/reasons`)
      .pipe(map(entitiesOf));
  }
  getBalances(rows: Rows, empName?: string): Observable<SelmoBalances> {
    return this.gateway
      .get<SelmoPage<SelmoBalance> & Pick<SelmoBalances, 'isAbleToViewYeBalance'>>(
        gatewayPath`/api/v1/selmo/time-off/balances`,
        { params: { ...rows, empName } },
      )
      .pipe(map(({ entities: balances, isAbleToViewYeBalance }) => ({ balances, isAbleToViewYeBalance })));
  }
  getBalanceForType(type: string, day: CalendarDay): Observable<SelmoBalanceForType> {
    const params = { type, start: `${day}T00:00:00` };
    return this.gateway.get(gatewayPath`/api/v1/selmo/time-off/balance`, { params });
  }

  getRequests(rows: Rows): Observable<readonly SelmoTimeOffRequest[]> {
    return this.gateway
      .get<SelmoPage<RequestDto>>(gatewayPath`/api/v1/selmo/time-off/requests`, { params: { ...rows } })
      .pipe(map(({ entities }) => entities.map(toRequest)));
  }
  /** Null when the user has no such request. */
  getRequest(id: number): Observable<SelmoTimeOffRequest | null> {
    return this.gateway
      .get<SelmoPage<RequestDto>>(gatewayPath`/api/v1/selmo/time-off/requests`, { params: { ids: [id] } })
      .pipe(map(({ entities: [request] }) => (request ? toRequest(request) : null)));
  }
  createRequest(body: SelmoRequestBody): Observable<SelmoValidationResponse> {
    return this.gateway.post(gatewayPath`/api/v1/selmo/time-off/requests`, body);
  }
  cancelDays(id: number, dayIds: readonly number[]): Observable<SelmoValidationResponse> {
    return this.gateway.post(gatewayPath`/api/v1/selmo/time-off/requests/${id}/cancel`, { dayIds });
  }

  getTeamRequests({ status, sortBy, teamNames }: SelmoTeamFilters, rows: Rows): Observable<SelmoTeamRequests> {
    return this.gateway
      .get<TeamPage>(gatewayPath`/api/v1/selmo/time-off/team-requests`, {
        params: { status, sortBy, teamNames, ...rows },
      })
      .pipe(map(toTeamRequests));
  }
  getTeamRequest(id: number): Observable<SelmoTeamRequests> {
    return this.gateway
      .get<TeamPage>(gatewayPath`/api/v1/selmo/time-off/team-requests`, { params: { ids: [id] } })
      .pipe(map(toTeamRequests));
  }
  getManagedTeams(rows: Rows, searchTerm: string | null): Observable<readonly SelmoNamed[]> {
    const params = { ...rows, date: `${today()}T00:00:00`, searchTerm };
    return this.gateway
      .get<SelmoPage<SelmoNamed>>(gatewayPath`/api/v1/selmo/time-off/managed-teams`, { params })
      .pipe(map(entitiesOf));
  }
  /** Those that the user leads without anybody between them. */
  getDirectTeams(): Observable<readonly SelmoNamed[]> {
    return this.gateway
      .get<SelmoPage<SelmoNamed>>(gatewayPath`/api/v1/selmo/time-off/direct-teams`)
      .pipe(map(entitiesOf));
  }

  approve(body: SelmoApproveBody): Observable<SelmoValidationResponse> {
    return this.gateway.post(gatewayPath`/api/v1/selmo/time-off/approvals`, body);
  }
  getPluginRequirement(ids: readonly number[]): Observable<{ readonly requirePluginData: boolean }> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/time-off/approvals/plugin-requirement`, { params: { ids } });
  }
  getPluginData(): Observable<SelmoPluginData> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/time-off/approvals/plugin-data`);
  }
}
