import { MemoizedSelector, createSelector } from '@ngrx/store';
import {
  RemoteCollection,
  RemoteCollectionOptions,
  RemoteCollectionSelectors,
  RemoteCollectionSteps,
} from './remote-collection';

/** A list whose server doesn't count pages: each answer says by a cursor where the next one begins. */
export interface CursorCollection<T> extends RemoteCollection<T> {
  /** Of the next page; null when there is none. */
  readonly cursor: string | null;
}

export interface CursorPage<T> {
  readonly items: readonly T[];
  /** With which the page was asked for; null for the first one. */
  readonly after: string | null;
  readonly nextCursor: string | null;
  readonly owner?: string | null;
}

/** What `RemoteCollectionSteps` is for counted pages. */
export class CursorCollectionSteps<T> {
  private readonly steps: RemoteCollectionSteps<T>;
  readonly initial: CursorCollection<T>;

  constructor(options: RemoteCollectionOptions<T>) {
    this.steps = new RemoteCollectionSteps(options);
    this.initial = { ...this.steps.initial, cursor: null };
  }

  start(state: CursorCollection<T>, owner: string | null = null): CursorCollection<T> {
    return { ...(owner === state.owner ? state : this.initial), ...this.steps.start(state, { owner }) };
  }

  /** A further page joins only the list that still ends where it begins. */
  success(state: CursorCollection<T>, answer: CursorPage<T>): CursorCollection<T> {
    const { items, after, nextCursor, owner = null } = answer;
    if (owner !== state.owner) return state;
    if (after !== null && after !== state.cursor) return { ...state, loading: false };
    const page = after === null ? 1 : state.page + 1;
    const ended = this.steps.success(state, { items, page, hasMore: nextCursor !== null, owner });
    // an answer that couldn't be taken in leaves the end of the list where it was
    return { ...ended, cursor: ended.error ? state.cursor : nextCursor };
  }

  fail(state: CursorCollection<T>, error: unknown, owner: string | null = null): CursorCollection<T> {
    return { ...state, ...this.steps.fail(state, { error, owner }) };
  }

  selectors<Root>(selectState: (root: Root) => CursorCollection<T>): CursorCollectionSelectors<Root, T> {
    return { ...this.steps.selectors(selectState), cursor: createSelector(selectState, ({ cursor }) => cursor) };
  }
}

export interface CursorCollectionSelectors<Root, T> extends RemoteCollectionSelectors<Root, T> {
  readonly cursor: MemoizedSelector<Root, string | null>;
}
