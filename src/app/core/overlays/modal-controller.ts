import { Injectable, inject } from '@angular/core';
import type { ModalOptions } from '@ionic/angular';
import { ModalController as IonicModalController } from '@ionic/angular/modal-controller';
import { TypedTextGuard } from './typed-text-guard';

/**
 * Ionic's own must be provided at the start, and with it the scripts of modals. This one comes with the first page that
 * asks for it. A modal in which the user has typed doesn't close unasked.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends IonicModalController {
  private readonly typedText = inject(TypedTextGuard);

  override async create(options: ModalOptions): Promise<HTMLIonModalElement> {
    const modal = await super.create(options);
    this.typedText.watch(modal);
    return modal;
  }
}

/** For a question that nobody has asked for: over something else it would seem to belong to that. */
export async function allClosed(modals: Pick<ModalController, 'getTop'>): Promise<void> {
  for (let open = await modals.getTop(); open; open = await modals.getTop()) await open.onDidDismiss();
}
