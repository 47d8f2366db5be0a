/*
 * Shows the help on the company access code as a translated heading above three explained
 * questions, and leaves the layout to the shared explanation component.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Explained, ExplanationComponent } from '../sign-in/explanation.component';

/**
 * The colour is a custom property because those are inherited by the child component, whose
 * encapsulated styles a plain rule here wouldn't reach.
 */
@Component({
  selector: 'pxa-company-access-code-explanation',
  imports: [ExplanationComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-explanation [heading]="'pellix.CompanyAccessCodeLabel' | transloco" [items]="items" />`,
  styles: `
    :host {
      --explained-color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class CompanyAccessCodeExplanationComponent {
  /**
   * Translation keys, not texts; they are passed on untranslated.
   */
  protected readonly items: readonly Explained[] = [
    {
      heading: 'mobile.accessCodeEntry.whatIsCompanyAccessCode',
      body: 'mobile.activationHelp.companyAccessCodeDesc',
    },
    { heading: 'mobile.activationHelp.dontKnowAccessCode', body: 'mobile.activationHelp.dontKnowAccessCodeDesc' },
    { heading: 'mobile.activationHelp.clearAccessCode', body: 'mobile.activationHelp.clearAccessCodeDesc' },
  ];
}
