import { Injectable, Injector, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';

/** A modal stands outside its page: it is told where the application's side of timesheets is found. */
@Injectable()
export class TimesheetModals {
  private readonly overlays = inject(OverlayOpener);
  private readonly injector = inject(Injector);

  open(load: () => Promise<ModalOptions>): Promise<void> {
    return this.overlays.openModal(async () => ({ injector: this.injector, ...(await load()) }));
  }
}
