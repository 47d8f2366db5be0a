/*
 * Puts the Tavro endpoints of the gateway behind typed methods. Most answers arrive in an envelope
 * whose content sits under responses; the methods take it out, so callers see just the content.
 * The punch keeps its envelope, and the lookup of the employee number has none. Failures aren't
 * caught here and reach the subscriber as errors of the stream.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import {
  GroupLinkageSettings,
  GroupOption,
  TavroEmployeeGroupsRequest,
  TavroEmployeeSchedule,
  TavroManagerAccess,
  TavroPunch,
  TavroPunchRequest,
  TavroRecord,
  TavroResponse,
  TransferGroup,
} from './tavro-api.constants';

/**
 * Shared by the two calls that hand over a request object, the punch and the search for groups.
 */
const AS_JSON = { headers: { 'Content-Type': 'application/json' }, keepError: true } as const;

/** The Tavro time clock at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class TavroTimeClockApiService {
  private readonly gateway = inject(GatewayRequest);

  /**
   * The punches are typed without an id, while the store's list of activities picks its entries by
   * id. Whoever passes them on to the store has to supply one.
   */
  getRecentActivity(): Observable<readonly Omit<TavroPunch, 'id'>[]> {
    return this.gateway
      .get<TavroResponse<readonly TavroPunch[]>>(gatewayPath`/api/v2/tavro/punches`)
      .pipe(map(({ responses: punches }) => punches));
  }
  /**
   * The field currentTime is named to recordIn here, unlike for the other settings records.
   */
  getEmployeeSchedule(): Observable<TavroEmployeeSchedule> {
    return this.gateway
      .get<TavroResponse<TavroEmployeeSchedule>>(gatewayPath`/api/v1/tavro/employeeschedule`)
      .pipe(map(({ responses: schedule }) => recordIn(schedule, 'currentTime')));
  }
  /**
   * The list sits one level deeper than elsewhere, under responses.transferGroups. An answer whose
   * responses is null fails in the destructuring, and RxJS turns that into an error of the stream.
   */
  getTransferGroups(): Observable<readonly TransferGroup[]> {
    return this.gateway
      .get<TavroResponse<{ readonly transferGroups: readonly TransferGroup[] }>>(
        gatewayPath`/api/v1/tavro/transfergroups`,
      )
      .pipe(map(({ responses: { transferGroups } }) => listIn(transferGroups)));
  }
  getEmployeeSetupSummary(): Observable<TavroRecord> {
    return this.gateway
      .get<TavroResponse<TavroRecord>>(gatewayPath`/api/v2/tavro/employee-setup-summary`)
      .pipe(map(({ responses: summary }) => summary));
  }
  getActiveEmployee(): Observable<TavroRecord> {
    return this.gateway
      .get<TavroResponse<TavroRecord>>(gatewayPath`/api/v2/tavro/active-employee`)
      .pipe(map(({ responses: employee }) => employee));
  }
  /** The whole answer: its status tells whether the punch counts. */
  performPunch(body: TavroPunchRequest): Observable<TavroResponse<TavroPunch>> {
    // Nothing is unwrapped, since the status would be lost with the envelope.
    return this.gateway.post(gatewayPath`/api/v1/tavro/punch`, body, AS_JSON);
  }
  getEmployeeGroups(request: TavroEmployeeGroupsRequest): Observable<readonly GroupOption[]> {
    return this.gateway
      .search<TavroResponse<readonly GroupOption[]>>(gatewayPath`/api/v2/tavro/employee-groups`, request, AS_JSON)
      .pipe(map(({ responses: options }) => listIn(options)));
  }
  getGroupLinkageSettings(): Observable<GroupLinkageSettings> {
    return this.gateway
      .get<TavroResponse<GroupLinkageSettings>>(gatewayPath`/api/v2/tavro/group-linkage-settings`)
      .pipe(map(({ responses: settings }) => recordIn(settings)));
  }
  getManagerAccessSettings(): Observable<TavroManagerAccess> {
    return this.gateway
      .get<TavroResponse<TavroManagerAccess>>(gatewayPath`/api/v1/tavro/getManagerAccessSettings`)
      .pipe(map(({ responses: settings }) => recordIn(settings)));
  }
  /**
   * Both parts of the employee's id are needed and travel as query parameters, for example
   * eeid=1234 and coid=ABC.
   */
  getEmpIdByEeid(eeid: string, coid: string): Observable<string | number> {
    return this.gateway
      .get<{
        /**
         * The number stands at the top of this answer instead of under responses, and it may be
         * text or numeric, so compare it with care for its type.
         */
        readonly empId: string | number;
      }>(gatewayPath`/api/v1/tavro/getEmpIdByEeid`, { params: { eeid, coid } })
      .pipe(map((answer) => recordIn(answer, 'empId').empId));
  }
}
