import { Injectable, inject } from '@angular/core';
import { Observable, defer } from 'rxjs';
import { AlertLoader } from '../../core/overlays/alert-loader';
import { ShownTexts } from '../../core/text/shown-texts';

/** Tells what a page has put into words itself, or a server has. */
@Injectable({ providedIn: 'root' })
export class MessageDialogService {
  private readonly alerts = inject(AlertLoader);
  private readonly texts = inject(ShownTexts);

  /** Settles once the user has closed it. */
  async show(message: string, header: string, subHeader?: string): Promise<void> {
    const buttons = [{ text: this.texts.translate('mobile.common.ok'), role: 'cancel' }];
    const alert = await this.alerts.create({ message, header, subHeader, buttons });
    await alert.present();
    await alert.onDidDismiss();
  }

  /** Opens for whoever listens. */
  show$(message: string, header: string, subHeader?: string): Observable<void> {
    return defer(() => this.show(message, header, subHeader));
  }
}
