/** Longer than a double tap takes, shorter than it takes to see what came and to mean it. */
const PAUSE = 300;
const REACH = 24;
/** At most, should it never say that it has gone. */
const TIME_TO_GO = 500;

const OVERLAYS =
  'ion-alert, ion-action-sheet, ion-modal, ion-popover, orvo-dialog, orvo-modal, orvo-interactive-popover';
const KINDS = ['ionAlert', 'ionActionSheet', 'ionModal', 'ionPopover', 'orvoDialog', 'orvoModal', 'orvoPopover'];

interface Tap {
  readonly overlay: Element;
  readonly x: number;
  readonly y: number;
}

/**
 * What closes by a tap lets taps through while it still goes, and then it is gone. The second one of a double tap would
 * reach whatever lies beneath, or the next alert.
 */
export function catchSecondTaps(document: Document): void {
  let last: Tap | undefined;
  /** The pause is counted from here: from the tap, or from the end of what it has closed. */
  let since = 0;
  // who taps beside something to be rid of it may mean what lies there
  let isBeside = false;
  const countFrom = (event: Event, time: number): void => {
    if (event.target === last?.overlay && !isBeside) since = time;
  };
  for (const kind of KINDS) {
    document.addEventListener(`${kind}WillDismiss`, (event) => countFrom(event, event.timeStamp + TIME_TO_GO));
    document.addEventListener(`${kind}DidDismiss`, (event) => countFrom(event, event.timeStamp));
  }
  // whoever has typed since means the next tap
  document.addEventListener('input', () => (last = undefined), true);
  document.addEventListener(
    'click',
    (tap) => {
      const { timeStamp: at, clientX: x, clientY: y } = tap;
      const target = tap.target instanceof Element ? tap.target : null;
      const overlay = target?.closest(OVERLAYS);
      // keys click without a place
      const isSecond =
        last !== undefined &&
        last.overlay !== overlay &&
        tap.detail > 0 &&
        at - since < PAUSE &&
        Math.hypot(x - last.x, y - last.y) < REACH;
      if (isSecond) {
        tap.preventDefault();
        tap.stopImmediatePropagation();
        return;
      }
      last = overlay ? { overlay, x, y } : undefined;
      since = at;
      isBeside = target === overlay || !!target?.matches('ion-backdrop');
    },
    true,
  );
}
