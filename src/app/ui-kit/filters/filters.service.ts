import { Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import { FilterGroup } from './filter-group';

/** Lets the user choose in a group of filters, from the named one on. */
@Injectable({ providedIn: 'root' })
export class FiltersService {
  private readonly modals = inject(ModalController);
  private isOpening = false;

  async show(group: FilterGroup, filterName?: string): Promise<void> {
    // the panel may take a while to come: a second tap meanwhile opens no second one
    if (this.isOpening) return;
    this.isOpening = true;
    try {
      const { FilterPanelComponent } = await import('./filter-panel.component');
      const modal = await this.modals.create({
        component: FilterPanelComponent,
        componentProps: { group, filterName },
      });
      await modal.present();
    } finally {
      this.isOpening = false;
    }
  }
}
