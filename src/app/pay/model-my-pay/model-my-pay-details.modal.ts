import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CalculatedLinesComponent } from './calculated-lines.component';
import { CalculatedTotalsComponent } from './calculated-totals.component';
import { ModelMyPayHeaderComponent } from './model-my-pay-header.component';
import { getCalculatedPayStatement, getModelMyPayLoaded, getPaySettingsDiff } from './model-my-pay.selectors';

/** All that the calculated pay consists of. */
@Component({
  selector: 'pxa-model-my-pay-details-modal',
  imports: [
    CalculatedLinesComponent,
    CalculatedTotalsComponent,
    IonContent,
    ModelMyPayHeaderComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay" [pageTitle]="'pellix.PayDetails' | transloco" />
    <ion-content class="lum-list">
      @if (!isLoaded()) {
        <pxa-list-spinner />
      } @else if (pay(); as shown) {
        <pxa-model-my-pay-header [netPayAmount]="shown.netPayAmount" [netPayDiff]="difference()?.netPayAmount" />
        <pxa-calculated-totals [companyId]="companyId()" />
        <pxa-section-heading [label]="'pellix.Earnings' | transloco" />
        <pxa-calculated-lines name="earnings" [lines]="shown.earnings" />
        <pxa-section-heading [label]="'pellix.Deductions' | transloco" />
        @if (shown.deductions.length > 0) {
          <pxa-calculated-lines name="deductions" [lines]="shown.deductions" />
        } @else {
          <p>{{ 'mobile.pay.deductionsAndContributionsEmptyState' | transloco }}</p>
        }
        <pxa-section-heading [label]="'mobile.pay.summary.taxes' | transloco" />
        <pxa-calculated-lines name="taxes" [lines]="shown.taxes" />
      }
    </ion-content>
  `,
  styles: `
    p {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
  `,
})
export class ModelMyPayDetailsModalComponent {
  private readonly store = inject(Store);
  readonly companyId = input.required<string>();

  protected readonly isLoaded = computed(() => this.store.selectSignal(getModelMyPayLoaded(this.companyId()))());
  protected readonly pay = this.store.selectSignal(getCalculatedPayStatement);
  protected readonly difference = computed(() => this.store.selectSignal(getPaySettingsDiff(this.companyId()))());
}
