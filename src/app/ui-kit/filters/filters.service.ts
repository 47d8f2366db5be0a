import { Injectable, inject } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { FilterGroup } from './filter-group';

/** Lets the user choose in a group of filters, from the named one on. */
@Injectable({ providedIn: 'root' })
export class FiltersService {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  show(group: FilterGroup, filterName?: string): Promise<void> {
    return this.overlays.open(async () => {
      const { FilterPanelComponent } = await import('./filter-panel.component');
      const componentProps = { group, filterName };
      return this.modals.create({ component: FilterPanelComponent, componentProps, cssClass: 'lum-filter' });
    });
  }
}
