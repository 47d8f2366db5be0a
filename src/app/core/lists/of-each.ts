import { Observable, OperatorFunction, exhaustMap, groupBy, mergeMap, pipe, switchMap } from 'rxjs';

/** Several may be asked for at once; of the same thing only the newest answer counts. */
export const newestOfEach = <T, R>(
  keyOf: (asked: T) => string,
  load: (asked: T) => Observable<R>,
): OperatorFunction<T, R> =>
  pipe(
    groupBy(keyOf),
    mergeMap((ofOne) => ofOne.pipe(switchMap(load))),
  );

/** Several may be asked for at once; what is on its way already isn't asked for again. */
export const onceOfEach = <T, R>(
  keyOf: (asked: T) => string,
  load: (asked: T) => Observable<R>,
): OperatorFunction<T, R> =>
  pipe(
    groupBy(keyOf),
    mergeMap((ofOne) => ofOne.pipe(exhaustMap(load))),
  );
