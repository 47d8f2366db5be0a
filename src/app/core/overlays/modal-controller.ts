import { Injectable } from '@angular/core';
import { ModalController as IonicModalController } from '@ionic/angular/modal-controller';

/**
 * Ionic's own must be provided at the start, and with it the scripts of modals. This one is the same, but comes with the
 * first page that asks for it.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends IonicModalController {
  /** A modal that closes takes nothing more: the second tap of a double tap would send its form again. */
  override async dismiss(data?: unknown, role?: string, id?: string): Promise<boolean> {
    const closing = Array.from(document.querySelectorAll<HTMLElement>('ion-modal:not(.overlay-hidden)'))
      .filter((modal) => id === undefined || modal.id === id)
      .at(-1);
    closing?.toggleAttribute('inert', true);
    const hasClosed = await super.dismiss(data, role, id);
    if (!hasClosed) closing?.toggleAttribute('inert', false);
    return hasClosed;
  }
}
