import { Injectable, inject } from '@angular/core';
import { AlertsService } from './alerts.service';

/** The alert for failures that leave the user nothing to do but to know. */
@Injectable({ providedIn: 'root' })
export class ExceptionAlertService {
  private readonly alerts = inject(AlertsService);

  showGenericException(): Promise<void> {
    return this.showDetailedException('mobile.error.errorOccurred');
  }

  /** `key` is that of a text. */
  showDetailedException(key: string): Promise<void> {
    return this.alerts.tell({ header: 'mobile.error.somethingAwry', message: key });
  }
}
