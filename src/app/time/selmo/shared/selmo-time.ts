import { Injectable, Pipe, PipeTransform, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { parseClock } from '../../../core/dates/clock-time';
import { dayPeriod } from '../../../core/dates/date-format';
import { clockTimeAt, parseInstant } from '../../../core/dates/instant';
import { ClockTime } from '../../../core/dates/time-kinds';
import { activeLanguage } from '../../../core/text/active-language';
import { selectSelmoUserLocale } from '../context/selmo-context.state';

export interface SelmoTime {
  readonly date: string | number | Date | null | undefined;
  /** A moment, told by the device's clock. All else says what a clock on the wall has shown. */
  readonly useLocal?: boolean;
  readonly withMeridiem?: boolean;
}

function clockOf({ date, useLocal }: SelmoTime): ClockTime | null {
  if (typeof date === 'string' && !useLocal) return parseClock(date);
  const moment = parseInstant(date);
  return moment && clockTimeAt(moment, useLocal ? undefined : 'UTC');
}

/** The time of day on the clock of twelve or of twenty-four hours that the user has chosen at the server. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'selmoTime', pure: false })
export class SelmoTimePipe implements PipeTransform {
  private readonly language = activeLanguage();
  private readonly userLocale = inject(Store).selectSignal(selectSelmoUserLocale);

  transform(value: SelmoTime): string {
    const clock = clockOf(value);
    if (!clock) return '';
    const [hours = '', minutes = ''] = clock.split(':');
    if (this.userLocale()?.time12h === false) return `${Number(hours)}:${minutes}`;
    const time = `${Number(hours) % 12 || 12}:${minutes}`;
    return value.withMeridiem ? `${time} ${dayPeriod(clock, this.language())}` : time;
  }
}

/** "8:00 AM – 4:00 PM" of what begins and ends; its times are those of the wall. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'selmoTimeRange', pure: false })
export class SelmoTimeRangePipe implements PipeTransform {
  private readonly time = inject(SelmoTimePipe);

  transform({ startTime, endTime }: { readonly startTime?: SelmoTime['date']; readonly endTime?: SelmoTime['date'] }) {
    const [start, end] = [startTime, endTime].map((date) => this.time.transform({ date, withMeridiem: true }));
    return start && end ? `${start} – ${end}` : start || end || '';
  }
}
