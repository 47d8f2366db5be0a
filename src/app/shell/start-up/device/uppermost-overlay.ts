import { uppermostOverlay } from '../../../core/browser/cancel-question';

/**
 * The framework closes what a tap beside it would close, and lets the back button through to the page below anything else:
 * a question, and what the elements open. These take it for Escape. True where the button has done its work here.
 */
export function takesBackButton(document: Document): boolean {
  const uppermost = uppermostOverlay(document);
  if (!uppermost || (uppermost.tagName.startsWith('ION-') && uppermost.backdropDismiss)) return false;
  uppermost.dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true, cancelable: true }),
  );
  return true;
}
