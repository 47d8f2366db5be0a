import { Injectable, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { AvailabilityPeriod } from '../availability.records';
import { TimeWindowAnswer } from './availability-days';

/** Opens the editors that lie over one another. Undefined: the user left without a change. */
@Injectable({ providedIn: 'root' })
export class AvailabilityModals {
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);

  /** Without a day the user chooses one. */
  editTimeWindow(dayOfTheWeek?: number, details?: AvailabilityPeriod): Promise<TimeWindowAnswer | undefined> {
    return this.answerOf(async () => {
      const { WfmAvailabilityTimeWindowFormModal } = await import('./time-window-form.modal');
      return {
        component: WfmAvailabilityTimeWindowFormModal,
        componentProps: dayOfTheWeek ? { dayOfTheWeek, details } : {},
        cssClass: 'lum-form',
      };
    });
  }

  async answerOf<T>(load: () => Promise<ModalOptions>): Promise<T | undefined> {
    let modal: HTMLIonModalElement | undefined;
    await this.overlays.open(async () => {
      modal = await this.modals.create(await load());
      return modal;
    });
    return modal?.isConnected ? (await modal.onDidDismiss<T>()).data : undefined;
  }
}
