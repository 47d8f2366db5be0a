import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { OrvoCard } from '../../../ds/orvo-card';
import { CampaignSummaryComponent } from '../campaign/campaign-summary.component';
import { PresentViewDetails } from '../giving.actions';
import { Campaign } from '../giving.records';

/**
 * Campaigns, side by side where the container around them has room. A tap opens one to read about it and to donate.
 */
@Component({
  selector: 'pxa-campaign-cards',
  imports: [CampaignSummaryComponent, OrvoCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (campaign of campaigns(); track campaign.campaignId) {
      <orvo-card role="button" (click)="openDonateModal(campaign)">
        <pxa-campaign-summary [campaign]="campaign" />
      </orvo-card>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--orvo_sys_space_l);
      padding-block: var(--orvo_sys_space_l);
    }
    /* a card draws itself a moment later: without its place the list would take its end for seen, and load on */
    orvo-card:not(.hydrated) {
      min-height: 20rem;
    }
    @container (min-width: 768px) {
      :host {
        grid-template-columns: repeat(2, minmax(0, 1fr));
        gap: 2rem;
        padding-block: 0;
      }
    }
    @container (min-width: 960px) {
      :host {
        grid-template-columns: repeat(3, minmax(0, 1fr));
      }
    }
  `,
})
export class CampaignCardsComponent {
  private readonly store = inject(Store);
  readonly campaigns = input.required<readonly Campaign[]>();

  protected openDonateModal({ campaignId }: Campaign): void {
    this.store.dispatch(PresentViewDetails({ payload: { campaignId } }));
  }
}
