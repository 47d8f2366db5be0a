import { Injectable, inject } from '@angular/core';
import { Observable, defer } from 'rxjs';
import { PayRates } from '../../../core/employee-data/people/employment.model';
import { PopoverController } from '../../../core/overlays/popover-controller';
import { ShownTexts } from '../../../core/text/shown-texts';
import { RatesData } from '../history/job-history.model';
import { CalculationsPopoverComponent } from './calculations-popover.component';

const POPOVER = 'calculations-popover';

/** Tells what a pay comes to in other periods. */
@Injectable({ providedIn: 'root' })
export class CalculationsPopoverService {
  private readonly popovers = inject(PopoverController);
  private readonly texts = inject(ShownTexts);
  private isOpening = false;

  createPopoverData(currencyCode: string, rates: PayRates | null | undefined): RatesData | null {
    if (!rates) return null;
    const { hourly, weekly, period, annual } = rates;
    return {
      currencyCode,
      hourly: hourly.toString(),
      weekly: weekly.toString(),
      period: period.toString(),
      annual: annual.toString(),
    };
  }

  /** True once it is there, false when it already was. */
  getCalculationsPopover$(data: RatesData): Observable<boolean> {
    return defer(() => this.open(data));
  }

  show(data: RatesData | null): void {
    if (data) this.getCalculationsPopover$(data).subscribe();
  }

  private async open(data: RatesData): Promise<boolean> {
    // a double tap comes before the first one is on the screen
    if (this.isOpening) return false;
    this.isOpening = true;
    try {
      if ((await this.popovers.getTop())?.id === POPOVER) return false;
      const popover = await this.popovers.create({
        component: CalculationsPopoverComponent,
        componentProps: { ...data },
        cssClass: 'auto-popover',
        id: POPOVER,
        htmlAttributes: { role: 'dialog', 'aria-label': this.texts.translate('pellix.Calculations') },
      });
      await popover.present();
      return true;
    } finally {
      this.isOpening = false;
    }
  }
}
