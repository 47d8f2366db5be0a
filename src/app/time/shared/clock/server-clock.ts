import { Observable, distinctUntilChanged, fromEvent, map, merge, startWith, timer } from 'rxjs';

/** At once, then again and again. Timers stop while a phone sleeps: whoever looks at the page again gets one more. */
export const ticking = (tick: number): Observable<unknown> =>
  merge(timer(0, tick), fromEvent(document, 'visibilitychange')).pipe(startWith(0));

/**
 * What the server's clock shows from now on: its time at the start, and all that has passed since, by the device's own
 * clock: the steady one of the browser stands still while a phone sleeps.
 */
export function clockFrom(start: Date, tick: number): Observable<Date> {
  const [begin, first] = [start.getTime(), Date.now()];
  return ticking(tick).pipe(
    map(() => Math.floor((begin + Date.now() - first) / tick) * tick + tick),
    distinctUntilChanged(),
    map((millis) => new Date(millis)),
  );
}

/** What the device's own clock shows, now and after each tick. */
export const deviceClock = (tick: number): Observable<Date> =>
  merge(timer(0, tick), fromEvent(document, 'visibilitychange')).pipe(map(() => new Date()));

/** What stands on the page's clock: twelve hours, with the half of the day beside them. */
export function shownOnClock(now: Date | number, language: string) {
  const parts = new Intl.DateTimeFormat(language, { hour: 'numeric', minute: '2-digit', hour12: true }).formatToParts(
    now,
  );
  const read = (type: string) => parts.find((part) => part.type === type)?.value ?? '';
  return {
    time: `${read('hour')}:${read('minute')}`,
    period: read('dayPeriod'),
    date: new Intl.DateTimeFormat(language, { weekday: 'long', month: 'short', day: 'numeric' }).format(now),
  };
}
