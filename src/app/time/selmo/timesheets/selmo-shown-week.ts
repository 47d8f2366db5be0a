import { Signal, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { parseDay } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { selectSelmoUserEmployeeName } from '../context/selmo-context.state';
import { SelmoWeek, selmoWeekKey } from './selmo-timesheet.model';
import { SelmoTimesheetActions } from './selmo-timesheets.state';
import { SelmoWeeks } from './selmo-weeks.service';

const isSame = (a: SelmoWeek | null, b: SelmoWeek | null): boolean =>
  a === b || (!!a && !!b && selmoWeekKey(a) === selmoWeekKey(b));

/** The week that the page's address names; whatever it leaves open is the user's own, and of today. */
export function shownWeek(): Signal<SelmoWeek | null> {
  const query = toSignal(
    inject(ActivatedRoute).queryParamMap.pipe(
      map((params) => ({
        empName: params.get('empName'),
        startDate: parseDay(params.get('startDate')),
        endDate: parseDay(params.get('endDate')),
        // of a notification: the week that holds it
        firstDate: parseDay(params.get('firstDate')),
      })),
    ),
  );
  const ownName = inject(Store).selectSignal(selectSelmoUserEmployeeName);
  const weekOf = toSignal(inject(SelmoWeeks).weekOf$);
  return computed(
    () => {
      const { empName = null, startDate = null, endDate = null, firstDate } = query() ?? {};
      const name = empName ?? ownName();
      if (!name) return null;
      if (startDate && endDate) return { empName: name, startDate, endDate };
      const week = weekOf()?.(firstDate ?? today());
      return week ? { empName: name, startDate: week.start, endDate: week.end } : null;
    },
    { equal: isSame },
  );
}

/** For what shows the week's days: they are loaded unless they are there. */
export function openWeek(week: Signal<SelmoWeek | null>): void {
  const store = inject(Store);
  effect(() => {
    const payload = week();
    if (payload) untracked(() => store.dispatch(SelmoTimesheetActions.openSelmoWeek({ payload })));
  });
}
