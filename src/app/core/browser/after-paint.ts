/** Work that can wait for what has just been drawn to be seen. In a page that is hidden it waits for the page to be shown. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => {
    // a frame's callbacks run before it is painted
    requestAnimationFrame(() => setTimeout(resolve));
  });
