import { defineCustomElements } from '@orvo/design-system/loader';
import { beforeAll, vi } from 'vitest';

const BUSY_MACHINE = 60_000;

type LazyElement = Element & { componentOnReady?(): Promise<unknown> };

/**
 * The first element of each kind loads its code, for which no test should have to wait. One after the other: here a module
 * that two ask for at once can reach the second one half loaded.
 */
export function provideElements(markup: string): void {
  beforeAll(async () => {
    await defineCustomElements(window);
    const template = document.createElement('template');
    template.innerHTML = markup;
    for (const part of [...template.content.children]) {
      document.body.append(part);
      for (const element of [part, ...part.querySelectorAll('*')]) await (element as LazyElement).componentOnReady?.();
      await vi.dynamicImportSettled();
      part.remove();
    }
  }, BUSY_MACHINE);
}
