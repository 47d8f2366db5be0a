import { EnvironmentInjector, Signal, computed, inject, runInInjectionContext } from '@angular/core';
import { Store, createActionGroup, createReducer, on, props } from '@ngrx/store';
import { Observable, Subscription, finalize } from 'rxjs';
import { isOfToday } from '../../core/lists/kept-day';
import { RemoteValue, notLoaded } from '../../core/lists/remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from '../../core/lists/remote-values';

/** What the administration reads: a request for each thing, with the ids that it takes. They may `inject`. */
export type ReadTable = Readonly<Record<string, (...ids: never[]) => Observable<unknown>>>;
type Ids<Read> = Read extends (...ids: infer All) => unknown ? All : never;
type Answer<Read> = Read extends (...ids: never[]) => Observable<infer T> ? T : never;

export const ADMINISTRATION_FEATURE = 'administration';

const actions = createActionGroup({
  source: 'PS',
  events: {
    'Load Data': props<{ payload: { readonly key: string } }>(),
    'Load Data Success': props<{ payload: { readonly key: string; readonly value: unknown } }>(),
    'Load Data Fail': props<{ payload: { readonly key: string; readonly error: unknown } }>(),
  },
});

/** One slice for all of it; a sign-out empties it with the others. */
export const ADMINISTRATION_READS = {
  reads: createReducer<RemoteValues<unknown>>(
    {},
    on(actions.loadData, (state, { payload }): RemoteValues<unknown> => startBeside(state, payload.key)),
    on(actions.loadDataSuccess, (state, { payload }): RemoteValues<unknown> =>
      takeValueOf(state, payload.key, payload.value),
    ),
    on(actions.loadDataFail, (state, { payload }): RemoteValues<unknown> =>
      failValueOf(state, payload.key, payload.error),
    ),
  ),
};

/**
 * The reads of a topic, by name: `data.of('structure', id)` in a template or a computed, `data.load('structure', id)` to
 * ask anew. A page that opens says `want`, which asks only for what isn't there yet, or is of another day.
 */
export class RemoteReads<Table extends ReadTable> {
  private readonly injector = inject(EnvironmentInjector);
  private readonly store = inject(Store);
  private readonly running = new Map<string, Subscription>();
  private readonly all: Signal<RemoteValues<unknown>> = this.store.selectSignal(
    (state: Record<string, { reads?: RemoteValues<unknown> } | undefined>) =>
      state[ADMINISTRATION_FEATURE]?.reads ?? NOTHING,
  );

  constructor(private readonly table: Table) {}

  of<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): RemoteValue<Answer<Table[Name]>> {
    return (this.all()[keyOf(name, ids)] ?? notLoaded) as RemoteValue<Answer<Table[Name]>>;
  }

  /** The newest request for a thing replaces the one before it. */
  load<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): void {
    const key = keyOf(name, ids);
    this.running.get(key)?.unsubscribe();
    this.store.dispatch(actions.loadData({ payload: { key } }));
    const request$ = runInInjectionContext(this.injector, () => this.table[name](...ids));
    const request = request$.pipe(finalize(() => this.running.delete(key))).subscribe({
      next: (value) => this.store.dispatch(actions.loadDataSuccess({ payload: { key, value } })),
      error: (error: unknown) => this.store.dispatch(actions.loadDataFail({ payload: { key, error } })),
    });
    if (!request.closed) this.running.set(key, request);
  }

  want<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): void {
    const known = this.of(name, ...ids);
    if (!known.loading && !isOfToday(known)) this.load(name, ...ids);
  }

  /** For what came by another way, such as a poll. */
  put<Name extends keyof Table & string>(name: Name, ids: Ids<Table[Name]>, value: Answer<Table[Name]>): void {
    this.store.dispatch(actions.loadDataSuccess({ payload: { key: keyOf(name, ids), value } }));
  }

  /** For a failure board. */
  loadOf<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>) {
    return { state: this.of(name, ...ids), load: () => this.load(name, ...ids) };
  }

  signal<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>) {
    return computed(() => this.of(name, ...ids));
  }
}

const NOTHING: RemoteValues<unknown> = {};
const keyOf = (name: string, ids: readonly unknown[]): string => JSON.stringify([name, ...ids]);
