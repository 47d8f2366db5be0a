/*
 * Shows the help for a field that takes either an access code or an address, as a translated
 * heading above four explained questions in the shared explanation component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Explained, ExplanationComponent } from '../sign-in/explanation.component';

/** Inside the host application, whose other products know a company by an address. */
@Component({
  selector: 'pxa-company-access-code-or-url-explanation',
  imports: [ExplanationComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-explanation [heading]="'mobile.faq.companyAccessCodeOrUrlLabel' | transloco" [items]="items" />`,
})
export class CompanyAccessCodeOrUrlExplanationComponent {
  /**
   * Translation keys in the order in which they are passed on. Only the main heading is translated
   * in this template; these go to the child as they are.
   */
  protected readonly items: readonly Explained[] = [
    { heading: 'mobile.faq.whatIsCompanyAccessCodeOrUrl', body: 'mobile.faq.whatIsCompanyAccessCodeOrUrlDesc' },
    { heading: 'mobile.faq.dontKnowAccessCodeOrUrl', body: 'mobile.faq.dontKnowAccessCodeOrUrlDesc' },
    { heading: 'mobile.faq.clearAccessCodeOrUrl', body: 'mobile.faq.clearAccessCodeOrUrlDesc' },
    { heading: 'mobile.faq.forgottenPassword', body: 'mobile.faq.forgottenPasswordDesc' },
  ];
}
