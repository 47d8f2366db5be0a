import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { TavroResponse } from '../shared/tavro-api.constants';
import { TavroTimesheet, TavroTimesheetSettings } from './tavro-timesheet.model';
import { TavroTimeEntry } from './time-entry';

export interface TavroPeriod {
  readonly startDate: string;
  readonly endDate: string;
}
export interface TavroPeriodOfEmployees extends TavroPeriod {
  readonly empIds: readonly string[];
}
export interface TavroAttestationAnswer extends TavroPeriod {
  readonly attested: boolean;
  readonly employeeComment: string;
}
const AS_IT_CAME = { keepError: true } as const;
const AS_JSON = { ...AS_IT_CAME, headers: { 'Content-Type': 'application/json' } } as const;
type Answer = Observable<TavroResponse<unknown>>;

/** Timesheets of single employees at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class TavroTimesheetApiService {
  private readonly gateway = inject(GatewayRequest);

  /** One's own, of the period that holds the day. */
  getEmployeeTimesheets(date: string): Observable<TavroTimesheet | undefined> {
    return this.gateway
      .get<TavroResponse<TavroTimesheet>>(gatewayPath`/api/tavro/v2/time-employee/timesheet`, {
        params: { date },
        ...AS_IT_CAME,
      })
      .pipe(map(({ responses: timesheet }) => timesheet));
  }
  getEmployeeTimesheetSettings(empId?: string | null): Observable<TavroTimesheetSettings> {
    return this.gateway
      .get<TavroResponse<TavroTimesheetSettings>>(gatewayPath`/api/tavro/v2/time-employee/settings`, {
        params: { empId: empId || null },
        ...AS_IT_CAME,
      })
      .pipe(map(({ responses: settings }) => recordIn(settings, 'allPaycodes', 'availableTimesheetColumns')));
  }
  submitTimesheet(startDate: string, endDate: string): Answer {
    return this.gateway.post(gatewayPath`/api/tavro/v1/timeEmployee/timesheet/submit`, { startDate, endDate }, AS_JSON);
  }
  attestTimesheet(startDate: string, endDate: string, attested: boolean, employeeComment: string): Answer {
    const body = { startDate, endDate, attested, employeeComment };
    return this.gateway.post(gatewayPath`/api/tavro/v1/timeEmployee/timesheet/attest`, body, AS_JSON);
  }
  openTimesheet(body: TavroPeriodOfEmployees): Answer {
    return this.gateway.post(gatewayPath`/api/tavro/v1/timeEmployee/timesheet/open`, body, AS_JSON);
  }
  addEmployeeTimeEntry(entry: TavroTimeEntry): Answer {
    return this.gateway.post(gatewayPath`/api/tavro/v2/time-employee/time-entry`, entry, AS_JSON);
  }
  updateEmployeeTimeEntry(entry: TavroTimeEntry): Answer {
    return this.gateway.put(gatewayPath`/api/tavro/v2/time-employee/time-entry`, entry, AS_JSON);
  }
  deleteEmployeeTimeEntry({ timeId }: Pick<TavroTimeEntry, 'timeId'>): Answer {
    return this.gateway.delete(gatewayPath`/api/tavro/v2/time-employee/time-entry/${String(timeId)}`, AS_IT_CAME);
  }
  /** The server writes a line break as two letters. */
  removeTavroSpecialChars<T extends string | null | undefined>(text: T): T {
    return (text ? text.replaceAll('\\n', '') : text) as T;
  }
}
