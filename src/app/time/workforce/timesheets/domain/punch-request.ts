import { parseDay } from '../../../../core/dates/calendar-day';
import { dayAt, now, parseInstant, today } from '../../../../core/dates/instant';
import { CalendarDay, Instant } from '../../../../core/dates/time-kinds';
import { ChoicesByKey, LaborMetricChoice, WfmReservedLaborMetric, isChoice } from '../../shared/domain/labor-metrics';
import { WfmPunchType } from '../../shared/domain/punches';
import { dayNearby, momentOn } from './time-entry';

/** What a manager can enter for somebody, in the order in which it is offered. */
const PUNCH_TYPES = [
  WfmPunchType.CHECK_IN,
  WfmPunchType.CHECK_OUT,
  WfmPunchType.BREAK_START,
  WfmPunchType.BREAK_END,
  WfmPunchType.MEAL_START,
  WfmPunchType.MEAL_END,
  WfmPunchType.TRANSFER,
  WfmPunchType.CALL_BACK_IN,
  WfmPunchType.CALL_BACK_OUT,
] as const;

/** None when the company names none. */
export const availablePunches = (
  allowed: readonly { readonly punchType: string }[] | null | undefined,
): readonly WfmPunchType[] => PUNCH_TYPES.filter((type) => allowed?.some(({ punchType }) => punchType === type));

interface PunchMoment {
  /** As the picker gives it. */
  readonly time: string | null;
  /** The day of a new punch; a punch that is changed may have been made past midnight. */
  readonly date: string | null;
  /** When the punch that is changed was made. */
  readonly before: Instant | null;
  readonly timeZone?: string | null;
}

/** Without a time it is now, which is right only for a punch of today. */
export function momentOfPunch({ time, date, before, timeZone }: PunchMoment): Instant | null {
  if (before && time) {
    const nearby = dayNearby(before, time, timeZone);
    // on its own day, its moment says which of two hours it is where clocks are put back
    return nearby && nearby !== dayAt(before, timeZone ?? undefined)
      ? momentOn(nearby, time, timeZone)
      : parseInstant(time);
  }
  const day: CalendarDay | null = parseDay(date);
  if (time) return day && momentOn(day, time, timeZone);
  return day === today(timeZone ?? undefined) ? now() : null;
}

interface TransferredTo {
  /** What the persona is booked to without saying anything. */
  readonly primaryChoices: ChoicesByKey;
  /** What the punch was made with. */
  readonly before?: Readonly<Record<string, unknown>> | null;
  readonly entered: Readonly<Record<string, LaborMetricChoice | string | number | null>>;
}

/** By code of the labor metric: the code of a choice, or the value itself. */
export function laborMetricsOfPunch({ primaryChoices, before, entered }: TransferredTo) {
  const usual = Object.entries(primaryChoices).flatMap(([key, [choice]]) =>
    choice && key !== WfmReservedLaborMetric.TIME_CODE ? [[key, choice.code] as const] : [],
  );
  const typed = Object.entries(entered).map(([key, value]) => [key, isChoice(value) ? value.code : (value ?? '')]);
  return { ...Object.fromEntries(usual), ...before, ...Object.fromEntries(typed) } as Readonly<Record<string, unknown>>;
}
