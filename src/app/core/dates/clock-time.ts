import { readIsoText } from './iso-text';
import { CalendarDay, ClockTime } from './time-kinds';

export const MIDNIGHT = '00:00' as ClockTime;

const DAY = 24 * 60 * 60;
const CLOCK = /^(\d{1,2}):?(\d{2})(?::?(\d{2})(?:\.\d+)?)?$/;
const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** The clock turns on past midnight. */
export function clockAt(secondsAfterMidnight: number): ClockTime {
  const total = ((Math.floor(secondsAfterMidnight) % DAY) + DAY) % DAY;
  const [hours, minutes, seconds] = [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60];
  return [hours, minutes, ...(seconds > 0 ? [seconds] : [])].map(twoDigits).join(':') as ClockTime;
}

/**
 * "9:30", "0930", "09:30:15", or the time in an ISO 8601 text as it is written, wherever it was told. For what a clock
 * shows at a moment, see `clockTimeAt`.
 */
export function parseClock(text: string | null | undefined): ClockTime | null {
  const iso = readIsoText(text ?? '');
  if (iso) return iso.hasTime ? clockAt(iso.written / 1000) : null;
  const [match, hours, minutes, seconds = 0] = CLOCK.exec(text?.trim() ?? '') ?? [];
  if (!match || Number(hours) > 23 || Number(minutes) > 59 || Number(seconds) > 59) return null;
  return clockAt(Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds));
}

/** After midnight. */
export function minutesInto(time: ClockTime): number {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number);
  return hours * 60 + minutes + seconds / 60;
}

/** Past midnight it begins again. */
export const turnClock = (time: ClockTime, minutes: number): ClockTime => clockAt((minutesInto(time) + minutes) * 60);

/** "2024-05-01T09:30:00": for servers that know the place and want no offset. */
export const toLocalText = (day: CalendarDay, time: ClockTime): string =>
  `${day}T${time.length === 5 ? `${time}:00` : time}`;
