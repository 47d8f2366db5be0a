import { defineCustomElements } from '@orvo/design-system/loader';
import { beforeAll } from 'vitest';

const BUSY_MACHINE = 60_000;

type LazyElement = Element & { componentOnReady?(): Promise<unknown> };

/** The first element of each kind loads its code, for which no test should have to wait. */
export function provideElements(markup: string): void {
  beforeAll(async () => {
    await defineCustomElements(window);
    const place = document.createElement('div');
    place.innerHTML = markup;
    document.body.append(place);
    for (const element of place.querySelectorAll<LazyElement>('*')) await element.componentOnReady?.();
    place.remove();
  }, BUSY_MACHINE);
}
