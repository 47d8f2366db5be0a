import { Injectable, inject } from '@angular/core';
import { Instant } from '../../../../core/dates/time-kinds';
import { TimeAttendanceFormat } from '../../shared/time-attendance-format';
import { WfmShiftChangeTypeOption } from '../schedules';
import { ScheduleChangeRequest, ShiftRequestStatus } from '../shift-request.records';

const STATUS_KEYS: Readonly<Record<ShiftRequestStatus, string>> = {
  PENDING: 'wfm.sched.page.request.list.status.pending',
  APPROVED: 'wfm.sched.page.request.list.status.approved',
  REJECTED: 'wfm.sched.page.request.list.status.rejected',
  CANCELLED: 'wfm.sched.page.request.list.status.cancelled',
};
export const shiftRequestStatusKey = (status: ShiftRequestStatus): string => STATUS_KEYS[status] ?? status;

/** What lists say of a request: keys, or texts as they stand. */
export interface RequestSummary {
  readonly name: string;
  readonly time: string;
  readonly type: string;
  readonly status: string;
}

@Injectable({ providedIn: 'root' })
export class RequestWords {
  private readonly format = inject(TimeAttendanceFormat);

  /** Names whom the viewer has to do with: who asks, or who was asked. */
  summaryOf(request: ScheduleChangeRequest, personaId: string | null, timeZone: string): RequestSummary {
    const { submitter, changes, shiftRequestType, status } = request;
    const [given] = changes;
    const other = submitter.id === personaId ? given?.to : submitter;
    return {
      name: other?.preferredName ?? 'wfm.sched.page.schedule.shift.unassigned',
      time: given ? this.timeOf(given.scheduleDayPart, timeZone) : '',
      type: WfmShiftChangeTypeOption[shiftRequestType].label,
      status: shiftRequestStatusKey(status),
    };
  }

  timeOf({ startTime, endTime }: { readonly startTime: string; readonly endTime: string }, timeZone: string): string {
    return this.format.formatDateTime(startTime, endTime, timeZone);
  }
  momentOf(moment: Instant, timeZone: string): string {
    return `${this.format.getDayDate(moment, timeZone)}, ${this.format.clock(moment, timeZone)}`;
  }
}
