/** Longer than a double tap takes. */
export const DOUBLE_TAP = 300;
/** Shorter than it takes to see what lies there now, and to mean it. */
const AFTER_END = 200;
/** At most, should it never say that it has gone, or stands. */
const TIME_TO_MOVE = 500;

const OVERLAYS =
  'ion-alert, ion-action-sheet, ion-modal, ion-popover, orvo-dialog, orvo-modal, orvo-interactive-popover';
/** These lie over the place that was tapped. */
const COVERING = ['ionAlert', 'ionActionSheet', 'ionModal', 'ionPopover', 'orvoDialog', 'orvoModal'];
const KINDS = [...COVERING, 'orvoPopover'];

/**
 * What closes by a tap lets taps through while it still goes, and then it is gone. The second one of a double tap would
 * reach whatever lies beneath, or the next alert: for that moment the place under the finger is covered. So it is while
 * something opens, which that tap would close again, or in which it would choose.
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
  let place: string | undefined;
  let end: ReturnType<typeof setTimeout> | undefined;
  const uncover = (): void => {
    clearTimeout(end);
    cover.remove();
  };
  const coverFor = (time: number): void => {
    uncover();
    if (!place || time <= 0) return;
    cover.style.translate = place;
    document.body.append(cover);
    end = setTimeout(uncover, time);
  };
  const hold = ({ target }: Event, time: number): void => {
    if (!tapped || target !== tapped.overlay) return;
    // who taps beside something to be rid of it may mean what lies there
    coverFor(tapped.isBeside ? tapped.at + DOUBLE_TAP - Date.now() : time);
  };
  for (const kind of COVERING) {
    document.addEventListener(`${kind}WillPresent`, () => coverFor(TIME_TO_MOVE));
    document.addEventListener(`${kind}DidPresent`, () => cover.isConnected && coverFor(AFTER_END));
  }
  for (const kind of KINDS) {
    document.addEventListener(`${kind}WillDismiss`, (event) => hold(event, TIME_TO_MOVE));
    document.addEventListener(`${kind}DidDismiss`, (event) => hold(event, AFTER_END));
  }
  // whoever has typed since means the next tap
  document.addEventListener('input', uncover, true);
  document.addEventListener(
    'click',
    ({ target, detail, clientX, clientY }) => {
      const overlay = target instanceof Element ? target.closest(OVERLAYS) : null;
      // keys click without a place
      place = detail === 0 ? undefined : `${clientX}px ${clientY}px`;
      if (!overlay || !place) return void (tapped = undefined);
      tapped = { overlay, at: Date.now(), isBeside: target === overlay || (target as Element).matches('ion-backdrop') };
    },
    true,
  );
}
