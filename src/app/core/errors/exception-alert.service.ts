import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { TranslocoService } from '@jsverse/transloco';

/** The alert for failures that leave the user nothing to do but to know. */
@Injectable({ providedIn: 'root' })
export class ExceptionAlertService {
  private readonly alerts = inject(AlertController);
  private readonly texts = inject(TranslocoService);

  showGenericException(): Promise<void> {
    return this.showDetailedException('mobile.error.errorOccurred');
  }

  async showDetailedException(key: string): Promise<void> {
    const alert = await this.alerts.create({
      header: this.texts.translate('mobile.error.somethingAwry'),
      subHeader: this.texts.translate(key),
      buttons: [{ text: this.texts.translate('pellix.OK'), role: 'cancel' }],
    });
    await alert.present();
  }
}
