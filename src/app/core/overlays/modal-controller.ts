import { Injectable } from '@angular/core';
import { ModalController as IonicModalController } from '@ionic/angular/modal-controller';

const swallow = (event: Event): void => {
  event.preventDefault();
  event.stopImmediatePropagation();
};
const TAKEN = ['click', 'submit'] as const;

/**
 * Ionic's own must be provided at the start, and with it the scripts of modals. This one is the same, but comes with the
 * first page that asks for it.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends IonicModalController {
  /**
   * The second tap of a double tap must not send the form again that closes with the first one. Nor may it reach what
   * lies below: the modal takes it, and does nothing.
   */
  override async dismiss(data?: unknown, role?: string, id?: string): Promise<boolean> {
    const closing = Array.from(document.querySelectorAll('ion-modal:not(.overlay-hidden)'))
      .filter((modal) => id === undefined || modal.id === id)
      .at(-1);
    for (const type of TAKEN) closing?.addEventListener(type, swallow, true);
    const hasClosed = await super.dismiss(data, role, id);
    if (!hasClosed) for (const type of TAKEN) closing?.removeEventListener(type, swallow, true);
    return hasClosed;
  }
}
