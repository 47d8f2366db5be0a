import { addDays } from '../../../../core/dates/calendar-day';
import { parseClock } from '../../../../core/dates/clock-time';
import { instantAt } from '../../../../core/dates/instant';
import { ClockTime, Instant } from '../../../../core/dates/time-kinds';
import { LaborMetricChoice } from '../../shared/domain/labor-metrics';
import { Schedule, ScheduleDay, ScheduleTeamMember, ShiftLaborMetrics, ShiftRequest } from '../schedule.records';
import { DAY_STATUS_OFFSETS, WfmDayStatus } from './day-status';

/** Nobody yet. */
export const UNASSIGNED_MEMBER = { id: null, persona: null, preferredName: 'Unassigned', teamName: null } as const;
export type ShiftAssignee = ScheduleTeamMember | typeof UNASSIGNED_MEMBER;

/** What the form holds. A time is a text whose written hour is the one that the team's clocks show. */
export interface ShiftEntry {
  readonly startTime: string;
  readonly startDay: WfmDayStatus;
  readonly endTime: string;
  readonly endDay: WfmDayStatus;
  readonly assignee: ShiftAssignee;
  readonly inCharge: boolean;
  readonly note: string;
  readonly laborMetrics: Readonly<Record<string, LaborMetricChoice | null>>;
}
interface Around {
  readonly day: ScheduleDay;
  readonly schedule: Pick<Schedule, 'startDate' | 'endDate'>;
  readonly timezone?: string;
  /** The shift that is changed; a new one has none. */
  readonly shift?: {
    readonly id: string;
    readonly lastPersonaScheduleDay: string | null;
    readonly lmMap?: ShiftLaborMetrics;
  };
}

/** The store keeps a choice with the team that it belongs to: "17|42". */
export const serverChoiceId = (id: string | number): string => String(id).split('|')[0];

/** The assignee's own day of the schedule; nothing for somebody whom this schedule doesn't know. */
export const personaDayOf = ({ personaSchedules }: ScheduleDay, { persona }: ShiftAssignee): string | undefined =>
  persona ? personaSchedules.find((one) => one.persona?.id === persona.id)?.days[0]?.id : undefined;

/** Somebody whom the team's list doesn't name, as the schedule knows them. */
export function onScheduleAs(eeId: string, { personaSchedules }: ScheduleDay): ScheduleTeamMember | undefined {
  const persona = personaSchedules.find((one) => one.persona?.employee.eeId === eeId)?.persona;
  return persona ? { id: persona.id, persona, preferredName: persona.employee.preferredName, teamName: '' } : undefined;
}

/** Whether the times of one and the same shift contradict each other. The same time twice doesn't. */
export function endsBeforeStart({ startTime, startDay, endTime, endDay }: Partial<ShiftEntry>): boolean {
  const [start, end] = [parseClock(startTime), parseClock(endTime)];
  const isOvernight =
    (startDay === 'CURRENT' && endDay === 'NEXT') || (startDay === 'PREVIOUS' && endDay === 'CURRENT');
  return !!start && !!end && start > end && !isOvernight;
}
/** A shift ends on the day on which it begins, or on the one after. */
export const isDayPairWrong = ({ startDay, endDay }: Partial<ShiftEntry>): boolean => {
  const days = startDay && endDay ? DAY_STATUS_OFFSETS[endDay] - DAY_STATUS_OFFSETS[startDay] : 0;
  return days < 0 || days > 1;
};

/** What the server is asked to save. */
export function toShiftRequest(entry: ShiftEntry, { day, schedule, timezone, shift }: Around): ShiftRequest {
  const momentOf = (time: string, status: WfmDayStatus): Instant =>
    instantAt(addDays(day.date, DAY_STATUS_OFFSETS[status]), parseClock(time) as ClockTime, timezone);
  const scheduleTeam = { id: day.scheduleTeam.id };
  return {
    schedule: {
      id: day.schedule.id,
      scheduleTeam,
      status: day.status,
      startDate: schedule.startDate,
      endDate: schedule.endDate,
    },
    scheduleDayParts: [
      {
        id: shift?.id ?? null,
        note: entry.note || null,
        inCharge: entry.inCharge,
        startTime: momentOf(entry.startTime, entry.startDay),
        endTime: momentOf(entry.endTime, entry.endDay),
        scheduleDay: { id: day.id },
        scheduleTeam,
        // what the form has no field for stays as it is
        lmMap: Object.fromEntries(
          Object.entries({ ...shift?.lmMap, ...entry.laborMetrics }).flatMap(([key, choice]) =>
            choice
              ? [[key, { id: serverChoiceId(choice.id), code: choice.code, description: choice.description }]]
              : [],
          ),
        ),
        lastPersonaScheduleDay: { id: shift?.lastPersonaScheduleDay ?? null },
        personaScheduleDay: { id: personaDayOf(day, entry.assignee) ?? null },
      },
    ],
  };
}
