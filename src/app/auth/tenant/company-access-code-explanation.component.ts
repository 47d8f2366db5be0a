import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ExplanationComponent } from '../sign-in/explanation.component';

@Component({
  selector: 'pxa-company-access-code-explanation',
  imports: [ExplanationComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-explanation [heading]="'pellix.CompanyAccessCodeLabel' | transloco">
      @for (item of items; track item.heading) {
        <h2>{{ item.heading | transloco }}</h2>
        <p>{{ item.body | transloco }}</p>
      }
    </pxa-explanation>
  `,
  styles: `
    p {
      margin-block-end: var(--orvo_sys_space_xl);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class CompanyAccessCodeExplanationComponent {
  protected readonly items = [
    {
      heading: 'mobile.accessCodeEntry.whatIsCompanyAccessCode',
      body: 'mobile.activationHelp.companyAccessCodeDesc',
    },
    { heading: 'mobile.activationHelp.dontKnowAccessCode', body: 'mobile.activationHelp.dontKnowAccessCodeDesc' },
    { heading: 'mobile.activationHelp.clearAccessCode', body: 'mobile.activationHelp.clearAccessCodeDesc' },
  ];
}
