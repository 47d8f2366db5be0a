/*
 * Lets a user try the currency input with different formats, several fields at a time. A
 * NumberFields object holds the form and the current options of each field; the demo component
 * around an input shows editors for those options and reports edits, which go back to that object.
 * The input reads the options afresh from there, so an edit to one field is passed on under that
 * field's name.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FormatOption, NumberFieldDemoComponent } from './number-field-demo.component';
import { NumberFields } from './number-fields';

/**
 * The field's name ties everything together: it is the tracking key, the key of the formats, the
 * control's key and the formControlName, so it must be unique.
 */
@Component({
  selector: 'pxa-currency-input-demo-page',
  imports: [NumberFieldDemoComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form class="form" [formGroup]="form.formGroup">
      @for (field of form.fields; track field.name) {
        @let options = form.formats()[field.name];
        <pxa-number-field-demo
          [options]="editors"
          [values]="options"
          [control]="form.formGroup.controls[field.name]"
          [patchSample]="1234.5"
          [resetSample]="99.99"
          (optionChanged)="form.patchOption(field.name, $event)"
          (patched)="form.patch(field.name, $event)"
          (resetTo)="form.reset(field.name, $event)"
        >
          <pxa-currency-input
            [formControlName]="field.name"
            [label]="field.label"
            [required]="field.isRequired"
            [disabled]="field.isDisabled"
            [currencyCode]="options['currencyCode']"
            [display]="options['display']"
            [digitsInfo]="options['digitsInfo']"
            [locale]="options['locale']"
          />
        </pxa-number-field-demo>
      }
    </form>
  `,
  styles: `
    .form {
      max-width: var(--orvo_sys_width_read);
      margin-inline: auto;
    }
  `,
})
export class CurrencyInputDemoPage {
  /**
   * Has to stand above editors, since fields are initialised in order and it would still be
   * undefined there otherwise.
   */
  private readonly displayOptions = ['code', 'symbol', 'symbol-narrow', 'CUSTOM'];
  /**
   * The keys must agree with those of the starting options below and with the ones the template
   * reads by name.
   */
  protected readonly editors: readonly FormatOption[] = [
    { key: 'currencyCode', label: 'Currency Code' },
    { key: 'display', label: 'Display', choices: this.displayOptions },
    { key: 'digitsInfo', label: 'Digits Info' },
    { key: 'locale', label: 'Locale' },
  ];
  protected readonly form = new NumberFields(
    [
      { name: 'salary', label: 'Salary' },
      { name: 'salary-req', label: 'Salary, required', isRequired: true },
      { name: 'salary-disabled', label: 'Salary, disabled', isDisabled: true },
      { name: 'salary-localized', label: 'Salary, as another country writes it' },
    ],
    { currencyCode: 'USD', display: 'symbol', digitsInfo: '1.2-4', locale: 'en-us' },
  );
}
