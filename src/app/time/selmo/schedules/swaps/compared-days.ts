import { addDays, daysOf } from '../../../../core/dates/calendar-day';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { SelmoShift, SelmoWallTime } from '../selmo-schedule.model';
import { wallDayOf } from '../selmo-shift';
import { SwapTime, wallTextOf } from './shift-part';

const PRIOR_DAYS = 14;
const TOTAL_DAYS = 35;

/** Two weeks before the week that begins with this day, and two after it. */
export const comparedPeriod = (day: CalendarDay) => ({
  startDate: addDays(day, -PRIOR_DAYS),
  endDate: addDays(day, TOTAL_DAYS - PRIOR_DAYS - 1),
});

export interface ComparedShift {
  readonly shift: SelmoShift;
  /** It is what is swapped. */
  readonly isChosen: boolean;
}
export interface ComparedSide {
  readonly shifts: readonly ComparedShift[];
  /** What is swapped on this day, when that is only a part of a shift. */
  readonly part: SwapTime | null;
  readonly isChosen: boolean;
}
export interface ComparedDay {
  readonly date: CalendarDay;
  readonly left: ComparedSide;
  readonly right: ComparedSide;
  /** Both sides have at least one cell. */
  readonly rows: readonly number[];
}

export function swapTimeAt(times: {
  readonly startTime?: SelmoWallTime | null;
  readonly endTime?: SelmoWallTime | null;
}): SwapTime | null {
  const [start, end] = [wallTextOf(times.startTime), wallTextOf(times.endTime)];
  return start && end ? { start, end } : null;
}

/** The work day of the shift that it belongs to: after midnight that is the day before. */
function dayOf(chosen: SwapTime, shifts: readonly SelmoShift[]): CalendarDay | null {
  const holding = shifts.find((shift) => {
    const whole = swapTimeAt(shift);
    return whole && whole.start <= chosen.start && chosen.end <= whole.end;
  });
  return wallDayOf(holding?.workDate) ?? (chosen.start.slice(0, 10) as CalendarDay);
}

function sideOf(schedule: readonly SelmoShift[], chosen: SwapTime | null) {
  const chosenDay = chosen && dayOf(chosen, schedule);
  return (date: CalendarDay): ComparedSide => {
    const isChosen = date === chosenDay;
    const shifts = schedule
      .filter(({ workDate }) => wallDayOf(workDate) === date)
      .map((shift) => {
        const whole = isChosen ? swapTimeAt(shift) : null;
        return { shift, isChosen: !!whole && whole.start === chosen?.start && whole.end === chosen.end };
      });
    return { shifts, isChosen, part: isChosen && !shifts.some((one) => one.isChosen) ? chosen : null };
  };
}

/** Two schedules day by day, the first day being that of what is swapped on the left. */
export function compareDays(
  day: CalendarDay,
  left: { readonly schedule: readonly SelmoShift[]; readonly chosen: SwapTime | null },
  right: { readonly schedule: readonly SelmoShift[]; readonly chosen: SwapTime | null },
): readonly ComparedDay[] {
  const { startDate: start, endDate: end } = comparedPeriod(day);
  const [leftOn, rightOn] = [sideOf(left.schedule, left.chosen), sideOf(right.schedule, right.chosen)];
  return daysOf({ start, end }).map((date) => {
    const [leftSide, rightSide] = [leftOn(date), rightOn(date)];
    const count = Math.max(1, leftSide.shifts.length, rightSide.shifts.length);
    return { date, left: leftSide, right: rightSide, rows: Array.from({ length: count }, (_, row) => row) };
  });
}
