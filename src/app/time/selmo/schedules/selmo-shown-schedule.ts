import { Signal, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { parseDay } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { SelmoDayList } from './selmo-schedule.model';
import { SCHEDULE_ACTIONS, scheduleRights } from './selmo-schedule-rights';

const isSame = (a: SelmoDayList | null, b: SelmoDayList | null): boolean =>
  a === b || (!!a && !!b && a.teamName === b.teamName && a.date === b.date);

/**
 * The day of the coworkers that the page's address names; null while the page shows the user's own week, as it does for
 * whoever may not see the others.
 */
export function shownCoworkers(): Signal<SelmoDayList | null> {
  const query = toSignal(inject(ActivatedRoute).queryParamMap);
  const rights = scheduleRights();
  return computed(
    () =>
      query()?.get('view') === 'coworkers' && SCHEDULE_ACTIONS.coworkers in rights()
        ? { teamName: null, date: parseDay(query()?.get('date')) ?? today() }
        : null,
    { equal: isSame },
  );
}

/** The team and the day that the page's address names. */
export function shownTeam(): Signal<SelmoDayList> {
  const query = toSignal(inject(ActivatedRoute).queryParamMap);
  return computed(
    () => ({ teamName: query()?.get('teamName') || null, date: parseDay(query()?.get('date')) ?? today() }),
    { equal: isSame },
  );
}
