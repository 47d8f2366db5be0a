/** Longer than a double tap takes. */
export const DOUBLE_TAP = 300;
/** Shorter than it takes to see what lies beneath, and to mean it. */
const AFTER_END = 200;
/** At most, should it never say that it has gone. */
const TIME_TO_GO = 500;

const OVERLAYS =
  'ion-alert, ion-action-sheet, ion-modal, ion-popover, orvo-dialog, orvo-modal, orvo-interactive-popover';
const KINDS = ['ionAlert', 'ionActionSheet', 'ionModal', 'ionPopover', 'orvoDialog', 'orvoModal', 'orvoPopover'];

/**
 * What closes by a tap lets taps through while it still goes, and then it is gone. The second one of a double tap would
 * reach whatever lies beneath, or the next alert: for that moment the place under the finger is covered.
 */
export function catchSecondTaps(document: Document): void {
  const cover = document.createElement('div');
  cover.className = 'tapped-place';
  // a swipe from there moves what lies beneath; of a tap nothing gets there
  cover.addEventListener('touchstart', () => (cover.style.pointerEvents = 'none'), { passive: true });
  for (const type of ['touchend', 'touchcancel'])
    cover.addEventListener(type, (event) => {
      event.preventDefault();
      cover.style.pointerEvents = '';
    });
  let tapped: { readonly overlay: Element; readonly at: number; readonly isBeside: boolean } | undefined;
  let end: ReturnType<typeof setTimeout> | undefined;
  const uncover = (): void => {
    clearTimeout(end);
    cover.remove();
  };
  const hold = ({ target }: Event, time: number): void => {
    if (!tapped || target !== tapped.overlay) return;
    uncover();
    // who taps beside something to be rid of it may mean what lies there
    const left = tapped.isBeside ? tapped.at + DOUBLE_TAP - Date.now() : time;
    if (left <= 0) return;
    document.body.append(cover);
    end = setTimeout(uncover, left);
  };
  for (const kind of KINDS) {
    document.addEventListener(`${kind}WillDismiss`, (event) => hold(event, TIME_TO_GO));
    document.addEventListener(`${kind}DidDismiss`, (event) => hold(event, AFTER_END));
  }
  // whoever has typed since means the next tap
  document.addEventListener('input', uncover, true);
  document.addEventListener(
    'click',
    ({ target, detail, clientX, clientY }) => {
      const overlay = target instanceof Element ? target.closest(OVERLAYS) : null;
      // keys click without a place
      if (!overlay || detail === 0) return void (tapped = undefined);
      tapped = { overlay, at: Date.now(), isBeside: target === overlay || (target as Element).matches('ion-backdrop') };
      cover.style.translate = `${clientX}px ${clientY}px`;
    },
    true,
  );
}
