import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CalculatedLine, CalculatedTax } from './model-my-pay.model';

/** By the kind of tax: what the server calls it may be in another language. */
export const taxDescriptionTranslations: Readonly<Record<string, { readonly translationKey: string } | undefined>> = {
  FIT: { translationKey: 'mobile.pay.modelMyPay.federalIncomeTax' },
  SOC: { translationKey: 'pellix.SocialSecurity' },
  MED: { translationKey: 'pellix.Medicare' },
  SIT: { translationKey: 'mobile.pay.modelMyPay.stateIncomeTax' },
};

/** Some of the lines that a calculated pay consists of. */
@Component({
  selector: 'pxa-calculated-lines',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (line of lines(); track $index) {
        <li>
          <div pxaRow>
            <span [attr.data-automation]="name() + '-amount-' + $index">{{ line.calculatedAmount | pxaMoney }}</span>
            <span rowLine [attr.data-automation]="name() + '-description-' + $index">{{
              translationOf(line) ? (translationOf(line)! | transloco) : line.description
            }}</span>
          </div>
        </li>
      }
    </ul>
  `,
})
export class CalculatedLinesComponent {
  readonly lines = input.required<readonly (CalculatedLine | CalculatedTax)[]>();
  /** The stem of the rows' automation keys. */
  readonly name = input.required<string>();

  protected translationOf(line: CalculatedLine | CalculatedTax): string | undefined {
    return 'taxType' in line ? taxDescriptionTranslations[line.taxType]?.translationKey : undefined;
  }
}
