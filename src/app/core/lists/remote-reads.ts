import {
  EnvironmentInjector,
  EnvironmentProviders,
  Signal,
  computed,
  inject,
  runInInjectionContext,
} from '@angular/core';
import { Store, createActionGroup, createReducer, on, props } from '@ngrx/store';
import { Observable, Subscription, finalize, tap } from 'rxjs';
import { provideSlices } from '../app-state/feature-slices';
import { isOfToday } from './kept-day';
import { RemoteValue, notLoaded } from './remote-value';
import { RemoteValues, failValueOf, startBeside, takeValueOf } from './remote-values';

/** What an area reads: a request for each thing, with the ids that it takes. They may `inject`. */
export type ReadTable = Readonly<Record<string, (...ids: never[]) => Observable<unknown>>>;
type Ids<Read> = Read extends (...ids: infer All) => unknown ? All : never;
type Answer<Read> = Read extends (...ids: never[]) => Observable<infer T> ? T : never;

interface Key {
  readonly feature: string;
  readonly key: string;
}
const actions = createActionGroup({
  source: 'Remote reads',
  events: {
    Load: props<{ payload: Key }>(),
    'Load Success': props<{ payload: Key & { readonly value: unknown } }>(),
    'Load Fail': props<{ payload: Key & { readonly error: unknown } }>(),
  },
});

type Reads = RemoteValues<unknown>;
const NOTHING: Reads = {};

/** For the routes that show what is read: one slice of the area's state. A sign-out empties it with the others. */
export function provideReads(feature: string): EnvironmentProviders {
  const reads = createReducer<Reads>(
    NOTHING,
    on(actions.load, (state, { payload }): Reads =>
      payload.feature === feature ? startBeside(state, payload.key) : state,
    ),
    on(actions.loadSuccess, (state, { payload }): Reads =>
      payload.feature === feature ? takeValueOf(state, payload.key, payload.value) : state,
    ),
    on(actions.loadFail, (state, { payload }): Reads =>
      payload.feature === feature ? failValueOf(state, payload.key, payload.error) : state,
    ),
  );
  return provideSlices(feature, { reads });
}

/**
 * The reads of a topic, by name: `data.of('structure', id)` in a template or a computed, `data.load('structure', id)` to
 * ask anew. A page that opens says `want`, which asks only for what isn't there yet, or is of another day.
 */
export class RemoteReads<Table extends ReadTable> {
  private readonly injector = inject(EnvironmentInjector);
  private readonly store = inject(Store);
  private readonly running = new Map<string, Subscription>();
  private readonly all: Signal<Reads>;

  constructor(
    private readonly feature: string,
    private readonly table: Table,
  ) {
    this.all = this.store.selectSignal(
      (state: Record<string, { reads?: Reads } | undefined>) => state[feature]?.reads ?? NOTHING,
    );
  }

  of<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): RemoteValue<Answer<Table[Name]>> {
    return (this.all()[keyOf(name, ids)] ?? notLoaded) as RemoteValue<Answer<Table[Name]>>;
  }

  /** The newest request for a thing replaces the one before it. */
  load<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): void {
    const key = keyOf(name, ids);
    this.running.get(key)?.unsubscribe();
    const { feature } = this;
    this.store.dispatch(actions.load({ payload: { feature, key } }));
    const request$ = runInInjectionContext(this.injector, () => this.table[name](...ids));
    const answer$ = request$.pipe(
      // a table's own word for "there is none" is a value: null is a server that answers without contents
      tap((value) => {
        if (value === null || value === undefined) throw new Error('The answer holds nothing.');
      }),
      finalize(() => this.running.delete(key)),
    );
    const request = answer$.subscribe({
      next: (value) => this.store.dispatch(actions.loadSuccess({ payload: { feature, key, value } })),
      error: (error: unknown) => this.store.dispatch(actions.loadFail({ payload: { feature, key, error } })),
    });
    if (!request.closed) this.running.set(key, request);
  }

  want<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>): void {
    const known = this.of(name, ...ids);
    if (!known.loading && !isOfToday(known)) this.load(name, ...ids);
  }

  /** For what came by another way, such as a poll. */
  put<Name extends keyof Table & string>(name: Name, ids: Ids<Table[Name]>, value: Answer<Table[Name]>): void {
    this.store.dispatch(actions.loadSuccess({ payload: { feature: this.feature, key: keyOf(name, ids), value } }));
  }

  /** For a failure board. */
  loadOf<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>) {
    return { state: this.of(name, ...ids), load: () => this.load(name, ...ids) };
  }

  signal<Name extends keyof Table & string>(name: Name, ...ids: Ids<Table[Name]>) {
    return computed(() => this.of(name, ...ids));
  }
}

const keyOf = (name: string, ids: readonly unknown[]): string => JSON.stringify([name, ...ids]);
