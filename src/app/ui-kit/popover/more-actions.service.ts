import { Injectable, Injector, inject } from '@angular/core';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { PageAction } from '../page-action/page-action';

/** What stands behind a more button. It is fetched with the first such button, since most pages have none. */
@Injectable({ providedIn: 'root' })
export class MoreActions {
  private readonly injector = inject(Injector);
  private readonly overlays = inject(OverlayOpener);

  prepare(): void {
    // without a connection the tap asks again
    this.load().catch(() => undefined);
  }

  present(event: Event, secondary: readonly PageAction[], primary?: PageAction): Promise<void> {
    return this.overlays.open(async () => (await this.load()).create(event, secondary, primary));
  }

  /** For a button of the page's own. */
  showActionsPopover(actions: readonly PageAction[], event: Event): Promise<void> {
    return this.present(event, actions);
  }

  private async load() {
    const { MoreActionsPresenter } = await import('./more-actions-presenter');
    return this.injector.get(MoreActionsPresenter);
  }
}
