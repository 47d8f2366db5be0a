/*
 * Prices the shifts of one team, grouped by the date of their schedule day. The days of all given
 * schedules are pooled, shiftsOfTeam narrows each to the team, and an assigned shift of positive
 * length becomes an entry with its hours and the rate that held on that day. Hours and rate stay
 * separate: no product is formed here.
 */
import { parseDay } from '../../../../core/dates/calendar-day';
import { minutesBetween } from '../../../../core/dates/instant';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { PayRate, PersonaRates, Schedule, ScheduleDayPart, ScheduleTeamConfiguration } from '../schedule.records';
import { shiftsOfTeam } from './schedule-day.selectors';

export interface ScheduleCostEntry {
  readonly tempPID: string;
  /** In hours. */
  readonly tempTD: number;
  readonly templmMap: ScheduleDayPart['lmMap'];
  /** For an hour; 0 where none is known. */
  readonly tempPayRate: number;
}
type Settings = Pick<ScheduleTeamConfiguration, 'scheduleCostDays' | 'scheduleCostType'>;

/** A rate holds from its first day to its last, or until another one begins. */
const rateOn = (day: CalendarDay, rates: readonly PayRate[] = []): PayRate | undefined =>
  rates
    .filter(({ validFrom, validTo }) => {
      // A rate without a readable first day is dropped, and one without a last day stays open.
      // Both ends count, so two rates can share a day; the reduce then keeps the later start, and
      // the earlier in the list if the starts are equal.
      const [from, to] = [parseDay(validFrom), parseDay(validTo)];
      return from !== null && from <= day && (to === null || day <= to);
    })
    .reduce<PayRate | undefined>((last, one) => (last && last.validFrom >= one.validFrom ? last : one), undefined);

/** What each shift of the team costs, by day. */
export function computeScheduleCostEntriesByDay(
  rates: PersonaRates | null,
  settings: Settings | null,
  schedules: { readonly entities: readonly Schedule[] | null },
  team: { readonly id: string } | null,
): Readonly<Record<string, readonly ScheduleCostEntry[]>> | null {
  // Null means there is no basis for costs, unlike a day with an empty list, where no shift
  // counted.
  if (!rates?.personaRates || !settings?.scheduleCostDays.length || !schedules.entities?.length) return null;

  const rateOf = (personaId: string, day: CalendarDay, { lmMap }: ScheduleDayPart): number => {
    const persona = rates.personaRates.find(({ personaUuid }) => personaUuid === personaId);
    const job = lmMap['JOB']?.code;
    // A shift without a job matches no job rate and ends up at 0.
    const offered =
      settings.scheduleCostType === 'HOURLY_PAY_RATE'
        ? persona?.hourlyPayRates
        : persona?.jobRates.filter(({ code }) => job !== undefined && code === job);
    return rateOn(day, offered)?.value ?? 0;
  };

  const days = schedules.entities
    .flatMap(({ scheduleDays }) => scheduleDays)
    .filter(({ totalMins, personaSchedules }) => totalMins > 0 && personaSchedules.some(({ persona }) => persona));
  return Object.fromEntries(
    days.map((day) => [
      day.date,
      shiftsOfTeam(day, team).flatMap(({ persona, part }): readonly ScheduleCostEntry[] => {
        // These are instants, so a shift past midnight needs no correction: 22:00 to 06:00 gives
        // 480 / 60 = 8.
        const tempTD = minutesBetween(part.startTime, part.endTime) / 60;
        return persona && tempTD > 0
          ? [
              {
                tempPID: persona.id,
                tempTD,
                templmMap: part.lmMap,
                tempPayRate: rateOf(persona.id, day.date, part),
              },
            ]
          : [];
      }),
    ]),
  );
}
