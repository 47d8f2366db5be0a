const FIRST_PAUSE = 60_000;
const LONGEST_PAUSE = 30 * 60_000;

/** In milliseconds: how long what has failed so often waits for another try. Each time it is longer. */
export const pauseAfter = (failures: number): number => Math.min(FIRST_PAUSE * 2 ** (failures - 1), LONGEST_PAUSE);
