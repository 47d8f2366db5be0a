/** Whether the user wants nothing to move by itself. */
export const animationsAreOff = (): boolean =>
  typeof matchMedia === 'function' && matchMedia('(prefers-reduced-motion: reduce)').matches;
