import { Signal, computed, linkedSignal } from '@angular/core';
import { SelmoDayStatus, SelmoRequestDay, SelmoTimeOffRequest } from './selmo-time-off.model';

/**
 * Which days of a request are ticked. When the request comes anew, those stay of which nothing was decided: a refusal
 * costs no ticks, and nobody decides a day twice.
 */
export function chosenDays(
  request: Signal<SelmoTimeOffRequest | null | undefined>,
  selectable: readonly SelmoDayStatus[],
) {
  const ticked = linkedSignal<SelmoTimeOffRequest | null | undefined, ReadonlySet<number>>({
    source: request,
    computation: (now, before) =>
      new Set(
        (now?.days ?? [])
          .filter(({ id, status }) => before?.value.has(id) && statusIn(before.source, id) === status)
          .map(({ id }) => id),
      ),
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

const statusIn = (request: SelmoTimeOffRequest | null | undefined, dayId: number): SelmoDayStatus | undefined =>
  request?.days.find(({ id }) => id === dayId)?.status;
