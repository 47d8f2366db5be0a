import { Injectable, Injector, inject } from '@angular/core';
import type { AlertController } from '@ionic/angular/alert-controller';
import { PlainAlertOptions, plainAlert } from './plain-alert';

/** The scripts of alerts come after the first page. When even they can't come, the browser's own dialog speaks. */
@Injectable({ providedIn: 'root' })
export class AlertLoader {
  private readonly injector = inject(Injector);

  async load(): Promise<AlertController> {
    const { AlertController } = await import('@ionic/angular/alert-controller');
    return this.injector.get(AlertController);
  }

  async create(options: PlainAlertOptions): Promise<HTMLIonAlertElement> {
    const alerts = await this.load().catch(() => null);
    return alerts ? alerts.create(options) : (plainAlert(options) as unknown as HTMLIonAlertElement);
  }
}
