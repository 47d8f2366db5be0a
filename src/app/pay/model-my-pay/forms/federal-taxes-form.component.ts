import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FederalTaxSettings, FilingStatus } from '../model-my-pay.model';
import { ExemptionsComponent, exemptionsOf } from './exemptions.component';
import { SelectFieldComponent } from './select-field.component';
import { TAX_LIMITS } from './tax-limits';
import { choicesOf, isExemptFromTaxes } from './w4-elections';

const LABELS = {
  allowances: 'mobile.pay.modelMyPay.totalAllowances',
  status: 'pellix.FederalFilingStatus',
} as const;

const isExempt = () => new FormControl(false, { nonNullable: true });

/** Elections as they were made before 2020: by allowances. */
@Component({
  selector: 'pxa-model-my-pay-federal-taxes-form',
  imports: [ExemptionsComponent, SelectFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form
      nestedForm="federalTaxForm"
      data-automation="federal-tax-settings-form"
      [formGroup]="form"
      [messages]="messages()"
    >
      @if (!stateTaxInputsLoading()) {
        <pxa-mmp-select
          name="federal-filing-status"
          [control]="form.controls.filingStatus"
          [label]="labels.status | transloco"
          [choices]="statuses()"
        />
      }
      <pxa-form-item data-automation="total-allowances-claimed-form-item" [wrapInItem]="false">
        <pxa-decimal-input
          formControlName="totalAllowancesClaimed"
          data-automation="total-allowances-claimed-input-field"
          digitsInfo="1.0-0"
          required
          [keepPrecision]="false"
          [label]="labels.allowances | transloco"
          [placeholder]="labels.allowances | transloco"
          [minValue]="0"
          [maxValue]="limits.maxAllowances"
        />
      </pxa-form-item>
      <pxa-form-item data-automation="additional-withholding-form-item" [wrapInItem]="false">
        <pxa-currency-input
          formControlName="additionalWithholding"
          data-automation="additional-withholding-input-field"
          digitsInfo="1.2-2"
          [label]="'pellix.Extrawithholding' | transloco"
          [placeholder]="'pellix.Extrawithholding' | transloco"
          [minValue]="0"
          [maxValue]="limits.maxAmount"
        />
      </pxa-form-item>
      <pxa-mmp-exemptions
        [control]="form.controls.exemptFromTaxes"
        [label]="'mobile.pay.modelMyPay.exemptFromTaxes' | transloco"
        [isOpen]="!!values().exemptFromTaxes"
        [exemptions]="exemptions"
      />
    </form>
  `,
  styleUrl: './forms.css',
})
export class ModelMyPayFederalTaxesFormComponent {
  private readonly say = inject(FieldMessages);

  readonly federalTaxSettings = input<FederalTaxSettings | null>();
  readonly federalFilingStatuses = input<readonly FilingStatus[]>([]);
  readonly stateTaxInputsLoading = input(false);

  protected readonly limits = TAX_LIMITS;
  protected readonly labels = LABELS;
  protected readonly form = new FormGroup({
    filingStatus: new FormControl<string | null>(null),
    totalAllowancesClaimed: new FormControl<number | null>(null, Validators.required),
    additionalWithholding: new FormControl<number | null>(null),
    exemptFromTaxes: isExempt(),
    fedTaxExempt: isExempt(),
    socTaxExempt: isExempt(),
    medicareTaxExempt: isExempt(),
  });
  protected readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  protected readonly exemptions = [
    { control: this.form.controls.fedTaxExempt, label: 'pellix.FederalTax', name: 'federal-tax-exempt' },
    ...exemptionsOf(this.form.controls),
  ];
  protected readonly statuses = computed(() => choicesOf(this.federalFilingStatuses()));
  protected readonly messages = computed((): FormMessages => ({
    totalAllowancesClaimed: { required: this.say.required(LABELS.allowances) },
  }));

  constructor() {
    const { exemptFromTaxes } = this.form.controls;
    // what is out of sight doesn't count
    exemptFromTaxes.valueChanges.subscribe((isOn) => {
      if (!isOn) this.form.patchValue({ fedTaxExempt: false, socTaxExempt: false, medicareTaxExempt: false });
    });
    effect(() => {
      const settings = this.federalTaxSettings();
      untracked(() => {
        if (settings) this.form.patchValue({ exemptFromTaxes: isExemptFromTaxes(settings), ...settings });
      });
    });
  }
}
