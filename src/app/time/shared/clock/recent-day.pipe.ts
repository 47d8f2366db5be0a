/*
 * Turns a calendar day into a translated word when it is today or yesterday, and into a date in
 * the active language otherwise.
 */
import { Pipe, PipeTransform, inject } from '@angular/core';
import { daysBetween } from '../../../core/dates/calendar-day';
import { formatDate } from '../../../core/dates/date-format';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';

/** "Today", "Yesterday", else the day itself. */
@Pipe({ name: 'recentDay', pure: false })
export class RecentDayPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  /**
   * Being impure, it runs at each change detection, so "Today" can become "Yesterday" while `day`
   * stays the same. Null is neither 0 nor 1 and goes on to formatDate.
   */
  transform(day: CalendarDay | null): string {
    const days = day && daysBetween(day, today());
    if (days === 0) return this.texts.translate('mobile.tavro.timeClock.today');
    if (days === 1) return this.texts.translate('mobile.tavro.timeClock.yesterday');
    return formatDate(day, this.language(), 'materialDate');
  }
}
