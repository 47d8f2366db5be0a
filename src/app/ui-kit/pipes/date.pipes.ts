import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { DateFormat, DateLike, formatDate, formatDateRange } from '../../core/dates/calendar-date';

/** A date in the user's language. */
@Pipe({ name: 'pxaDate' })
export class DatePipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(value: DateLike | null | undefined, format?: DateFormat, timeZone?: string): string {
    return formatDate(value, this.texts.getActiveLang(), format, timeZone);
  }
}

@Pipe({ name: 'pxaDateRange' })
export class DateRangePipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(range: { start?: DateLike | null; end?: DateLike | null } | null | undefined, timeZone?: string): string {
    return formatDateRange(range?.start, range?.end, this.texts.getActiveLang(), timeZone);
  }
}

const HOUR = 60;
const DAY = 24 * HOUR;

/** A duration in minutes as the largest unit that says it, "3 days" for example. */
@Pipe({ name: 'pxaDurationFormat' })
export class DurationFormatPipe implements PipeTransform {
  private readonly texts = inject(TranslocoService);

  transform(minutes: number, purpose?: 'expiration'): string {
    const [size, unit] = minutes >= DAY ? [DAY, 'day'] : minutes >= HOUR ? [HOUR, 'hour'] : [1, 'minute'];
    // what expires is never promised longer than it lasts
    const count = purpose === 'expiration' ? Math.floor(minutes / size) : Math.round(minutes / size);
    return new Intl.NumberFormat(this.texts.getActiveLang(), { style: 'unit', unit, unitDisplay: 'long' }).format(
      count,
    );
  }
}
