import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { FormValidators, siblingValueEquals } from '../../../ui-kit/forms/form-validators';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DeductionRow, DeductionTaxCategory, MmpDeductionAmountType } from '../model-my-pay.model';
import { RowChanges, nextRecordId, replaceRows, requiredInRows } from './row-changes';
import { RowHeadingComponent } from './row-heading.component';
import { SelectFieldComponent } from './select-field.component';

const { FLAT_AMOUNT, PERCENT } = MmpDeductionAmountType;
const PAY_TYPES = [
  { value: PERCENT, label: 'pellix.Percent' },
  { value: FLAT_AMOUNT, label: 'pellix.FlatAmount' },
] as const;

const LABELS = {
  description: 'pellix.Description',
  flatAmount: 'pellix.Amount',
  rateOrPct: 'mobile.pay.modelMyPay.PercentOfGrossPay',
} as const;

const LIMITS = { minAmount: -999_999_999.99, maxAmount: 9_999_999_999.99, maxPercent: 100 } as const;

const NEW_ROW: Omit<DeductionRow, 'recordId'> = {
  code: '',
  calcMethod: '',
  description: '',
  flatAmount: 0,
  calculatedAmount: 0,
  rateOrPct: 0,
  taxCategory: { code: 'VOL', description: 'Voluntary withholding' },
  payType: FLAT_AMOUNT,
  fromLastPayStatement: false,
};

const fixed = <T>(value: T) => new FormControl(value, { nonNullable: true });
const requiredWith = (payType: MmpDeductionAmountType) =>
  FormValidators.dynamicApply(siblingValueEquals('payType', payType), Validators.required);

function getFormControl(row: DeductionRow) {
  const isGiven = row.fromLastPayStatement;
  const group = new FormGroup({
    recordId: fixed(row.recordId),
    description: new FormControl(row.description, { nonNullable: true, validators: Validators.required }),
    payType: new FormControl<string | null>({ value: row.payType, disabled: isGiven }),
    flatAmount: new FormControl(row.flatAmount, requiredWith(FLAT_AMOUNT)),
    rateOrPct: new FormControl(row.rateOrPct, requiredWith(PERCENT)),
    calculatedAmount: fixed<number | null>(row.calculatedAmount),
    taxCategory: new FormControl<string | null>({ value: row.taxCategory?.code ?? null, disabled: isGiven }),
    fromLastPayStatement: fixed(isGiven),
  });
  const { payType, flatAmount, rateOrPct, calculatedAmount } = group.controls;
  flatAmount.valueChanges.subscribe((amount) => calculatedAmount.setValue(amount));
  // 50 % are not 50 dollars
  payType.valueChanges.subscribe((type) => {
    if (!type) return;
    flatAmount.setValue(0);
    rateOrPct.setValue(0);
  });
  return group;
}
type RowGroup = ReturnType<typeof getFormControl>;

/** The deductions of the modelled paycheck. */
@Component({
  selector: 'pxa-model-my-pay-deductions-form',
  imports: [RowHeadingComponent, SelectFieldComponent, UiKitSharedModule],
  providers: [RowChanges],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './deductions-form.component.html',
  styleUrl: './forms.css',
})
export class ModelMyPayDeductionsFormComponent {
  private readonly texts = inject(ShownTexts);
  private readonly say = inject(FieldMessages);
  protected readonly changes = inject(RowChanges);

  readonly deductions = input<readonly DeductionRow[] | null>();
  readonly deductionsFromLastPayStatement = input<readonly DeductionRow[] | null>();
  readonly taxCategories = input<readonly DeductionTaxCategory[] | null>();

  protected readonly labels = LABELS;
  protected readonly limits = LIMITS;
  protected readonly form = new FormGroup({ deductions: new FormArray<RowGroup>([]) });
  protected readonly rows = signal<readonly RowGroup[]>([]);
  private readonly values = toSignal(this.form.valueChanges);
  /** Also of rows that are gone. */
  private lastGiven = { recordId: -1 };

  protected readonly payTypes = computed(() =>
    PAY_TYPES.map(({ value, label }) => ({ value, text: this.texts.translate(label) })),
  );
  protected readonly categories = computed(() =>
    (this.taxCategories() ?? []).map(({ code: value, description }) => {
      const key = `pellix.${description}`;
      const text = this.texts.translate(key);
      return { value, text: text && text !== key ? text : description };
    }),
  );
  protected readonly messages = computed(() => requiredInRows('deductions', this.rows(), LABELS, this.say));

  constructor() {
    effect(() => {
      const deductions = this.deductions();
      untracked(() => {
        if (deductions) this.handleDeductionChange(deductions);
      });
    });
  }

  protected isFromLastPayStatement(recordId: number): boolean {
    return this.lastRow(recordId)?.fromLastPayStatement === true;
  }
  protected getDeductionPayTypeDescription(recordId: number): string {
    const payType = this.lastRow(recordId)?.payType.toLowerCase();
    return PAY_TYPES.find(({ value }) => value.toLowerCase() === payType)?.label ?? '';
  }
  protected getDeductionTaxCategoryDescription(recordId: number): string {
    return this.lastRow(recordId)?.taxCategory?.description ?? '';
  }
  protected isPercent(row: RowGroup): boolean {
    this.values();
    return row.controls.payType.value?.toLowerCase() === PERCENT.toLowerCase();
  }
  protected descriptionOf(row: RowGroup): string {
    this.values();
    return row.controls.description.value || this.texts.translate('mobile.pay.modelMyPay.newDeduction');
  }

  protected addDeduction(): void {
    const { deductions } = this.form.controls;
    deductions.push(getFormControl({ ...NEW_ROW, recordId: this.getNextRecordId() }));
    this.takeRows();
    const { length } = deductions;
    this.changes.afterAdding(
      `[data-id="deduction-${length - 1}-description-input-field"]`,
      this.texts.translate('mobile.pay.modelMyPay.deductionAddedStatus', { index: length }),
    );
  }

  protected deleteDeduction(index: number, recordId: number): void {
    const { deductions } = this.form.controls;
    const row = deductions.at(index);
    // a second tap, before the row has gone from the screen
    if (row?.controls.recordId.value !== recordId) return;
    const description = this.descriptionOf(row);
    deductions.removeAt(index);
    this.takeRows();
    this.changes.afterDeleting(
      [`#deduction-header-${index}`, '#add-deduction'],
      this.texts.translate('mobile.pay.modelMyPay.deductionDeletedStatus', { index: index + 1, description }),
    );
  }

  private takeRows(): void {
    this.form.markAsDirty();
    this.rows.set([...this.form.controls.deductions.controls]);
  }

  private handleDeductionChange(rows: readonly DeductionRow[]): void {
    const { deductions } = this.form.controls;
    this.rows.set(replaceRows(deductions, rows.map(getFormControl)));
    this.form.updateValueAndValidity();
  }

  private getNextRecordId(): number {
    const rows = this.form.controls.deductions.getRawValue();
    const recordId = nextRecordId(rows, this.deductionsFromLastPayStatement() ?? [], [this.lastGiven]);
    this.lastGiven = { recordId };
    return recordId;
  }

  private lastRow(recordId: number): DeductionRow | undefined {
    return this.deductionsFromLastPayStatement()?.find((row) => row.recordId === recordId);
  }
}
