import { FormControl, FormGroup, Validators } from '@angular/forms';
import { WfmShiftRequestType, WfmShiftSwapType } from '../schedules';
import { ScheduleDayPart } from '../schedule.records';
import { ShiftMatchCriteria, ShiftMatchPersona, ShiftRequestBody, ShiftRequestType } from '../shift-request.records';

/** What an employee asks for. */
export interface ShiftChange {
  readonly requestType: ShiftRequestType;
  readonly shiftId: string;
  readonly teamId: string;
  /** Of the employee. */
  readonly personaId: string;
  readonly comment: string;
  readonly coworker: ShiftMatchPersona | null;
  /** What the employee gets in a swap. */
  readonly coworkerShift: Pick<ScheduleDayPart, 'id'> | null;
}

/** Which fields count depends on what is asked for. */
export const coworkerFields = () =>
  new FormGroup({
    requestEmployee: new FormControl<ShiftMatchPersona | null>({ value: null, disabled: true }, Validators.required),
    selectedEmployeeShift: new FormControl<ScheduleDayPart | null>(
      { value: null, disabled: true },
      Validators.required,
    ),
    comment: new FormControl('', { nonNullable: true, updateOn: 'blur' }),
  });
export type CoworkerFields = ReturnType<typeof coworkerFields>;

export function toShiftRequestBody(change: ShiftChange): ShiftRequestBody | null {
  const { requestType, shiftId, teamId, personaId, comment, coworker, coworkerShift } = change;
  const given = { scheduleDayPartId: shiftId, fromId: personaId };
  if (requestType === WfmShiftRequestType.GIVE_TO_UNASSIGNED) {
    return { changes: [{ ...given, toId: null }], scheduleTeam: { id: teamId }, comment };
  }
  if (!coworker) return null;
  const changes = [{ ...given, toId: coworker.id }];
  if (requestType === WfmShiftRequestType.SWAP) {
    if (!coworkerShift) return null;
    changes.push({ scheduleDayPartId: coworkerShift.id, fromId: coworker.id, toId: personaId });
  }
  return { changes, scheduleTeamId: teamId, comment, shiftSwapType: WfmShiftSwapType.SELECT_EMPLOYEES };
}

export const matchCriteria = (requestType: ShiftRequestType, shiftId: string, teamId: string): ShiftMatchCriteria => ({
  scheduleTeamId: teamId,
  matchAvailability: true,
  matchJob: false,
  matchSeniority: false,
  matchSwap: requestType === WfmShiftRequestType.SWAP,
  greatToLeast: true,
  scheduleDayPartIds: [shiftId],
});
