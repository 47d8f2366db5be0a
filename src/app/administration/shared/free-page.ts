import { DOCUMENT, inject } from '@angular/core';
import { uppermostOverlay } from '../../core/browser/cancel-question';
import { shownPage } from '../../core/navigation/shown-page';

/**
 * For a field of a page: whether the user sees it, with nothing over it. Whoever has gone on is asked and led nowhere. The
 * menu from which something was chosen may still be closing when a quick answer comes.
 */
export function freePage(): (menu?: Element) => boolean {
  const [isOnPage, document] = [shownPage(), inject(DOCUMENT)];
  return (menu) => isOnPage() && [undefined, menu].includes(uppermostOverlay(document));
}
