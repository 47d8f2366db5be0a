import { Observable, distinctUntilChanged, fromEvent, map, merge, startWith, timer } from 'rxjs';

/**
 * What the server's clock shows from now on: its time at the start, and all that has passed since. Timers stop while a
 * phone sleeps, so nothing is counted up; whoever looks at the page again sees the time at once.
 */
export function clockFrom(start: Date, tick: number): Observable<Date> {
  const [begin, first] = [start.getTime(), performance.now()];
  return merge(timer(0, tick), fromEvent(document, 'visibilitychange')).pipe(
    startWith(0),
    map(() => Math.floor((begin + performance.now() - first) / tick) * tick + tick),
    distinctUntilChanged(),
    map((millis) => new Date(millis)),
  );
}

/** What the device's own clock shows, now and after each tick. */
export const deviceClock = (tick: number): Observable<Date> =>
  merge(timer(0, tick), fromEvent(document, 'visibilitychange')).pipe(map(() => new Date()));
