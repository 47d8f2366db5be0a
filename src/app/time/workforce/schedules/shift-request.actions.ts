import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { EmployeeSchedule } from './schedule.records';
import {
  ShiftMatchCriteria,
  ShiftMatchPersona,
  ShiftRequestBody,
  ShiftRequestDecision,
  ShiftRequestType,
} from './shift-request.records';

interface WeekOfPersona {
  readonly personaId: string;
  readonly teamId: string;
  readonly startDate: CalendarDay;
  readonly endDate: CalendarDay;
}
interface Failure {
  readonly error: unknown;
}

/** The name of all that people change about them. */
export const CHANGES_SHIFT_REQUESTS = 'Shift requests';

/** An employee asks for a change to one of their shifts. */
export const shiftRequestActions = createActionGroup({
  source: 'WFM Shift Requests',
  events: {
    LoadScheduleShiftMatchPersonas: props<{ payload: ShiftMatchCriteria }>(),
    LoadScheduleShiftMatchPersonasSuccess: props<{
      payload: { readonly matchPersonas: readonly ShiftMatchPersona[] };
    }>(),
    LoadScheduleShiftMatchPersonasFail: props<{ payload: Failure }>(),
    LoadShiftSwapMySchedule: props<{ payload: WeekOfPersona }>(),
    LoadShiftSwapMyScheduleSuccess: props<{ payload: { readonly personaSchedule: EmployeeSchedule } }>(),
    LoadShiftSwapMyScheduleFail: props<{ payload: Failure }>(),
    LoadShiftSwapSelectedEmployeeSchedule: props<{ payload: WeekOfPersona }>(),
    LoadShiftSwapSelectedEmployeeScheduleSuccess: props<{ payload: { readonly personaSchedule: EmployeeSchedule } }>(),
    LoadShiftSwapSelectedEmployeeScheduleFail: props<{ payload: Failure }>(),
    /** The form is gone, and what it offered. */
    ClearShiftRequestForm: emptyProps(),
    CreateShiftRequest: props<{
      payload: { readonly requestType: ShiftRequestType; readonly requestBody: ShiftRequestBody };
    }>(),
    CreateShiftRequestSuccess: emptyProps(),
    CreateShiftRequestFail: props<{ payload: Failure & { readonly requestType: ShiftRequestType } }>(),
    LoadShiftRequests: props<{ payload: { readonly pendingOnly: boolean } }>(),
    /** One of them, with its notes. */
    LoadShiftRequestDetails: props<{ payload: { readonly id: string; readonly type: ShiftRequestType } }>(),
    DecideShiftRequest: props<{
      payload: { readonly requestId: string; readonly decision: ShiftRequestDecision; readonly comment: string };
    }>(),
  },
});
