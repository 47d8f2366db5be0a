import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { OrvoCardContent } from '../../../ds/orvo-card-content';
import { OrvoCardSubtitle } from '../../../ds/orvo-card-subtitle';
import { OrvoCardTitle } from '../../../ds/orvo-card-title';
import { CampaignDaysLeftPipe } from '../giving.pipes';
import { Campaign } from '../giving.records';
import { CampaignImageComponent } from './campaign-image.component';
import { CampaignProgressComponent } from './campaign-progress.component';

/** What a campaign's card holds. The card itself belongs to the list. */
@Component({
  selector: 'pxa-campaign-summary',
  imports: [
    CampaignDaysLeftPipe,
    CampaignImageComponent,
    CampaignProgressComponent,
    OrvoCardContent,
    OrvoCardSubtitle,
    OrvoCardTitle,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (campaign(); as shown) {
      <pxa-campaign-image [imageUrl]="shown.imageUrl" />
      <header>
        <orvo-card-title>{{ shown.name }}</orvo-card-title>
        <orvo-card-subtitle>{{ shown.campaignEndDate | campaignDaysLeft }}</orvo-card-subtitle>
      </header>
      <orvo-card-content><pxa-campaign-progress [campaign]="shown" /></orvo-card-content>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    header {
      padding: var(--orvo_sys_space_l) var(--orvo_sys_space_l) 0;
    }
    orvo-card-title {
      overflow-wrap: anywhere;
      hyphens: auto;
    }
  `,
})
export class CampaignSummaryComponent {
  readonly campaign = input<Campaign | null>();
}
