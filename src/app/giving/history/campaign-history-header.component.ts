/*
 * Draws the card above a campaign's history: the name with its description to unfold, the picture
 * and the sum of the year. The inputs arrive independently of one another, and each part appears
 * as soon as its own data is there. The sum is left to the summary component, which gets all three
 * inputs passed on. Once the donations have ended, a word of thanks and a note that nothing more
 * is taken frame the campaign.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CampaignImageComponent } from '../campaign/campaign-image.component';
import { GIVING_DESCRIPTION_SANITIZER_CONFIG } from '../giving-formats';
import { Campaign, CampaignDonationYearTotal } from '../giving.records';
import { CampaignHistoryDonationSummaryComponent } from './campaign-history-donation-summary.component';

/** The campaign that a history is about, and the sum of the year. */
@Component({
  selector: 'pxa-campaign-history-header',
  imports: [CampaignHistoryDonationSummaryComponent, CampaignImageComponent, IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card>
      @if (donationsHaveEnded()) {
        <p class="thanks">
          <orvo-icon name="heart" aria-hidden="true" />
          {{ 'mobile.giving.thankYouForMakingADifferenceWeb' | transloco }}
        </p>
      }
      @if (campaignDetail(); as campaign) {
        <pxa-accordion>
          <pxa-expansion-panel-item
            [largeTitle]="true"
            [showIcon]="false"
            [title]="campaign.name"
            [caption]="campaign.isTaxDeductible ? ('mobile.giving.isTaxDeductible' | transloco) : ''"
          >
            <div
              class="description"
              pxaOuterLinks
              [innerHTML]="campaign.description | pxaSanitizeHtml: GIVING_DESCRIPTION_SANITIZER_CONFIG"
            ></div>
          </pxa-expansion-panel-item>
        </pxa-accordion>
        <pxa-campaign-image [imageUrl]="campaign.imageUrl" [donationsHaveEnded]="donationsHaveEnded()" />
      }
      @if (donationsHaveEnded()) {
        <p>{{ 'mobile.giving.nothingMoreTaken' | transloco }}</p>
      }
      <pxa-campaign-history-donation-summary
        [campaignDetail]="campaignDetail()"
        [campaignDonationYearTotal]="campaignDonationYearTotal()"
        [donationsHaveEnded]="donationsHaveEnded()"
      />
    </ion-card>
  `,
  styles: `
    :host {
      display: block;
    }
    p,
    pxa-campaign-history-donation-summary {
      margin: 0;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
    }
    .thanks {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      background: var(--orvo_sys_color_success_soft);
    }
    .thanks orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_success);
      flex: none;
      font-size: 1.5rem;
    }
    .description {
      padding: 0 var(--orvo_sys_space_l) var(--orvo_sys_space_m);
      overflow-wrap: anywhere;
    }
  `,
})
export class CampaignHistoryHeaderComponent {
  /**
   * While it's missing, only the panel and the picture stay away; the thanks, the note and the sum
   * don't depend on it.
   */
  readonly campaignDetail = input<Campaign | null>();
  /**
   * Not read here, only handed to the summary, which stays empty without it.
   */
  readonly campaignDonationYearTotal = input<CampaignDonationYearTotal | null>();
  /**
   * The transform lets the bare attribute count as true. The value decides on the thanks and the
   * note, and goes on to the picture and the sum.
   */
  readonly donationsHaveEnded = input(false, { transform: booleanAttribute });
  /**
   * A template reaches only the members of its class, not the imports of the module, so the
   * constant is repeated as a field. The pipe needs it to filter the description's markup before
   * it's set as HTML.
   */
  protected readonly GIVING_DESCRIPTION_SANITIZER_CONFIG = GIVING_DESCRIPTION_SANITIZER_CONFIG;
}
