/*
 * Wraps the reducer so that stored values come back into the state and later states go out to the
 * storage. A restore action puts its slices into the storage's waiting map; on each action, slices
 * whose feature has a state by now are taken from the map and merged in, while the rest go on
 * waiting. States are handed to the storage only if `app.stateRestored` was already true before
 * the action, so initial values can't replace stored ones.
 */
import {
  EnvironmentProviders,
  InjectionToken,
  Injector,
  Provider,
  inject,
  makeEnvironmentProviders,
  provideEnvironmentInitializer,
} from '@angular/core';
import { Action, ActionReducer, META_REDUCERS, MetaReducer } from '@ngrx/store';
import { FeatureSlices, storageSyncActions } from '../app-state';
import { StateStorage, syncStorageKey } from './state-storage';
import { StateRecord, StorageSyncMetaReducerConfig, isRecord, mergeRestored, valueAt } from './state-paths';

const STORED_PATHS = new InjectionToken<readonly StorageSyncMetaReducerConfig[]>('STORED_PATHS');

/** Lays restored slices under the state and hands every later state to the storage. */
export function StorageSyncMetaReducer(
  configs: readonly StorageSyncMetaReducerConfig[] | null,
  key: string | null,
  injector: Injector | null,
): MetaReducer<StateRecord> {
  if (!configs) {
    throw new Error('StorageSyncMetaReducer failed to initialize. No StorageSyncMetaReducerConfig[] provided.');
  }
  if (!key) throw new Error('StorageSyncMetaReducer failed to initialize. No syncStorageKey (string) provided.');
  if (!injector) throw new Error('StorageSyncMetaReducer failed to initialize. No Injector provided.');

  const storage = injector.get(StateStorage);
  const slices = injector.get(FeatureSlices);
  configs.forEach((config) => storage.register(config));

  return (reducer: ActionReducer<StateRecord>) => (before, action) => {
    const state = isRestore(action) ? restoreInto(before ?? {}, action.payload, storage.waitingSlices, slices) : before;
    // Claims after the reducer too, because this very action may have given a feature its first
    // state.
    const after = claimWaitingSlices(reducer(state, action), storage.waitingSlices, slices);
    // Looks at the state before the action: the restore that sets the flag isn't itself written
    // back.
    if (valueAt(before, 'app.stateRestored') === true) {
      if (action.type === storageSyncActions.saveNow.type) storage.writeNow(after);
      else storage.write(after);
    }
    return after;
  };
}

const isRestore = (action: Action): action is ReturnType<typeof storageSyncActions.restore> =>
  action.type === storageSyncActions.restore.type;

/** Slices of features that register later wait for them. */
function restoreInto(
  state: StateRecord,
  stored: StateRecord,
  waiting: Map<string, unknown>,
  slices: FeatureSlices,
): StateRecord {
  for (const [feature, slice] of Object.entries(stored)) waiting.set(feature, slice);
  return claimWaitingSlices(state, waiting, slices);
}

function claimWaitingSlices(state: StateRecord, waiting: Map<string, unknown>, slices: FeatureSlices): StateRecord {
  const claimed: Record<string, unknown> = {};
  // Loops over a copy: a Map also visits entries that are deleted and set again during the loop,
  // so a half-claimed feature would come round without end.
  for (const [feature, stored] of [...waiting]) {
    const current = state[feature];
    if (current === undefined) continue;
    waiting.delete(feature);
    const [there, absent] = split(feature, stored, current, slices);
    claimed[feature] = there;
    if (absent !== undefined) waiting.set(feature, absent);
  }
  // With nothing claimed the same object goes back, so selectors see no change.
  return Object.values(claimed).some((stored) => stored !== undefined)
    ? (mergeRestored(state, claimed) as StateRecord)
    : state;
}

/**
 * What can be laid under the state now, and what belongs to topics that nobody has opened yet: without its reducer it
 * would stay half a state.
 */
function split(path: string, stored: unknown, current: unknown, slices: FeatureSlices): [unknown, unknown?] {
  if (!slices.isOpen(path) || !isRecord(stored) || !isRecord(current)) return [stored];
  const [there, absent]: Record<string, unknown>[] = [{}, {}];
  for (const [slice, value] of Object.entries(stored)) {
    // With `people` open, stored `{ orgChart }` and current `{ hub }`, nothing can be laid in now
    // and `{ orgChart }` goes on waiting.
    const [now, later] = Object.hasOwn(current, slice)
      ? split(`${path}.${slice}`, value, current[slice], slices)
      : [undefined, value];
    if (now !== undefined) there[slice] = now;
    if (later !== undefined) absent[slice] = later;
  }
  // An empty half becomes undefined, so that the caller neither merges it nor keeps it waiting.
  const filled = (part: Record<string, unknown>) => (Object.keys(part).length > 0 ? part : undefined);
  return [filled(there), filled(absent)];
}

/** Every room that keeps state over a restart lists its paths among its providers, lazily loaded ones as well. */
export function provideStoredPaths(config: StorageSyncMetaReducerConfig): EnvironmentProviders {
  // Both are needed: the token reaches the root's meta-reducer, the initializer covers injectors
  // created later. A path that comes twice is kept once.
  return makeEnvironmentProviders([
    { provide: STORED_PATHS, useValue: config, multi: true },
    provideEnvironmentInitializer(() => inject(StateStorage).register(config)),
  ]);
}

export function provideStorageSync(key: string): Provider[] {
  return [
    { provide: syncStorageKey, useValue: key },
    {
      provide: META_REDUCERS,
      multi: true,
      // Missing settings arrive as null and end in the errors above.
      useFactory: () =>
        StorageSyncMetaReducer(
          inject(STORED_PATHS, { optional: true }),
          inject(syncStorageKey, { optional: true }),
          inject(Injector),
        ),
    },
  ];
}
