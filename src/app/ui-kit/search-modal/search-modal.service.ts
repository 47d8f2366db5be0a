import { Injectable, inject } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { SearchConfig, SearchResult } from './search-modal.model';

/** A search over the whole screen. Choosing a result closes it. */
@Injectable({ providedIn: 'root' })
export class SearchModalService {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private open?: HTMLIonModalElement;

  show<T extends SearchResult>(config: SearchConfig<T>): Promise<void> {
    return this.overlays.open(async () => {
      const { SearchModalComponent } = await import('./search-modal.component');
      const modal = await this.modals.create({
        component: SearchModalComponent,
        componentProps: { config },
        cssClass: 'fullscreen-modal',
      });
      this.open = modal;
      void modal.onDidDismiss<T>().then(({ data }) => {
        if (this.open === modal) this.open = undefined;
        if (data) config.onSelect?.(data);
      });
      return modal;
    });
  }

  dismiss(): void {
    void this.open?.dismiss();
  }
}
