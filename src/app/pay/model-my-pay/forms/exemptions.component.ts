import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FormControl } from '@angular/forms';
import { SwitchFieldComponent } from '../../../ui-kit/forms/switch-field.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

interface Exemption {
  readonly control: FormControl<boolean>;
  readonly label: string;
  readonly name: string;
}

/** The taxes besides the federal income tax that somebody may be exempt from. */
export const exemptionsOf = (controls: {
  readonly socTaxExempt: FormControl<boolean>;
  readonly medicareTaxExempt: FormControl<boolean>;
}): readonly Exemption[] => [
  { control: controls.socTaxExempt, label: 'pellix.SocialSecurity', name: 'social-security-tax-exempt' },
  { control: controls.medicareTaxExempt, label: 'pellix.Medicare', name: 'medicare-tax-exempt' },
];

/** Whether the person is exempt from taxes and, once so, from which. */
@Component({
  selector: 'pxa-mmp-exemptions',
  imports: [SwitchFieldComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-switch-field
      automation="exempt-from-taxes"
      data-automation="exempt-from-taxes-form-item"
      [control]="control()"
      [label]="label()"
    />
    @if (isOpen()) {
      @for (tax of exemptions(); track tax.name) {
        <div [attr.data-automation]="tax.name + '-form-item'">
          <orvo-checkbox [formControl]="tax.control" [attr.data-automation]="tax.name + '-checkbox'">
            <span [attr.data-automation]="tax.name + '-checkbox-label'">{{ tax.label | transloco }}</span>
          </orvo-checkbox>
        </div>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ExemptionsComponent {
  readonly control = input.required<FormControl<boolean>>();
  /** Translated. */
  readonly label = input.required<string>();
  readonly isOpen = input(false);
  readonly exemptions = input.required<readonly Exemption[]>();
}
