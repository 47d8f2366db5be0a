import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { FormControl, FormRecord, Validators } from '@angular/forms';
import { formatMoney } from '../../../core/numbers/money';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { SwitchFieldComponent } from '../../../ui-kit/forms/switch-field.component';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ValueRow } from '../../../ui-kit/value-rows/value-rows.component';
import { StateTaxInfoSetup, TaxInput, TaxInputValue } from '../model-my-pay.model';
import { Choice, SelectFieldComponent } from './select-field.component';
import { TAX_LIMITS } from './tax-limits';

/** The only number that may be left out. */
const ADDITIONAL_ALLOWANCES = 'AdditionalAllowances';
const isRequired = ({ id, type }: TaxInput): boolean => type === 'number' && id !== ADDITIONAL_ALLOWANCES;

const getTaxInputListValue = ({ values, defaultValue }: TaxInput): string =>
  values?.find(({ id }) => id === defaultValue)?.text ?? '';
const getTaxInputBooleanValue = ({ defaultValue }: TaxInput): string =>
  defaultValue === true ? 'pellix.Yes' : 'pellix.No';

interface Field {
  readonly input: TaxInput;
  readonly choices: readonly Choice[];
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each kind of field holds its own
  readonly control: FormControl<any>;
}

/** Yes-or-no questions come after all others. */
const inOrder = (inputs: readonly TaxInput[]): readonly TaxInput[] => [
  ...inputs.filter(({ type }) => type !== 'boolean'),
  ...inputs.filter(({ type }) => type === 'boolean'),
];

/** The elections of a state, in the form that the state has: to fill in, or to read. */
@Component({
  selector: 'pxa-model-my-pay-state-tax-form',
  imports: [SelectFieldComponent, SwitchFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (inputs().length === 0) {
      <p>{{ 'mobile.pay.modelMyPay.NoStateTaxes' | transloco }}</p>
    } @else if (stateTaxInputsLoading()) {
      <pxa-list-spinner [wrapInCard]="false" />
    } @else if (readonly()) {
      <pxa-value-rows [rows]="rows()" />
    } @else {
      <form nestedForm="stateTaxesForm" [formGroup]="form" [messages]="messages()">
        @for (field of fields(); track field.control) {
          <div [attr.data-automation]="'state-tax-input-' + field.input.id">
            @switch (field.input.type) {
              @case ('list') {
                <pxa-mmp-select
                  [name]="field.input.id"
                  [control]="field.control"
                  [label]="field.input.text | transloco"
                  [choices]="field.choices"
                />
              }
              @case ('currency') {
                <pxa-form-item [wrapInItem]="false">
                  <pxa-currency-input
                    digitsInfo="1.2-2"
                    [formControl]="field.control"
                    [label]="field.input.text | transloco"
                    [minValue]="0"
                    [maxValue]="limits.maxAmount"
                  />
                </pxa-form-item>
              }
              @case ('number') {
                <pxa-form-item [wrapInItem]="false">
                  <pxa-decimal-input
                    digitsInfo="1.0-0"
                    [formControl]="field.control"
                    [keepPrecision]="false"
                    [required]="isRequired(field.input)"
                    [label]="field.input.text | transloco"
                    [minValue]="0"
                    [maxValue]="limits.maxAllowances"
                  />
                </pxa-form-item>
              }
              @case ('boolean') {
                <pxa-switch-field [control]="field.control" [label]="field.input.text | transloco" />
              }
            }
          </div>
        }
      </form>
    }
  `,
  styleUrl: './forms.css',
})
export class ModelMyPayStateTaxFormComponent {
  private readonly texts = inject(ShownTexts);
  private readonly say = inject(FieldMessages);
  private readonly language = activeLanguage();

  readonly readonly = input(false);
  readonly stateTaxInputsLoading = input(false);
  readonly currentStateTaxInputValues = input<readonly TaxInputValue[]>([]);
  readonly currentStateTaxInfoSetup = input<StateTaxInfoSetup | null>();

  protected readonly limits = TAX_LIMITS;
  protected readonly isRequired = isRequired;
  protected readonly form = new FormRecord<Field['control']>({});
  protected readonly fields = signal<readonly Field[]>([]);
  protected readonly inputs = computed(() => inOrder(this.currentStateTaxInfoSetup()?.stateTaxInputs ?? []));

  protected readonly rows = computed((): readonly ValueRow[] =>
    this.inputs().map((input) => ({
      name: `state-tax-field-${input.id}`,
      label: this.texts.translate(input.text),
      value: this.shownValue(input),
    })),
  );
  protected readonly messages = computed((): FormMessages =>
    Object.fromEntries(this.inputs().map(({ id, text }) => [id, { required: this.say.required(text) }])),
  );

  constructor() {
    effect(() => {
      const [inputs, values] = [this.inputs(), this.currentStateTaxInputValues()];
      untracked(() => this.build(inputs, values));
    });
  }

  private build(inputs: readonly TaxInput[], values: readonly TaxInputValue[]): void {
    for (const name of Object.keys(this.form.controls)) this.form.removeControl(name, { emitEvent: false });
    const fields = inputs.map((input) => {
      const value = values.find(({ id }) => id === input.id)?.value ?? input.defaultValue ?? null;
      const control: Field['control'] = new FormControl(value, isRequired(input) ? Validators.required : null);
      this.form.addControl(input.id, control, { emitEvent: false });
      const choices = (input.values ?? []).map(({ id, text }) => ({ value: id, text }));
      return { input, choices, control };
    });
    this.form.updateValueAndValidity();
    this.fields.set(fields);
  }

  private shownValue(input: TaxInput): string {
    const value = input.defaultValue ?? '';
    if (input.type === 'currency') return formatMoney(Number(value), this.language());
    if (input.type === 'list') return getTaxInputListValue(input);
    if (input.type === 'boolean') return this.texts.translate(getTaxInputBooleanValue(input));
    return String(value);
  }
}
