import { Signal, computed, linkedSignal } from '@angular/core';
import { SelmoDayStatus, SelmoRequestDay, SelmoTimeOffRequest } from './selmo-time-off.model';

/** Which days of a request are ticked. Once the request has come anew, none is: nobody decides a day twice. */
export function chosenDays(
  request: Signal<SelmoTimeOffRequest | null | undefined>,
  selectable: readonly SelmoDayStatus[],
) {
  const ticked = linkedSignal<SelmoTimeOffRequest | null | undefined, ReadonlySet<number>>({
    source: request,
    computation: () => new Set(),
  });
  const canChoose = ({ status }: SelmoRequestDay) => selectable.includes(status);
  const open = computed(() => (request()?.days ?? []).filter(canChoose).map(({ id }) => id));
  return {
    /** In ascending order. */
    ids: computed(() => [...ticked()].sort((a, b) => a - b)),
    /** Something can be chosen. */
    isOpen: computed(() => open().length > 0),
    has: (id: number): boolean => ticked().has(id),
    set: (id: number, isTicked: boolean): void =>
      ticked.update((before) => new Set([...before].filter((one) => one !== id).concat(isTicked ? id : []))),
    selectAll: (): void => ticked.set(new Set(open())),
  };
}
