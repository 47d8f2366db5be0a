import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { SelmoClockType } from '../foundation/selmo-clock-constants';
import { SelmoDateHelper } from '../foundation/selmo-date-helper';
import { SelmoValidationResponse } from '../foundation/selmo-error-handler';
import { SelmoEmployeeLookup, SelmoNamed, SelmoPage } from '../foundation/selmo-records';
import { SelmoTimeZone } from './selmo-time-zone';

export interface SelmoClockStatus {
  /** "ON" is at work, all else is not. */
  readonly status: string;
  readonly time?: string | null;
}

/** A clock as the server has it; its time is that of the wall, stamped as if Greenwich had told it. */
export interface SelmoClock {
  readonly id: string;
  readonly time: string;
  readonly type: SelmoNamed;
}

/** What somebody can be booked to from now on. */
export type SelmoTransferType = Exclude<SelmoClockType, 'ON' | 'OFF' | 'TRANSFER'>;

/** The field that tells where a transfer leads. */
export const TRANSFER_FIELDS = {
  JOB: 'job',
  DEPARTMENT: 'department',
  DOCKET: 'docket',
  PROJECT: 'project',
  TIMECODE: 'timeCode',
} as const satisfies Readonly<Record<SelmoTransferType, string>>;

export interface SelmoPendingTransaction extends Partial<Record<(typeof TRANSFER_FIELDS)[SelmoTransferType], string>> {
  readonly timeZone: SelmoTimeZone;
  readonly type: SelmoNamed;
  readonly location?: string;
}

const LOOKUPS = {
  JOB: 'jobs',
  DEPARTMENT: 'departments',
  DOCKET: 'dockets',
  PROJECT: 'projects',
  TIMECODE: 'time-codes',
} as const satisfies Readonly<Record<SelmoTransferType, string>>;

/** The time clock at the gateway. Each request is sent once. */
@Injectable({ providedIn: 'root' })
export class SelmoTimeClockApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly dates = inject(SelmoDateHelper);

  getClockStatus(): Observable<SelmoClockStatus> {
    return this.gateway
      .get<SelmoClockStatus>(gatewayPath`/api/v1/selmo/clock/status`)
      .pipe(map((answer) => recordIn(answer, 'status')));
  }
  getTransactionTypes(): Observable<readonly SelmoNamed[]> {
    return this.gateway
      .get<SelmoPage<SelmoNamed>>(gatewayPath`/api/v1/selmo/clock/transaction-types`)
      .pipe(map(({ entities }) => listIn(entities)));
  }
  getEnforceGeolocation(): Observable<boolean> {
    return this.gateway
      .get<{ readonly enforceGeolocation: boolean }>(gatewayPath`/api/v1/selmo/clock/enforce-geolocation`)
      .pipe(map(({ enforceGeolocation }) => enforceGeolocation));
  }
  sendClock(body: SelmoPendingTransaction): Observable<SelmoValidationResponse> {
    return this.gateway.post(gatewayPath`/api/v1/selmo/clock/pending-transaction`, body);
  }

  getClockTransactions(employeeName: string): Observable<readonly SelmoClock[]> {
    const params = { employeeName, date: this.getCurrentFormattedDate() };
    return this.gateway
      .get<SelmoPage<SelmoClock>>(gatewayPath`/api/v1/selmo/clock/transactions`, { params })
      .pipe(map(({ entities }) => listIn(entities)));
  }
  /** Those that the server has taken, but not yet worked into the hours. */
  getClockPendingTransactions(employeeName: string): Observable<readonly SelmoClock[]> {
    return this.gateway
      .get<SelmoPage<SelmoClock>>(gatewayPath`/api/v1/selmo/clock/pending-transactions`, { params: { employeeName } })
      .pipe(map(({ entities }) => listIn(entities)));
  }

  /** One page of what this employee can be booked to today. */
  getTransferOptions(
    type: SelmoTransferType,
    { name: empName, id: empId }: SelmoEmployeeLookup,
    { index, max, searchTerm }: { readonly index: number; readonly max: number; readonly searchTerm: string | null },
  ): Observable<readonly SelmoNamed[]> {
    const date = this.getCurrentFormattedDate();
    const workDate = this.dates.toDateParamFormat(Date.now());
    return this.gateway
      .get<SelmoPage<SelmoNamed>>(gatewayPath`/api/v1/selmo/clock/${LOOKUPS[type]}`, {
        params: { empName, date, workDate, empId, index, max, searchTerm: searchTerm || null },
      })
      .pipe(map(({ entities }) => listIn(entities)));
  }

  private getCurrentFormattedDate(): string {
    return `${this.dates.toIsoDateString()}T00:00:00`;
  }
}
