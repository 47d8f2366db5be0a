import { Observable, ReplaySubject, take } from 'rxjs';

/**
 * What a source says now, or first: for a change that is sent later, behind others, and is still about the company for
 * which the user has made it.
 */
export function asOfNow<T>(source$: Observable<T>): Observable<T> {
  const value = new ReplaySubject<T>(1);
  source$.pipe(take(1)).subscribe(value);
  return value;
}
