/*
 * Explains electronic consent in a sheet of three paragraphs, worded for the forms of the given
 * country. `W2` and `T4` have the same keys, so the template reads whichever set
 * `contentTranslations` picks without knowing the country.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SheetComponent } from '../../ui-kit/sheet/sheet.component';

/** What consent means, and what happens without it. */
const W2 = {
  consentApplies: 'pellix.W2ConsentEmployerNoW2ViewPage',
  consentProvision: 'mobile.tax.W2ConsentTermInfo',
  noConsent: 'mobile.tax.W2ConsentEmployeeMessage',
};
const T4 = {
  consentApplies: 'pellix.YEElectronicNoConsentESSYeSlipPage',
  consentProvision: 'pellix.YeSlipsConsentTermInfo',
  noConsent: 'pellix.YENoElectronicNoConsentESSYeSlipPage',
};

@Component({
  selector: 'pxa-electronic-consent-agreement',
  imports: [SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet padded data-automation="electronic-consent" [sheetTitle]="'mobile.tax.consentTitle' | transloco">
      <p>{{ contentTranslations().consentApplies | transloco }}</p>
      <p>{{ contentTranslations().consentProvision | transloco }}</p>
      <p>{{ contentTranslations().noConsent | transloco }}</p>
    </pxa-sheet>
  `,
})
export class ElectronicConsentAgreementModal {
  /**
   * Optional, and set by whoever opens the modal, through its component props.
   */
  readonly countryCode = input<string>();
  /**
   * Only 'CAN' gets the T4 wording; another code, or none, falls back to W2.
   */
  protected readonly contentTranslations = computed(() => (this.countryCode() === 'CAN' ? T4 : W2));
}
