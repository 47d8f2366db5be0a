import { Injectable, inject } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { OptionSelectorMode, SelectorConfig } from './selector.model';

/** Lets the user choose among options that the page loads. */
@Injectable({ providedIn: 'root' })
export class SelectorService {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  show(config: SelectorConfig): Promise<void> {
    if (!Object.values(OptionSelectorMode).includes(config.mode)) return Promise.resolve();
    return this.overlays.open(async () => {
      const { SelectorModalComponent } = await import('./selector-modal.component');
      const modal = await this.modals.create({
        component: SelectorModalComponent,
        componentProps: { config },
        cssClass: 'lum-filter',
      });
      void modal.onDidDismiss().then(() => config.onDismiss?.());
      return modal;
    });
  }

  showSingleSelectDialog(config: Omit<SelectorConfig, 'mode'>): Promise<void> {
    return this.show({ ...config, mode: OptionSelectorMode.SINGLE_SELECT });
  }
}
/** The same service under the names that other areas know. */
export { SelectorService as OptionSelectorService, SelectorService as SelectorDialogService };
