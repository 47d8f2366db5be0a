/** On a page that never rests it is enough to have let it go first. */
const WAIT_LIMIT = 1_000;

/** For work that nobody sees yet: what has just been drawn is shown first. */
export const whenIdle = (): Promise<void> =>
  new Promise((resolve) => {
    // a frame's callbacks run before it is painted
    requestAnimationFrame(() => {
      // not every web view tells when it is idle
      if ('requestIdleCallback' in window) requestIdleCallback(() => resolve(), { timeout: WAIT_LIMIT });
      else setTimeout(resolve);
    });
  });
