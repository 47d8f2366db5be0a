/** The app framework has overlays of its own: alerts, sheets, modals. They and ours open over each other. */
const selector = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading';
const kinds = ['ionModal', 'ionPopover', 'ionAlert', 'ionActionSheet', 'ionLoading'];
/** The lowest z-index of both families. What waits for the network stays above 40000, toasts above 60000. */
const lowest = 20000;
const untrapped = 'ion-disable-focus-trap';

const layerOf = (overlay: HTMLElement) => Number(overlay.style.zIndex) - lowest;

/** How many layers one of ours needs so that it lies above those of the framework that are open. */
export function countFrameworkLayers(): number {
  const open = Array.from(document.querySelectorAll<HTMLElement>(selector)).filter(
    (overlay) => !overlay.classList.contains('overlay-hidden') && layerOf(overlay) < lowest,
  );
  return Math.max(0, ...open.map((overlay) => layerOf(overlay) + 1));
}

/** Tells of each one that opens from now on, and closes again. Gives the function that ends it. */
export function watchFrameworkOverlays(changed: (overlay: HTMLElement, isOpen: boolean) => void): () => void {
  const opened = (event: Event) => changed(event.target as HTMLElement, true);
  const closed = (event: Event) => changed(event.target as HTMLElement, false);
  for (const kind of kinds) {
    document.addEventListener(`${kind}WillPresent`, opened);
    document.addEventListener(`${kind}DidDismiss`, closed);
  }
  return () => {
    for (const kind of kinds) {
      document.removeEventListener(`${kind}WillPresent`, opened);
      document.removeEventListener(`${kind}DidDismiss`, closed);
    }
  };
}

/**
 * Call it when one of ours opens: those beneath leave it the focus, which they otherwise take back, and those that
 * open later, such as a question or an error, lie above it. The returned function ends both.
 */
export function joinFrameworkOverlays(overlay: HTMLElement): () => void {
  const beneath = Array.from(document.querySelectorAll(selector)).filter(
    (other) => !overlay.contains(other) && !other.classList.contains(untrapped),
  );
  for (const other of beneath) other.classList.add(untrapped);
  const endWatch = watchFrameworkOverlays((other, isOpen) => {
    if (isOpen && layerOf(other) <= layerOf(overlay)) other.style.zIndex = String(lowest + layerOf(overlay) + 1);
  });
  return () => {
    for (const other of beneath) other.classList.remove(untrapped);
    endWatch();
  };
}
