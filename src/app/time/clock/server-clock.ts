import { Observable, distinctUntilChanged, fromEvent, map, merge, startWith, timer } from 'rxjs';

/** At once, then again and again. Timers stop while a phone sleeps: whoever looks at the page again gets one more. */
export const ticking = (tick: number): Observable<unknown> =>
  merge(timer(0, tick), fromEvent(document, 'visibilitychange')).pipe(startWith(0));

/** What the server's clock shows from now on: its time at the start, and all that has passed since. */
export function clockFrom(start: Date, tick: number): Observable<Date> {
  const [begin, first] = [start.getTime(), performance.now()];
  return ticking(tick).pipe(
    map(() => Math.floor((begin + performance.now() - first) / tick) * tick + tick),
    distinctUntilChanged(),
    map((millis) => new Date(millis)),
  );
}
