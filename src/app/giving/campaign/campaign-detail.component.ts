import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SanitizeHtmlPipe } from '../../ui-kit/pipes/markup.pipes';
import { ReadMorePanelComponent } from '../../ui-kit/search-bar/read-more-panel.component';
import { OuterLinksDirective } from '../../ui-kit/text/outer-links.directive';
import { GIVING_DESCRIPTION_SANITIZER_CONFIG } from '../giving-formats';
import { CampaignDaysLeftPipe } from '../giving.pipes';
import { Campaign } from '../giving.records';
import { CampaignImageComponent } from './campaign-image.component';
import { CampaignProgressComponent } from './campaign-progress.component';

/** What a campaign is about, for whoever thinks of giving to it. */
@Component({
  selector: 'pxa-campaign-detail',
  imports: [
    CampaignDaysLeftPipe,
    CampaignImageComponent,
    CampaignProgressComponent,
    OuterLinksDirective,
    ReadMorePanelComponent,
    SanitizeHtmlPipe,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-campaign-image [imageUrl]="campaign().imageUrl" />
    <header>
      <h2>{{ campaign().name }}</h2>
      <p>{{ campaign().campaignEndDate | campaignDaysLeft }}</p>
    </header>
    @if (campaign().isTaxDeductible) {
      <p>{{ 'mobile.giving.isTaxDeductible' | transloco }}</p>
    }
    @if (campaign().description; as description) {
      <pxa-read-more-panel>
        <div pxaOuterLinks [innerHTML]="description | pxaSanitizeHtml: SANITIZE_CONFIG"></div>
      </pxa-read-more-panel>
    }
    <section>
      <h3>{{ 'mobile.giving.campaignProgress' | transloco }}</h3>
      <pxa-campaign-progress [campaign]="campaign()" />
    </section>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--orvo_sys_space_l);
    }
    h2,
    h3,
    p {
      margin: 0;
    }
    h2 {
      font: var(--orvo_sys_type_title);
      overflow-wrap: anywhere;
    }
    h3 {
      margin-bottom: var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_heading);
    }
    header p {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    pxa-read-more-panel {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class CampaignDetailComponent {
  readonly campaign = input.required<Campaign>();
  protected readonly SANITIZE_CONFIG = GIVING_DESCRIPTION_SANITIZER_CONFIG;
}
