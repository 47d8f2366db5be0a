import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { CalculationsPopoverService } from '../views/calculations-popover.service';
import { FactRowsComponent } from '../views/fact-rows.component';
import { detailRows } from './detail-rows';
import { EmploymentHistoryItemDetails, RatesData } from './job-history.model';

/** What one event of an employment has changed. */
@Component({
  selector: 'pxa-employment-history-item-details',
  imports: [FactRowsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-fact-rows [rows]="rows()" (showCalculations)="showCalculations(curHistoryItem().ratesData)" />`,
})
export class EmploymentHistoryItemDetailsComponent {
  private readonly language = activeLanguage();
  private readonly texts = inject(ShownTexts);
  private readonly calculations = inject(CalculationsPopoverService);

  readonly curHistoryItem = input.required<EmploymentHistoryItemDetails>();
  protected readonly rows = computed(() => detailRows(this.curHistoryItem(), this.language(), this.texts));

  protected showCalculations(ratesData: RatesData | undefined): void {
    this.calculations.show(ratesData ?? null);
  }
}
