import { addDays, daysBetween } from '../../../../core/dates/calendar-day';
import { CalendarDay } from '../../../../core/dates/time-kinds';

interface CopyOfDays {
  readonly copyStartDate: CalendarDay;
  readonly copyEndDate: CalendarDay;
  readonly targetStartDate: CalendarDay;
  /** Behind it nothing is written. */
  readonly periodEndDate: CalendarDay;
}

/** Only as many days as there is room for, and whether that leaves some out. */
export function daysToCopy({ copyStartDate, copyEndDate, targetStartDate, periodEndDate }: CopyOfDays) {
  const wanted = daysBetween(copyStartDate, copyEndDate) + 1;
  const isCutShort = addDays(targetStartDate, wanted - 1) > periodEndDate;
  return { numDays: isCutShort ? daysBetween(targetStartDate, periodEndDate) + 1 : wanted, isCutShort };
}
