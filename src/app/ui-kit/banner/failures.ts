import { Signal, computed, linkedSignal } from '@angular/core';
import { RemoteValue } from '../../core/lists/remote-value';

/** Something that a page has asked a server for, and how it asks again. */
export interface PageLoad {
  readonly state: Pick<RemoteValue<unknown>, 'loading' | 'error'>;
  readonly load: () => void;
}

export interface Failures {
  /** The first of them, or null. It stays until the loads that were asked for again have ended. */
  readonly error: Signal<unknown>;
  readonly isRepeating: Signal<boolean>;
  /** Asks again for what has failed, and for nothing else. */
  readonly repeat: () => void;
}

/** The failures of a page with several loads, for a banner of its own. `pxa-failure-board` shows them as they are. */
export function failuresOf(loads: () => readonly PageLoad[]): Failures {
  const failed = computed(() => loads().map(({ state }) => (state.loading ? null : state.error)));
  const error = linkedSignal<{ now: unknown; isLoading: boolean }, unknown>({
    source: () => ({ now: failed().find(Boolean) ?? null, isLoading: loads().some(({ state }) => state.loading) }),
    computation: ({ now, isLoading }, before) => now ?? (isLoading ? (before?.value ?? null) : null),
  });
  return {
    error: error.asReadonly(),
    isRepeating: computed(() => error() !== null && !failed().some(Boolean)),
    repeat: () => {
      const again = loads().filter((_, place) => failed()[place]);
      for (const { load } of again) load();
    },
  };
}
