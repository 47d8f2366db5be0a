import { inject } from '@angular/core';
import { Actions, CreateEffectMetadata, createEffect, ofType } from '@ngrx/effects';
import { Action, createAction, createReducer, on, props } from '@ngrx/store';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../../core/lists/remote-value';

interface Of {
  /** Whose value it is, or null where there is only one. */
  readonly owner: string | null;
}

/**
 * One thing that a server tells, with all that its slice needs: `serverValue<Rights>('Job mapping rights')` has the action
 * that asks for it, and its reducer. `readsValue` is the effect.
 */
export function serverValue<T>(source: string) {
  const loadOf = createAction(`[${source}] Load`, props<{ payload: Of }>());
  const loaded = createAction(`[${source}] Loaded`, props<{ payload: Of & { readonly value: T } }>());
  const failed = createAction(`[${source}] Failed`, props<{ payload: Of & { readonly error: unknown } }>());
  /** It has changed, and what it is now is known. */
  const set = createAction(`[${source}] Set`, props<{ payload: Of & { readonly value: T } }>());
  const initial: RemoteValue<T> = notLoaded;
  return {
    loadOf,
    loaded,
    failed,
    load: (owner: string | null = null) => loadOf({ payload: { owner } }),
    set: (value: T, owner: string | null = null) => set({ payload: { owner, value } }),
    reducer: createReducer<RemoteValue<T>, Action>(
      initial,
      on(loadOf, (state, { payload: { owner } }): RemoteValue<T> => startValue(state, owner)),
      on(loaded, (state, { payload: { value, owner } }): RemoteValue<T> => takeValue(state, value, owner)),
      on(failed, (state, { payload: { error, owner } }): RemoteValue<T> => failValue(state, error, owner)),
      on(set, (state, { payload: { value, owner } }): RemoteValue<T> =>
        takeValue(startValue(state, owner), value, owner),
      ),
    ),
  };
}
export type ServerValue<T> = ReturnType<typeof serverValue<T>>;

/** For a field of an effects class. switchMap: the newest question counts. */
export function readsValue<T>(
  { loadOf, loaded, failed }: ServerValue<T>,
  read: (owner: string | null) => Observable<T>,
): Observable<Action> & CreateEffectMetadata {
  const actions$ = inject(Actions);
  return createEffect(() =>
    actions$.pipe(
      ofType(loadOf),
      switchMap(({ payload: { owner } }) =>
        read(owner).pipe(
          map((value): Action => loaded({ payload: { owner, value } })),
          catchError((error: unknown) => of(failed({ payload: { owner, error } }))),
        ),
      ),
    ),
  );
}
