/*
 * Shows the year, the sum given in it and, if there is one, the company's share in percent. All of
 * it comes through inputs, and nothing is drawn until the year's total is there. The campaign
 * serves only for the share, so the sum needn't wait for it.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CaptionPipe } from '../../core/text/caption.pipe';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { MatchPercentPipe } from '../campaign/match-percent.pipe';
import { Campaign, CampaignDonationYearTotal } from '../giving.records';

/** What the user gives to a campaign in a year, and what the company adds. */
@Component({
  selector: 'pxa-campaign-history-donation-summary',
  imports: [CaptionPipe, MatchPercentPipe, MoneyPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (campaignDonationYearTotal(); as sum) {
      <h2>{{ 'mobile.giving.myDonations' | transloco }} {{ sum.year }}</h2>
      <p class="total" [class.ended]="donationsHaveEnded()">{{ sum.total | pxaMoney: 'USD' }}</p>
      @if (campaignDetail()?.companyMatch; as match) {
        <p>{{ 'mobile.giving.companyMatch' | transloco | pxaCaption }} {{ match | pxaMatchPercent }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font: var(--orvo_sys_type_heading);
    }
    .total {
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    .ended {
      color: var(--orvo_sys_color_success);
    }
  `,
})
export class CampaignHistoryDonationSummaryComponent {
  /**
   * Without it, or with a match of 0, the line about the company is left out.
   */
  readonly campaignDetail = input<Campaign | null>();
  /**
   * The template tests the object and not its sum, so a total of 0 is still shown.
   */
  readonly campaignDonationYearTotal = input<CampaignDonationYearTotal | null>();
  /**
   * Changes only the colour of the sum.
   */
  readonly donationsHaveEnded = input(false, { transform: booleanAttribute });
}
