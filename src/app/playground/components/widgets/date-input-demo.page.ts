/*
 * Shows the date input in its variants within one form, so that clearing, validation, disabling
 * and formatting can be tried. A table describes the fields and the template loops over it,
 * joining each entry to its control by name. The controls come from a small helper that makes
 * every date required, and one of them adds a rule about the earliest day. The error keys of that
 * field are turned into text by the messages given to the form.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { addDays } from '../../../core/dates/calendar-day';
import { today } from '../../../core/dates/instant';
import { DateLike, toDayText } from '../../../ui-kit/date-input/date-field';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * Kept as text with the year first and padded numbers, so that comparing strings also compares
 * days.
 */
const FIRST_DAY = '2019-01-01';

/** An empty field is no day before another one. */
const isBeforeCertainDate = ({ value }: AbstractControl<DateLike>): ValidationErrors | null => {
  const day = toDayText(value);
  // The limit itself is allowed: "2018-12-31" sorts before "2019-01-01" and gives the error, while
  // "2019-01-01" does not. A missing date passes here and is reported by the required rule
  // instead.
  return day !== null && day < FIRST_DAY ? { isBefore: true } : null;
};

/**
 * A control's own updateOn goes before that of its group, so these fields update on each change
 * although the group says 'blur'. The boxed form of value lets a control start out disabled.
 */
const day = (value: DateLike | { value: DateLike; disabled: boolean }, ...rules: readonly ValidatorFn[]) =>
  new FormControl(value, { validators: [Validators.required, ...rules], updateOn: 'change' });

interface DateField {
  /**
   * Must be a key of the form group, otherwise formControlName finds no control.
   */
  readonly name: string;
  readonly label: string;
  readonly modalTitle?: string;
  readonly format?: string;
  /**
   * Passed on as it is, so leaving it out hands undefined to the input, whereas the other flags
   * are turned into false.
   */
  readonly canBackwardsSelected?: boolean;
  readonly clearInput?: boolean;
  readonly isDisabled?: boolean;
  readonly hideIcon?: boolean;
}

@Component({
  selector: 'pxa-date-input-demo-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form nestedForm [formGroup]="formGroup" [messages]="messages">
      <pxa-form-grid>
        @for (field of fields; track field.name) {
          <pxa-form-item [wrapInItem]="false">
            <pxa-date-input
              [formControlName]="field.name"
              [label]="field.label"
              [modalTitle]="field.modalTitle"
              [format]="field.format"
              [canBackwardsSelected]="field.canBackwardsSelected"
              [clearInput]="!!field.clearInput"
              [disabled]="!!field.isDisabled"
              [hideIcon]="!!field.hideIcon"
            />
          </pxa-form-item>
        }
      </pxa-form-grid>
    </form>
  `,
})
export class DateInputDemoPage {
  /**
   * The starting values show several kinds of DateLike: what today() gives, a Date and null. The
   * field that starts with null is invalid from the beginning, as it is required.
   */
  protected readonly formGroup = new FormGroup(
    {
      effectiveDate: day(today()),
      startDate: day(new Date()),
      olderDate: day(addDays(today(), 1), isBeforeCertainDate),
      disabled1: day(today()),
      disabled2: day({ value: today(), disabled: true }),
      format: day(today()),
      noIcon: day(null),
    },
    { updateOn: 'blur' },
  );
  protected readonly fields: readonly DateField[] = [
    { name: 'effectiveDate', label: 'Effective Date (Clearable)', clearInput: true },
    { name: 'startDate', label: 'Start Date (Modal Title)', modalTitle: 'Pick a Start Date' },
    {
      name: 'olderDate',
      label: 'Validation (Error before Jan 1, 2019)',
      canBackwardsSelected: true,
      clearInput: true,
    },
    { name: 'disabled1', label: 'Disabled via [disabled] binding', isDisabled: true, canBackwardsSelected: true },
    { name: 'disabled2', label: 'Disabled via [disabled] FormControl', canBackwardsSelected: true },
    { name: 'format', label: 'Formatting', format: 'L', canBackwardsSelected: true },
    {
      name: 'noIcon',
      label: 'Hide Icon',
      format: 'L',
      hideIcon: true,
      clearInput: true,
      canBackwardsSelected: true,
    },
  ];
  /**
   * The inner keys are the error keys: required comes from Angular's validator, isBefore from the
   * rule above.
   */
  protected readonly messages: FormMessages = {
    olderDate: { required: 'Date is required', isBefore: 'Date cannot be before January 1, 2019' },
  };
}
