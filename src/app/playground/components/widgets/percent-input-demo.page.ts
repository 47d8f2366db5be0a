/*
 * Shows several percent inputs in one form, each inside the demo component that edits its formats.
 * The formats of a field go down to the editors and to the input alike; an edited option comes
 * back through `patchOption`, whose new record updates both. Sample values take the other path,
 * straight into the form control.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FormatOption, NumberFieldDemoComponent } from './number-field-demo.component';
import { NumberFields } from './number-fields';

/**
 * A normalized field gets samples a hundred times smaller, so that they stand for the same share:
 * 0.125 beside 12.5, and 0.5 beside 50.
 */
@Component({
  selector: 'pxa-percent-input-demo-page',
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
          [patchSample]="field.isNormalized ? 0.125 : 12.5"
          [resetSample]="field.isNormalized ? 0.5 : 50"
          (optionChanged)="form.patchOption(field.name, $event)"
          (patched)="form.patch(field.name, $event)"
          (resetTo)="form.reset(field.name, $event)"
        >
          <pxa-percent-input
            [formControlName]="field.name"
            [label]="field.label"
            [required]="field.isRequired"
            [disabled]="field.isDisabled"
            [normalized]="field.isNormalized"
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
export class PercentInputDemoPage {
  /**
   * The keys have to match those that the template reads for the percent input. An editor under
   * another key would change the record but not the field.
   */
  protected readonly editors: readonly FormatOption[] = [
    { key: 'digitsInfo', label: 'Digits Info' },
    { key: 'locale', label: 'Locale' },
  ];
  /**
   * Each name serves as control name, format key and track key, so it has to be unique. In
   * Angular's digits notation, '1.0-2' asks for at least one integer digit and at most two
   * fraction digits.
   */
  protected readonly form = new NumberFields(
    [
      { name: 'percent', label: 'Percent' },
      { name: 'percent-req', label: 'Percent, required', isRequired: true },
      { name: 'percent-disabled', label: 'Percent, disabled', isDisabled: true },
      { name: 'percent-localized', label: 'Percent, with other digits' },
      { name: 'percent-normalized', label: 'Percent, held as a fraction', isNormalized: true },
    ],
    { digitsInfo: '1.0-2', locale: 'en-us' },
  );
}
