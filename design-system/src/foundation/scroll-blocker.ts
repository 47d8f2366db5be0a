const blockedClass = 'orvo-scroll-blocked';
let blocking = 0;

export interface ScrollBlocker {
  block(): void;
  destroy(): void;
}

/** Keeps the page still beneath an overlay, until the last overlay has let go of it. */
export function createScrollBlocker(options: { disableScroll?: boolean } = {}): ScrollBlocker {
  let active = false;
  const change = (on: boolean) => {
    if (!options.disableScroll || active === on) return;
    active = on;
    blocking += on ? 1 : -1;
    document.body.classList.toggle(blockedClass, blocking > 0);
  };
  return { block: () => change(true), destroy: () => change(false) };
}
