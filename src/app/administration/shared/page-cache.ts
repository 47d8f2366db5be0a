import { inject } from '@angular/core';
import { Actions, CreateEffectMetadata, createEffect, ofType } from '@ngrx/effects';
import { Action, Store, createAction, createReducer, on, props } from '@ngrx/store';
import { EMPTY, Observable, catchError, concat, map, of, switchMap, take } from 'rxjs';

/** Administrators work side by side: what is older is asked for again. */
const FRESH_FOR = 180_000;

/** What a table asks for. Everything but the two figures tells one list from another. */
export interface PagedQuery {
  /** From 1 on. */
  readonly pageNumber: number;
  readonly perPageCount: number;
}
/** One page, as a server answers it. */
export interface PagedAnswer<T> {
  readonly data: readonly T[];
  /** Of the whole list. */
  readonly count: number;
}

interface CachedList<T> {
  readonly totalCount: number;
  /** By place in the whole list; null where nobody has looked yet. */
  readonly data: readonly (T | null)[];
  /** When its oldest row came. */
  readonly since: number;
}
/** The pages of a table that were fetched so far, for each order and each search by itself. */
export interface PaginatedDataCache<Q extends PagedQuery, T> {
  /** The one on the screen. */
  readonly query: Q | null;
  readonly lists: Readonly<Record<string, CachedList<T>>>;
  readonly loading: boolean;
  readonly error: unknown;
}

const keyOf = ({ pageNumber: _, perPageCount: __, ...rest }: PagedQuery): string => JSON.stringify(rest);
const placesOf = ({ pageNumber, perPageCount }: PagedQuery) => ({
  start: (pageNumber - 1) * perPageCount,
  end: pageNumber * perPageCount,
});
const isSame = (a: PagedQuery | null, b: PagedQuery): boolean => JSON.stringify(a) === JSON.stringify(b);

/** The rows of the query on the screen, or null while some of them are missing. */
export function pageRows<Q extends PagedQuery, T>({ query, lists }: PaginatedDataCache<Q, T>): readonly T[] | null {
  const list = query && lists[keyOf(query)];
  if (!list) return null;
  const { start, end } = placesOf(query);
  const rows = list.data.slice(start, end).filter((row) => row !== null);
  return rows.length === Math.min(end, list.totalCount) - Math.min(start, list.totalCount) ? rows : null;
}
export const totalOf = <Q extends PagedQuery, T>({ query, lists }: PaginatedDataCache<Q, T>): number | null =>
  (query && lists[keyOf(query)]?.totalCount) ?? null;

function merged<T>(list: CachedList<T> | undefined, query: PagedQuery, answer: PagedAnswer<T>, now: number) {
  const { start } = placesOf(query);
  const data = Array.from(
    { length: answer.count },
    (_, place) => answer.data[place - start] ?? list?.data[place] ?? null,
  );
  return { totalCount: answer.count, data, since: list?.since ?? now };
}

/** The pages of one table, with all that their slice needs. `readsPages` is the effect. */
export function pageCache<Q extends PagedQuery, T>(source: string) {
  const show = createAction(`[${source}] Show`, props<{ payload: Q }>());
  const load = createAction(`[${source}] Load`, props<{ payload: Q }>());
  const loaded = createAction(
    `[${source}] Loaded`,
    props<{ payload: { readonly query: Q; readonly answer: PagedAnswer<T>; readonly now: number } }>(),
  );
  const failed = createAction(
    `[${source}] Failed`,
    props<{ payload: { readonly query: Q; readonly error: unknown } }>(),
  );
  /** Something in it has changed: all of it is asked for anew, what is on the screen at once. */
  const invalidate = createAction(`[${source}] Invalidate`);
  type State = PaginatedDataCache<Q, T>;
  const initial: State = { query: null, lists: {}, loading: false, error: null };
  return {
    show,
    load,
    loaded,
    failed,
    invalidate,
    reducer: createReducer<State, Action>(
      initial,
      on(show, (state, { payload: query }): State => ({ ...state, query, loading: false, error: null })),
      on(load, (state): State => ({ ...state, loading: true, error: null })),
      on(loaded, (state, { payload: { query, answer, now } }): State => {
        const key = keyOf(query);
        const known = state.lists[key];
        const list = merged(known && now - known.since < FRESH_FOR ? known : undefined, query, answer, now);
        return {
          ...state,
          lists: { ...state.lists, [key]: list },
          ...(isSame(state.query, query) && { loading: false }),
        };
      }),
      on(failed, (state, { payload: { query, error } }): State =>
        isSame(state.query, query) ? { ...state, loading: false, error: error ?? true } : state,
      ),
      on(invalidate, (state): State => ({ ...state, lists: {} })),
    ),
  };
}
export type PageCache<Q extends PagedQuery, T> = ReturnType<typeof pageCache<Q, T>>;

/**
 * For a field of an effects class: asks for what is missing of the page on the screen. switchMap: only the answer to the
 * query on the screen is shown.
 */
export function readsPages<Q extends PagedQuery, T>(
  { show, load, loaded, failed, invalidate }: PageCache<Q, T>,
  select: (state: object) => PaginatedDataCache<Q, T>,
  read: (query: Q) => Observable<PagedAnswer<T>>,
): Observable<Action> & CreateEffectMetadata {
  const [actions$, store] = [inject(Actions), inject(Store)];
  return createEffect(() =>
    actions$.pipe(
      ofType(show, invalidate),
      switchMap(() => store.select(select).pipe(take(1))),
      switchMap((cache) => {
        const { query, lists } = cache;
        const since = (query && lists[keyOf(query)]?.since) ?? 0;
        if (!query || (pageRows(cache) && Date.now() - since < FRESH_FOR)) return EMPTY;
        const answer$ = read(query).pipe(
          map((answer): Action => loaded({ payload: { query, answer, now: Date.now() } })),
          catchError((error: unknown) => of(failed({ payload: { query, error } }))),
        );
        return concat(of(load({ payload: query })), answer$);
      }),
    ),
  );
}
