import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { ShownTexts } from '../../core/text/shown-texts';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormValidators, siblingValueEquals } from '../../ui-kit/forms/form-validators';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { RowChanges, nextRecordId, replaceRows, requiredInRows } from './forms/row-changes';
import { RowHeadingComponent } from './forms/row-heading.component';
import { SelectFieldComponent } from './forms/select-field.component';
import { EarningRow, MmpPayType } from './model-my-pay.model';

const { FlatAmount, HoursPayRate } = MmpPayType;
const PAY_TYPES = [
  { value: FlatAmount, label: 'pellix.FlatAmount' },
  { value: HoursPayRate, label: 'pellix.Hourly' },
] as const;

const LABELS = {
  description: 'pellix.Description',
  flatAmount: 'pellix.Amount',
  hours: 'pellix.Hours',
  payRate: 'pellix.PayRate',
} as const;

const LIMITS = {
  minAmount: -999_999_999.99,
  maxAmount: 9_999_999_999.99,
  minHours: -999_999_999,
  maxHours: 99_999.9999,
  maxPayRate: 100_000_000_000_000,
} as const;

/** From which taxes an earning can be free. */
const EXEMPTIONS = [
  { control: 'exemptFromFIT', label: 'pellix.FederalTax', name: 'earning-exempt-fit-' },
  { control: 'exemptFromSOC', label: 'pellix.SocialSecurity', name: 'earning-exempt-soc-' },
  { control: 'exemptFromState', label: 'pellix.State', name: 'earning-exempt-state-' },
  { control: 'exemptFromLocal', label: 'pellix.Local', name: 'earning-exempt-local-' },
] as const;
type Exemption = (typeof EXEMPTIONS)[number]['control'];
const NO_EXEMPTIONS: Readonly<Record<Exemption, boolean>> = {
  exemptFromFIT: false,
  exemptFromSOC: false,
  exemptFromState: false,
  exemptFromLocal: false,
};

const NEW_ROW: Omit<EarningRow, 'recordId'> = {
  ...NO_EXEMPTIONS,
  description: '',
  payType: FlatAmount,
  exemptFromMED: false,
  regularPay: false,
  fromLastPayStatement: false,
  isSupplementalWages: false,
  flatAmount: 0,
  calculatedAmount: 0,
  hours: 0,
  payRate: 0,
  taxCategory: '',
  taxReportingType: '',
};

const fixed = <T>(value: T) => new FormControl(value, { nonNullable: true });
const requiredWith = (payType: MmpPayType) =>
  FormValidators.dynamicApply(siblingValueEquals('payType', payType), Validators.required);

function getFormControl(row: EarningRow) {
  const group = new FormGroup({
    recordId: fixed(row.recordId),
    description: new FormControl(row.description, { nonNullable: true, validators: Validators.required }),
    payType: new FormControl<string | null>(row.payType),
    flatAmount: new FormControl(row.flatAmount, requiredWith(FlatAmount)),
    hours: new FormControl(row.hours, requiredWith(HoursPayRate)),
    payRate: new FormControl(row.payRate, requiredWith(HoursPayRate)),
    calculatedAmount: fixed(row.calculatedAmount),
    regularPay: fixed(row.regularPay),
    fromLastPayStatement: fixed(row.fromLastPayStatement),
    isSupplementalWages: fixed(row.isSupplementalWages),
    taxCategory: fixed(row.taxCategory),
    taxReportingType: fixed(row.taxReportingType),
    exemptFromMED: fixed(row.exemptFromMED),
    taxExempt: fixed(EXEMPTIONS.some(({ control }) => row[control])),
    exemptFromFIT: fixed(row.exemptFromFIT),
    exemptFromSOC: fixed(row.exemptFromSOC),
    exemptFromState: fixed(row.exemptFromState),
    exemptFromLocal: fixed(row.exemptFromLocal),
  });
  group.controls.taxExempt.valueChanges.subscribe((isExempt) => {
    if (!isExempt) group.patchValue(NO_EXEMPTIONS, { emitEvent: false });
  });
  return group;
}
type RowGroup = ReturnType<typeof getFormControl>;

/** What the modelled paycheck pays besides the regular pay. */
@Component({
  selector: 'pxa-model-my-pay-earnings-form',
  imports: [RowHeadingComponent, SelectFieldComponent, UiKitSharedModule],
  providers: [RowChanges],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './earnings-form.component.html',
  styleUrl: './forms/forms.css',
})
export class ModelMyPayEarningsFormComponent {
  private readonly texts = inject(ShownTexts);
  private readonly say = inject(FieldMessages);
  protected readonly changes = inject(RowChanges);

  readonly earnings = input<readonly EarningRow[] | null>();
  readonly earningsFromLastPayStatement = input<readonly EarningRow[] | null>();
  /** The employee's own elections free all earnings from that tax. */
  readonly exemptFromFitSetup = input(false);
  readonly exemptFromStateSetup = input(false);
  readonly exemptFromSocSetup = input(false);

  protected readonly labels = LABELS;
  protected readonly limits = LIMITS;
  protected readonly form = new FormGroup({ earnings: new FormArray<RowGroup>([]) });
  protected readonly rows = signal<readonly RowGroup[]>([]);
  private readonly values = toSignal(this.form.valueChanges);
  /** Also of rows that are gone. */
  private lastGiven = { recordId: 0 };

  protected readonly payTypes = computed(() =>
    PAY_TYPES.map(({ value, label }) => ({ value, text: this.texts.translate(label) })),
  );
  private readonly exemptBySetup = computed((): Readonly<Record<Exemption, boolean>> => ({
    exemptFromFIT: this.exemptFromFitSetup(),
    exemptFromSOC: this.exemptFromSocSetup(),
    exemptFromState: this.exemptFromStateSetup(),
    exemptFromLocal: false,
  }));
  protected readonly exemptions = computed(() =>
    EXEMPTIONS.map((exemption) => ({ ...exemption, isGiven: this.exemptBySetup()[exemption.control] })),
  );
  protected readonly messages = computed(() => requiredInRows('earnings', this.rows(), LABELS, this.say));

  constructor() {
    effect(() => {
      const earnings = this.earnings();
      untracked(() => {
        if (earnings) this.handleEarningChange(earnings);
      });
    });
    effect(() => {
      const [rows, given] = [this.rows(), this.exemptBySetup()];
      untracked(() => rows.forEach((row) => updateDisabledState(row, given)));
    });
  }

  protected isHourly(row: RowGroup): boolean {
    this.values();
    return row.controls.payType.value === HoursPayRate;
  }
  protected isTaxExempt(row: RowGroup): boolean {
    this.values();
    return row.controls.taxExempt.value;
  }
  protected getEarningsItemHeaderLabel(row: RowGroup): string {
    this.values();
    return row.controls.description.value || this.texts.translate('mobile.pay.modelMyPay.newEarning');
  }

  protected addEarning(): void {
    const { earnings } = this.form.controls;
    const recordId = nextRecordId(
      earnings.getRawValue(),
      this.earnings() ?? [],
      this.earningsFromLastPayStatement() ?? [],
      [this.lastGiven],
    );
    this.lastGiven = { recordId };
    earnings.push(getFormControl({ ...NEW_ROW, recordId }));
    this.takeRows();
    const index = earnings.length - 1;
    this.changes.afterAdding(
      `[data-id="earning-${index}-description-input-field"]`,
      this.setEarningsStatusLabel(index, true),
    );
  }

  protected deleteEarning(index: number, recordId: number): void {
    const { earnings } = this.form.controls;
    // a second tap, before the row has gone from the screen
    if (earnings.at(index)?.controls.recordId.value !== recordId) return;
    const text = this.setEarningsStatusLabel(index, false);
    earnings.removeAt(index);
    this.takeRows();
    this.changes.afterDeleting(
      [`#earning-header-id-${index}`, `#earning-header-id-${index - 1}`, '#add-earning-button-id'],
      text,
    );
  }

  private setEarningsStatusLabel(index: number, isAdded: boolean): string {
    return this.texts.translate(`mobile.pay.modelMyPay.${isAdded ? 'earningAddedStatus' : 'earningDeletedStatus'}`, {
      index: index + 1,
      description: this.getEarningsItemHeaderLabel(this.form.controls.earnings.at(index)),
    });
  }

  private takeRows(): void {
    this.form.markAsDirty();
    this.rows.set([...this.form.controls.earnings.controls]);
  }

  private handleEarningChange(rows: readonly EarningRow[]): void {
    const { earnings } = this.form.controls;
    this.rows.set(replaceRows(earnings, rows.map(getFormControl)));
    this.form.updateValueAndValidity();
  }
}

/** What all earnings are free of can't be taken back for one of them. */
function updateDisabledState({ controls }: RowGroup, given: Readonly<Record<Exemption, boolean>>): void {
  const isGiven = Object.values(given).includes(true);
  const isOwn = controls.taxExempt.enabled && controls.taxExempt.value;
  const hasExemption = EXEMPTIONS.some(({ control }) => controls[control].value);
  for (const { control } of EXEMPTIONS) setDisabled(controls[control], given[control]);
  controls.taxExempt.setValue(isGiven || isOwn || hasExemption);
  setDisabled(controls.taxExempt, isGiven);
}

function setDisabled(control: FormControl, isDisabled: boolean): void {
  if (isDisabled === control.disabled) return;
  if (isDisabled) control.disable();
  else control.enable();
}
