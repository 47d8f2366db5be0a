const OVERLAYS =
  'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover, .orvo-overlay-presented:not(orvo-tooltip)';

type Overlay = HTMLElement & { readonly backdropDismiss?: boolean };

/**
 * The framework closes what a tap beside it would close, and lets the back button through to the page below anything else:
 * a question, and what the elements open. True where the button has done its work here.
 */
export function takesBackButton(document: Document): boolean {
  const uppermost = [...document.querySelectorAll<Overlay>(OVERLAYS)]
    .filter(({ classList }) => !classList.contains('overlay-hidden'))
    .sort((one, other) => Number(one.style.zIndex) - Number(other.style.zIndex))
    .at(-1);
  if (!uppermost) return false;
  if (uppermost.tagName.startsWith('ION-')) return !uppermost.backdropDismiss;
  uppermost.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true, cancelable: true }),
  );
  return true;
}
