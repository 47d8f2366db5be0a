import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CurrencyChangeFieldComponent } from './currency-change-field.component';
import { getCalculatedPayStatement, getPaySettingsDiff } from './model-my-pay.selectors';

/** Gross pay, deductions and taxes of the calculated pay, and how much each differs from the last regular pay. */
@Component({
  selector: 'pxa-calculated-totals',
  imports: [CurrencyChangeFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows data-automation="calculated-totals">
      @for (total of totals(); track total.label) {
        <li>
          <div pxaRow>
            {{ total.amount | pxaMoney }}
            <pxa-currency-change-field rowValue [value]="total.difference" />
            <span rowLine>{{ total.label | transloco }}</span>
          </div>
        </li>
      }
    </ul>
  `,
})
export class CalculatedTotalsComponent {
  private readonly store = inject(Store);
  readonly companyId = input.required<string>();

  private readonly pay = this.store.selectSignal(getCalculatedPayStatement);
  private readonly difference = computed(() => this.store.selectSignal(getPaySettingsDiff(this.companyId()))());
  protected readonly totals = computed(() => {
    const [pay, difference] = [this.pay(), this.difference()];
    if (!pay) return [];
    return [
      {
        label: 'mobile.pay.summary.earningsGrossPay',
        amount: pay.totalEarningAmount,
        difference: difference?.totalEarningAmount,
      },
      { label: 'pellix.Deductions', amount: pay.totalDeductionAmount, difference: difference?.totalDeductionAmount },
      { label: 'mobile.pay.summary.taxes', amount: pay.totalTaxAmount, difference: difference?.totalTaxAmount },
    ];
  });
}
