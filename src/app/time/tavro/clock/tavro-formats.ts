import { Pipe, PipeTransform } from '@angular/core';
import dayjs from 'dayjs';
import { daysBetween } from '../../../core/dates/calendar-day';
import { parseClock } from '../../../core/dates/clock-time';
import { dayPeriod, toDay } from '../../../core/dates/date-format';
import { today } from '../../../core/dates/instant';

/** What a punch did. */
@Pipe({ name: 'tavroTimeClockDirection' })
export class TavroTimeClockDirectionPipe implements PipeTransform {
  transform(punchType: string | null | undefined): string {
    if (punchType === 'In') return 'mobile.punch.clockedIn';
    return punchType === 'Out' ? 'mobile.punch.clockedOut' : 'mobile.punch.processing';
  }
}

/** The key of "today" or "yesterday", else the date as it is. A date without a time is a day here, not in Greenwich. */
@Pipe({ name: 'tavroTimeClockFriendlyDate', pure: false })
export class TavroTimeClockFriendlyDatePipe implements PipeTransform {
  transform(workDate: string): string {
    const day = toDay(workDate);
    const days = day && daysBetween(day, today());
    if (days === 0) return 'mobile.tavro.timeClock.today';
    return days === 1 ? 'mobile.tavro.timeClock.yesterday' : workDate;
  }
}

/**
 * The company's own way of writing the time of day, in the letters of the date library: "h.mm tt" → "h.mm a",
 * "HH 'h' mm" → "HH [h] mm".
 */
@Pipe({ name: 'tavroTimeClockTimeFormat' })
export class TavroTimeClockTimeFormatPipe implements PipeTransform {
  transform(pattern: string | null | undefined): string {
    return (pattern || 'h:mm tt')
      .split("'")
      .map((part, index) => (index % 2 === 1 ? `[${part}]` : part.replace(/tt(?!.*tt)/, 'A')))
      .join('');
  }
}

/** The date library knows the halves of the day in English only. */
export function punchTime(punch: string, timeFormat: string, language: string): string {
  const time = dayjs(punch);
  const clock = parseClock(time.format('HH:mm'));
  const period = clock ? `[${dayPeriod(clock, language)}]` : '';
  const pattern = new TavroTimeClockTimeFormatPipe().transform(timeFormat);
  return time.format(pattern.replace(/\[.*?\]|A/g, (part) => (part === 'A' ? period : part)));
}
