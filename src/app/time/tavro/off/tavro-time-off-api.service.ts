import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseDay } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { TavroResponse, TavroReturnStatus } from '../shared/tavro-api.constants';
import {
  TavroCompanyScheduleSettings,
  TavroRequest,
  TavroRequestBody,
  TavroServerBalance,
  fromTavroDate,
} from './tavro-time-off.model';
import { Refusal } from '../../../core/http/retry-with-backoff';

/** The server refuses with a good HTTP status: only its own status tells. */
export const tavroAnswer = <T>({ returnStatus = TavroReturnStatus.SUCCESS, responses }: TavroResponse<T>): T => {
  if (returnStatus !== TavroReturnStatus.SUCCESS) throw new Refusal(`Tavro answers with status ${returnStatus}`);
  return responses;
};
const day = (text: string) => parseDay(fromTavroDate(text)) as CalendarDay;
export const readTavroRequest = (request: TavroRequest): TavroRequest => ({
  ...request,
  fromDate: day(request.fromDate),
  toDate: day(request.toDate),
});

/** Time off of the in-house product. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class TavroTimeOffApiService {
  private readonly gateway = inject(GatewayRequest);

  getBalances(): Observable<readonly TavroServerBalance[]> {
    return this.gateway
      .get<TavroResponse<readonly TavroServerBalance[]>>(gatewayPath`/api/v2/tavro/time-off/balances`)
      .pipe(map((answer) => listIn(tavroAnswer(answer))));
  }
  /** A team member's. */
  getEmployeeAccrualBalances(empId: string): Observable<readonly TavroServerBalance[]> {
    return this.gateway
      .get<TavroResponse<readonly TavroServerBalance[]>>(gatewayPath`/api/v2/tavro/team-timeoff/balances`, {
        params: { empId },
      })
      .pipe(map((answer) => listIn(tavroAnswer(answer))));
  }
  getCompanyScheduleSettings(): Observable<TavroCompanyScheduleSettings> {
    return this.gateway
      .get<TavroResponse<TavroCompanyScheduleSettings>>(gatewayPath`/api/v2/tavro/time-off/settings`)
      .pipe(map((answer) => recordIn(tavroAnswer(answer))));
  }
  getRequests(page: number, limit: number, empId?: string): Observable<readonly TavroRequest[]> {
    return this.gateway
      .get<TavroResponse<readonly TavroRequest[]>>(gatewayPath`/api/v2/tavro/time-off/requests`, {
        params: { page, limit, empId },
      })
      .pipe(map((answer) => tavroAnswer(answer).map(readTavroRequest)));
  }
  getRequest(id: string): Observable<TavroRequest> {
    return this.gateway
      .get<TavroResponse<TavroRequest>>(gatewayPath`/api/v2/tavro/time-off/requests/${id}`)
      .pipe(map((answer) => readTavroRequest(tavroAnswer(answer))));
  }
  createRequest(body: TavroRequestBody): Observable<unknown> {
    return this.gateway
      .post<TavroResponse<unknown>>(gatewayPath`/api/v2/tavro/time-off/requests`, body)
      .pipe(map(tavroAnswer));
  }
  updateRequest(id: string, body: TavroRequestBody): Observable<unknown> {
    return this.gateway
      .put<TavroResponse<unknown>>(gatewayPath`/api/v2/tavro/time-off/requests/${id}`, body)
      .pipe(map(tavroAnswer));
  }
  cancelRequest(id: string): Observable<unknown> {
    return this.gateway
      .delete<TavroResponse<unknown>>(gatewayPath`/api/v2/tavro/time-off/requests/${id}`)
      .pipe(map(tavroAnswer));
  }
}
