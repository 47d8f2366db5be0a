/*
 * Asks the gateway for a manager's staff: the employees by attendance status, the counts, and the
 * last clock and next shifts of one person. Lists arrive wrapped in a page and are handed on
 * without the wrapper.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { parseDay } from '../../../core/dates/calendar-day';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { listIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { SelmoEmployeeLookup, SelmoNamed, SelmoPage } from '../foundation/selmo-records';

/** How people stand to their shift right now. */
export const SelmoAttendanceStatus = { absent: 'absent', present: 'present', scheduled: 'scheduled' } as const;
/**
 * Derived from the keys of the constant above, so a status added there is allowed here as well,
 * and the summary type then demands a count for it.
 */
export type SelmoAttendanceStatus = keyof typeof SelmoAttendanceStatus;

export type SelmoAttendanceSummary = Readonly<Record<SelmoAttendanceStatus, number>>;

export interface SelmoStaffEmployee extends SelmoEmployeeLookup {
  readonly homeTeam: string;
  readonly workPhone?: string | null;
  readonly primaryEmail?: string | null;
}
export interface SelmoLastClock {
  /** None for whom has never clocked. */
  readonly lastClock: { readonly time: string; readonly type: SelmoNamed } | null;
}
export interface SelmoShift {
  /**
   * Already parsed by `getImmediateSchedules`, whereas the start and end times stay the text that
   * the server sent.
   */
  readonly workDate: CalendarDay | null;
  readonly startTime: string;
  readonly endTime: string;
  readonly shiftLabel?: string | null;
}

/** The people of the signed-in manager. */
@Injectable({ providedIn: 'root' })
export class SelmoMyStaffApiService {
  private readonly gateway = inject(GatewayRequest);

  /**
   * `index` and `max` go to the server unchanged, so paging is up to the caller.
   */
  getEmployees(status: SelmoAttendanceStatus, index: number, max: number): Observable<readonly SelmoStaffEmployee[]> {
    return this.gateway
      .get<SelmoPage<SelmoStaffEmployee>>(gatewayPath`/api/v1/selmo/staff/employees`, {
        params: { status, index, max },
      })
      .pipe(map(({ entities }) => listIn(entities)));
  }
  getAttendanceSummary(): Observable<SelmoAttendanceSummary> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/staff/summary`);
  }
  getEmployeeLastClock(empName: string): Observable<SelmoLastClock> {
    return this.gateway.get(gatewayPath`/api/v1/selmo/staff/last-clock`, { params: { empName } });
  }
  /**
   * The server's `workDate` is text, which the intersection type states for the raw answer. The
   * mapping copies each shift and replaces only that field with the parsed day, in the order
   * received.
   */
  getImmediateSchedules(empName: string): Observable<readonly SelmoShift[]> {
    return this.gateway
      .get<SelmoPage<SelmoShift & { readonly workDate: string }>>(gatewayPath`/api/v1/selmo/staff/schedules`, {
        params: { empName },
      })
      .pipe(map(({ entities }) => entities.map((shift) => ({ ...shift, workDate: parseDay(shift.workDate) }))));
  }
}
