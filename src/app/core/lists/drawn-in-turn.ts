import { Signal, computed, effect, signal } from '@angular/core';

/**
 * How many of a list's rows are drawn: a few more in each frame until all are there. While they are drawn, no tap and no
 * frame waits for a whole page of them. Rows that once were drawn don't wait again.
 */
export function drawnInTurn(total: () => number, atOnce: number): Signal<number> {
  const turns = signal(1);
  effect((onCleanup) => {
    if (turns() * atOnce >= total()) return;
    const frame = requestAnimationFrame(() => turns.update((before) => before + 1));
    onCleanup(() => cancelAnimationFrame(frame));
  });
  return computed(() => Math.min(turns() * atOnce, total()));
}
