/*
 * Builds the nested group of amount, company and pay date that a surrounding donation form takes
 * in, and reads the user's choice back out of that form. Inputs fill the controls through effects,
 * while the company control flows back through signals, so that the chosen company decides which
 * pay dates the last select offers. Amount and company accept new defaults until the user edits
 * them; the pay date is worked out anew when the company or its default changes. Writing and
 * reading meet in one group name, which the template registers and the reader function looks up.
 */
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { CalendarDay } from '../../core/dates/time-kinds';
import { formatMoney } from '../../core/numbers/money';
import { roundHalfUp } from '../../core/numbers/rounding';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CorePreferenceDatePipe } from '../giving.pipes';
import { DonationChoice, DonationCompany } from '../giving.records';
import { AmountInputShown, PresetAmountInputComponent } from './preset-amount-input.component';

const DONATION_FORM = 'donation';
const AMOUNT = 'mobile.giving.donationAmount';
const PAY_DATE = 'mobile.giving.payDate';
/**
 * Validators.min accepts the limit itself: 0.01 passes and 0 fails. An empty amount passes min and
 * is caught by the required validator.
 */
const LEAST = 0.01;

/** What the core form has added to the form around it. Ask only a valid form. */
export function donationIn(form: FormGroup): DonationChoice {
  // The raw value also holds disabled controls, so the pay date comes along when its select is
  // locked; the form's plain value would leave it out.
  const choice = (form.getRawValue() as Readonly<Record<typeof DONATION_FORM, DonationChoice>>)[DONATION_FORM];
  // the Enter key sends the form before the field has rounded what was typed
  return { ...choice, amount: roundHalfUp(choice.amount, 2) };
}

/** How much, through which company, and from which pay date on: the same for a new donation and for one that is changed. */
@Component({
  selector: 'pxa-donation-core-form',
  imports: [PresetAmountInputComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [nestedForm]="formName" [formGroup]="form" [messages]="messages()">
      <pxa-form-item [wrapInItem]="false">
        <pxa-preset-amount-input
          formControlName="amount"
          [presetAmounts]="presetAmounts()"
          (showingAmountInput)="selectedOtherChip($event)"
        />
        @if (otherIsSelected()) {
          <pxa-currency-input
            currencyCode="USD"
            formControlName="amount"
            required
            digitsInfo="1.2-2"
            [label]="amountLabel | transloco"
          />
        }
        @if (otherIsSelected() && !isAmountWrong()) {
          <p>{{ amountSubtext() }}</p>
        }
      </pxa-form-item>
      @if (companies().length > 0) {
        <pxa-form-item>
          <pxa-select
            formControlName="companyId"
            required
            [label]="'pellix.Company' | transloco"
            [config]="companyOptions()"
          />
          @if (companySubtext(); as text) {
            <p>{{ text }}</p>
          }
        </pxa-form-item>
      }
      @if (company()) {
        <pxa-form-item>
          <pxa-select
            formControlName="deductionStartDate"
            required
            [label]="donationDateLabelKey() | transloco"
            [config]="payDateOptions()"
          />
          @if (donationDateSubtext(); as text) {
            <p>{{ text }}</p>
          }
        </pxa-form-item>
      }
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: 20px;
    }
    p {
      margin: 0;
    }
  `,
})
export class DonationCoreFormComponent {
  private readonly say = inject(FieldMessages);
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly days = new CorePreferenceDatePipe();

  /**
   * With no preset amounts the chip component reports at once that a free field is needed, so a
   * parent that passes none gets the currency field without a tap.
   */
  readonly presetAmounts = input<readonly number[]>([]);
  readonly companies = input<readonly DonationCompany[]>([]);
  readonly defaultCompanyId = input<string | null>();
  readonly defaultDonationDate = input<CalendarDay | null>();
  readonly defaultAmount = input<number | null>();
  readonly maxAmount = input<number | null>();
  readonly payDateSelectorDisabled = input(false, { transform: booleanAttribute });
  /** Translated, as the other subtexts. */
  readonly amountSubtext = input('');
  readonly companySubtext = input<string | null>();
  readonly donationDateSubtext = input<string | null>();
  readonly donationDateLabelKey = input(PAY_DATE);

  protected readonly formName = DONATION_FORM;
  protected readonly amountLabel = AMOUNT;
  protected readonly form = new FormGroup({
    amount: new FormControl<number | null>(null, [
      Validators.required,
      Validators.min(LEAST),
      (control: AbstractControl) => {
        // Null or undefined means no upper limit, while 0 is a real one. The validators already
        // run while the control is being built, so the maxAmount input has to be declared above
        // the form.
        const most = this.maxAmount();
        return typeof most === 'number' ? Validators.max(most)(control) : null;
      },
    ]),
    companyId: new FormControl<string | null>(null, Validators.required),
    deductionStartDate: new FormControl<CalendarDay | null>(null, Validators.required),
  });
  protected readonly otherIsSelected = signal(false);
  /**
   * Follows the control's events rather than its value changes, because becoming dirty alters the
   * answer too. While this is true the template hides the amount's subtext, which is the same text
   * as the message for a too small amount.
   */
  protected readonly isAmountWrong = toSignal(
    this.form.controls.amount.events.pipe(map(({ source }) => source.invalid && source.dirty)),
    { initialValue: false },
  );
  private readonly companyId = toSignal(this.form.controls.companyId.valueChanges, { initialValue: null });
  /**
   * Undefined until the chosen id is found among the companies; the template then leaves out the
   * pay date select, and the list of days is empty.
   */
  protected readonly company = computed(() => this.companies().find(({ companyId }) => companyId === this.companyId()));

  protected readonly companyOptions = computed(() =>
    oneOf(
      'pellix.Company',
      this.companies().map(({ companyId, name }) => ({ value: companyId, label: { value: name } })),
    ),
  );
  protected readonly payDateOptions = computed(() =>
    oneOf(
      this.donationDateLabelKey(),
      (this.company()?.possibleDeductionDates ?? []).map((day) => ({
        value: day,
        label: { value: this.days.transform(day) },
      })),
    ),
  );
  protected readonly messages = computed((): FormMessages => {
    // The 0 merely fills the text when there is no maximum: the max validator then returns null,
    // so its message isn't needed.
    const values = {
      label: this.texts.translate(AMOUNT),
      max: formatMoney(this.maxAmount() ?? 0, this.language(), 'USD'),
    };
    return {
      amount: {
        required: this.say.required(AMOUNT),
        min: this.amountSubtext(),
        max: this.texts.translate('mobile.common.fieldCannotBeGreaterThan', values),
      },
      companyId: { required: this.say.required('pellix.Company') },
      deductionStartDate: { required: this.say.required(this.donationDateLabelKey()) },
    };
  });

  constructor() {
    const { amount, companyId, deductionStartDate } = this.form.controls;
    // what comes later from the store doesn't undo what the user has entered
    effect(() => {
      // Setting a value by code leaves a control pristine, so a later default still replaces an
      // earlier one. The first edit by the user makes it dirty and ends that.
      const given = this.defaultAmount() ?? null;
      if (untracked(() => amount.pristine)) amount.setValue(given);
    });
    effect(() => {
      const [companies, wanted] = [this.companies(), this.defaultCompanyId()];
      // A default company that isn't offered becomes null, which the required validator rejects.
      // As the list is read here too, a default that came before its companies is filled in once
      // they arrive.
      const given = companies.find((company) => company.companyId === wanted);
      if (untracked(() => companyId.pristine)) companyId.setValue(given?.companyId ?? null);
    });
    effect(() => {
      // A disabled control doesn't count towards the form's validity.
      if (this.payDateSelectorDisabled()) deductionStartDate.disable();
      else deductionStartDate.enable();
    });
    effect(() => {
      // This bare read makes the effect run when the limit changes, as a validator isn't run again
      // by a signal. If the limit drops from 100 to 50, an entered 80 becomes invalid without any
      // typing.
      this.maxAmount();
      untracked(() => amount.updateValueAndValidity());
    });
    // every payroll has its own dates; the one that the user has chosen comes back with its company
    let [chosen, filledIn]: (CalendarDay | null)[] = [null, null];
    effect(() => {
      // Both are read outside untracked, so a new company or default date starts the effect, while
      // the user's choice of a day doesn't.
      const [days, given] = [this.company()?.possibleDeductionDates ?? [], this.defaultDonationDate()];
      untracked(() => {
        const { value } = deductionStartDate;
        // A value other than the last one filled in must be the user's own. Say they pick the 14th
        // and move to a company that pays on the 10th and 20th: the 14th is remembered, and
        // without a fitting default the 10th is filled in. On going back, the value still equals
        // what was filled in, so the 14th stays remembered and is found again.
        if (value !== filledIn) chosen = value;
        filledIn = [chosen, given].find((day) => day && days.includes(day)) ?? days[0] ?? null;
        deductionStartDate.setValue(filledIn);
      });
    });
  }

  /**
   * Chips and currency field share the amount control, so the field opens with the amount last
   * chosen.
   */
  protected selectedOtherChip({ boolean }: AmountInputShown): void {
    this.otherIsSelected.set(boolean);
  }
}
