const KINDS = ['Modal', 'Popover', 'ActionSheet', 'Alert', 'Loading'];
const OVERLAYS = 'ion-modal, ion-popover, ion-action-sheet, ion-alert, ion-loading';

/**
 * An overlay hides the page from screen readers, and the last one to go gives it back. Of two that go together each takes
 * the other for the last one: then this does it.
 */
export function uncoverPageAfterOverlays(document: Document): void {
  const uncover = ({ target }: Event) => {
    const others = [...document.querySelectorAll(OVERLAYS)].filter((one) => one !== target);
    if (others.some((one) => !one.classList.contains('overlay-hidden'))) return;
    document.getElementById('ion-view-container-root')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  };
  for (const kind of KINDS) document.addEventListener(`ion${kind}DidDismiss`, uncover);
}
