import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { tavroAnswer } from '../off/tavro-time-off-api.service';
import { GroupOption, TavroEmployeeGroupsRequest, TavroResponse } from '../shared/tavro-api.constants';
import { TavroPeriodOfEmployees } from './tavro-timesheet-api.service';
import { TavroTimesheet } from './tavro-timesheet.model';

/** What a pay cycle is made of; the app only hands it back. */
export type PayCyclePolicies = readonly (string | number)[];
export interface PayCycle {
  readonly name: string;
  readonly policies: PayCyclePolicies;
}
export interface TavroManagerSettings {
  readonly payCycles: readonly PayCycle[];
  /** Whose timesheets this manager may open. */
  readonly approvalList: readonly string[];
}
export interface TimesheetStatusOption {
  readonly statusId: string;
  readonly status: string;
}
export interface PayCycleSummary {
  readonly startDate: string;
  readonly endDate: string;
  readonly statuses: readonly TimesheetStatusOption[];
}
export interface TeamSummaryDetail {
  readonly payCode: string;
  readonly type: string;
  readonly hours: number;
}
/** One employee's timesheet of the period, as the team's list shows it. */
export interface TeamSummary {
  readonly empId: string;
  readonly employeeName: string;
  readonly status: string;
  readonly hours: number;
  readonly details?: readonly TeamSummaryDetail[] | null;
  readonly displayAttestation?: boolean;
  readonly employeeSubmittedTimesheet?: boolean | null;
  readonly employeeSubmittedAttestation?: boolean;
  readonly agreedToAttest?: boolean;
  readonly missingPunch?: boolean;
}
export interface ManagerFilterGroup {
  readonly groupNumber: number;
  /** Above its choices. */
  readonly groupCaption: string;
  /** On its chip. */
  readonly groupName: string;
}
export interface GroupSelection {
  readonly groupNumber: number;
  readonly options: readonly GroupOption[];
}
export interface TeamSummariesRequest {
  readonly date: string;
  readonly policies: PayCyclePolicies;
  readonly status: string;
  readonly page: number;
  readonly pageSize: number;
  readonly search?: string | null;
  readonly groups?: readonly { readonly groupNumber: number; readonly selectedValues: readonly string[] }[];
}
export interface TeamSummariesPage {
  readonly summaries: readonly TeamSummary[];
  readonly employeeCount: number;
}
export interface TavroApproval extends TavroPeriodOfEmployees {
  readonly approvalStatusId: string;
}

const AS_IT_CAME = { keepError: true } as const;

/** What managers see of their team's timesheets, and approve. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class TavroTeamTimesheetService {
  private readonly gateway = inject(GatewayRequest);

  getManagerSettings(): Observable<TavroManagerSettings> {
    return this.gateway
      .get<TavroResponse<TavroManagerSettings>>(gatewayPath`/api/tavro/v2/time-manager/settings`, AS_IT_CAME)
      .pipe(map((answer) => recordIn(tavroAnswer(answer), 'payCycles', 'approvalList')));
  }
  getManagerFilterGroups(): Observable<readonly ManagerFilterGroup[]> {
    return this.gateway
      .get<TavroResponse<readonly ManagerFilterGroup[]>>(gatewayPath`/api/tavro/v2/time-manager/groups`, AS_IT_CAME)
      .pipe(map((answer) => listIn(tavroAnswer(answer))));
  }
  getGroupOptions(request: TavroEmployeeGroupsRequest): Observable<readonly GroupOption[]> {
    return this.gateway
      .search<TavroResponse<readonly GroupOption[]>>(gatewayPath`/api/v2/tavro/employee-groups`, request, AS_IT_CAME)
      .pipe(map((answer) => listIn(tavroAnswer(answer))));
  }
  getPayCycleSummary(date: string, policies: PayCyclePolicies): Observable<PayCycleSummary> {
    const body = { date, policies };
    return this.gateway
      .search<TavroResponse<PayCycleSummary>>(gatewayPath`/api/tavro/v2/time-manager/pay-cycle`, body, AS_IT_CAME)
      .pipe(map((answer) => recordIn(tavroAnswer(answer), 'startDate', 'statuses')));
  }
  getTeamSummaries(request: TeamSummariesRequest): Observable<TeamSummariesPage> {
    return this.gateway
      .search<TavroResponse<TeamSummariesPage>>(gatewayPath`/api/tavro/v2/time-manager/timesheets`, request, AS_IT_CAME)
      .pipe(map((answer) => recordIn(tavroAnswer(answer), 'summaries')));
  }
  getTimesheet(empId: string, date: string): Observable<TavroTimesheet | undefined> {
    return this.gateway
      .get<TavroResponse<TavroTimesheet>>(gatewayPath`/api/tavro/v2/time-manager/timesheet`, {
        params: { empId, date },
        ...AS_IT_CAME,
      })
      .pipe(map(tavroAnswer));
  }
  /** As it comes: a refusal may say why. */
  approveTimesheets(approval: TavroApproval): Observable<TavroResponse<{ readonly description?: string } | null>> {
    return this.gateway.post(gatewayPath`/api/tavro/v1/time-manager/approve`, approval, AS_IT_CAME);
  }

  /** Groups without a choice don't narrow the list. */
  addSelectedGroupOptionsToRequest(
    request: TeamSummariesRequest,
    selections: readonly GroupSelection[],
  ): TeamSummariesRequest {
    const groups = selections
      .filter(({ options }) => options.length > 0)
      .map(({ groupNumber, options }) => ({ groupNumber, selectedValues: options.map(({ id }) => String(id)) }));
    return { ...request, groups };
  }
}
