import type { EventEmitter } from '@stencil/core';

/** Calls the function once, that long after the last of a burst of calls. */
export function debounce<A extends unknown[]>(run: (...args: A) => void, milliseconds: number): (...args: A) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return (...args: A) => {
    clearTimeout(timer);
    timer = setTimeout(() => run(...args), milliseconds);
  };
}

/** An emitter like the given one whose emissions are debounced. */
export function debounceEvent<T>(emitter: EventEmitter<T>, milliseconds: number): EventEmitter<T> {
  const emit = debounce((detail?: T) => void emitter.emit(detail), milliseconds);
  return { emit } as unknown as EventEmitter<T>;
}

/** Calls again after a rejection, at most `attempts` times in all; the last rejection is passed on. */
export async function retryPromise<T>(attempts: number, run: () => Promise<T>): Promise<T> {
  for (let left = attempts; left > 1; left--) {
    try {
      return await run();
    } catch {
      // the next attempt follows
    }
  }
  return run();
}

/** A cut line is often back in a moment. */
const pauseBetweenTries = 2000;

/** Asks again for a file that didn't come, five times in all. */
export const loadPatiently = <T>(load: () => Promise<T>): Promise<T> =>
  retryPromise(5, () =>
    load().catch(async (error: unknown) => {
      await new Promise((done) => setTimeout(done, pauseBetweenTries));
      throw error;
    }),
  );

/** Some web views give scripted events no time of their own. */
export const eventTimeStamp = (event: Event): number => event.timeStamp || performance.now();
