import { Pipe, PipeTransform } from '@angular/core';
import { daysBetween } from '../../core/dates/calendar-day';
import {
  DateFormat,
  DateLike,
  HourCycle,
  TimeLike,
  formatDate,
  formatDateRange,
  formatTime,
  toDay,
} from '../../core/dates/date-format';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';

// The pipes that follow the language aren't pure: pages stay in place while the user chooses another one.

/** A date in the user's language. */
@Pipe({ name: 'pxaDate', pure: false })
export class DatePipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(value: DateLike | null | undefined, format?: DateFormat, timeZone?: string): string {
    return formatDate(value, this.language(), format, timeZone);
  }
}

@Pipe({ name: 'pxaDateRange', pure: false })
export class DateRangePipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(range: { start?: DateLike | null; end?: DateLike | null } | null | undefined, timeZone?: string): string {
    return formatDateRange(range?.start, range?.end, this.language(), timeZone);
  }
}

/** A time of day as the user's language tells it, or on the clock that the user has chosen. */
@Pipe({ name: 'pxaTime', pure: false })
export class TimePipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(value: TimeLike | null | undefined, cycle?: HourCycle | null, timeZone?: string): string {
    return formatTime(value, this.language(), cycle, timeZone);
  }
}

const HOUR = 60;
const DAY = 24 * HOUR;

function daysLeft(end: DateLike): number {
  const [today, last] = [toDay(new Date()), toDay(end)];
  return today && last ? Math.max(0, daysBetween(today, last)) : 0;
}

/** A duration in minutes as the largest unit that says it, "3 days" for example. */
@Pipe({ name: 'pxaDurationFormat', pure: false })
export class DurationFormatPipe implements PipeTransform {
  private readonly language = activeLanguage();

  /** Minutes, or the day on which something expires. */
  transform(duration: DateLike, purpose?: 'expiration'): string {
    if (typeof duration !== 'number') return this.write(daysLeft(duration), 'day');
    const [size, unit] = duration >= DAY ? [DAY, 'day'] : duration >= HOUR ? [HOUR, 'hour'] : [1, 'minute'];
    // what expires is never promised longer than it lasts
    const count = purpose === 'expiration' ? Math.floor(duration / size) : Math.round(duration / size);
    return this.write(count, unit);
  }

  private write(count: number, unit: string): string {
    return numberFormatter(this.language(), { style: 'unit', unit, unitDisplay: 'long' }).format(count);
  }
}
