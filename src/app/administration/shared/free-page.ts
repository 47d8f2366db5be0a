import { DOCUMENT, inject } from '@angular/core';
import { uppermostOverlay } from '../../core/browser/cancel-question';
import { shownPage } from '../../core/navigation/shown-page';

/** For a field of a page: whether the user sees it, with nothing over it. Whoever has gone on is asked and led nowhere. */
export function freePage(): () => boolean {
  const [isOnPage, document] = [shownPage(), inject(DOCUMENT)];
  return () => isOnPage() && !uppermostOverlay(document);
}
