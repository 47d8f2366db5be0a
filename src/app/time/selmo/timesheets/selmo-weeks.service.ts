import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, filter, map, take } from 'rxjs';
import { DayRange, SUNDAY, Weekday, weekOf } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { selectSelmoUserLocaleLoad } from '../context/selmo-context.state';

const WEEKDAYS: Readonly<Record<string, Weekday>> = {
  monday: 1,
  tuesday: 2,
  wednesday: 3,
  thursday: 4,
  friday: 5,
  saturday: 6,
  sunday: 7,
};

/** Weeks as the server counts them for this user. */
@Injectable({ providedIn: 'root' })
export class SelmoWeeks {
  /** Once it is known on which day weeks begin; without an answer they do so as everywhere in the app. */
  readonly weekOf$: Observable<(day: CalendarDay) => DayRange> = inject(Store)
    .select(selectSelmoUserLocaleLoad)
    .pipe(
      filter(({ value, error }) => value !== null || !!error),
      take(1),
      map(({ value }) => {
        const firstDay = WEEKDAYS[value?.firstDayOfTheWeekName?.toLowerCase() ?? ''] ?? SUNDAY;
        return (day) => weekOf(day, firstDay);
      }),
    );
  readonly current$: Observable<DayRange> = this.weekOf$.pipe(map((toWeek) => toWeek(today())));
}
