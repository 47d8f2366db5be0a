import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CalculatedLinesComponent } from './calculated-lines.component';
import { CalculatedTotalsComponent } from './calculated-totals.component';
import { getCalculatedPayStatement } from './model-my-pay.selectors';

/** What the calculated pay consists of: its totals, and on demand each line. */
@Component({
  selector: 'pxa-model-my-pay-results-panel',
  imports: [CalculatedLinesComponent, CalculatedTotalsComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (calculatedPayStatement(); as pay) {
      <pxa-calculated-totals [companyId]="companyId()" />
      <ion-button
        fill="clear"
        shape="round"
        data-automation="toggle-results"
        [attr.aria-expanded]="isExpanded()"
        (click)="toggleExpand()"
        >{{ (isExpanded() ? 'pellix.ShowLess' : 'pellix.ShowMore') | transloco }}</ion-button
      >
      @if (isExpanded()) {
        <h3>{{ 'pellix.Earnings' | transloco }}</h3>
        <pxa-calculated-lines name="earning" [lines]="pay.earnings" />
        @if (pay.deductions.length > 0) {
          <h3>{{ 'pellix.Deductions' | transloco }}</h3>
          <pxa-calculated-lines name="deduction" [lines]="pay.deductions" />
        }
        <h3>{{ 'mobile.pay.summary.taxes' | transloco }}</h3>
        <pxa-calculated-lines name="tax" [lines]="pay.taxes" />
      }
    }
  `,
  styles: `
    ion-button {
      display: block;
      width: fit-content;
      margin-inline: auto;
    }
    h3 {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_label);
    }
  `,
})
export class ModelMyPayResultsPanelComponent {
  readonly companyId = input.required<string>();
  protected readonly isExpanded = signal(false);
  protected readonly calculatedPayStatement = inject(Store).selectSignal(getCalculatedPayStatement);

  protected toggleExpand(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
  }
}
