import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { Donation } from '../giving.records';
import { DonationRowsComponent } from './donation-rows.component';

/** What payroll is taking just now. */
@Component({
  selector: 'pxa-campaign-history-processing-donations',
  imports: [DonationRowsComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (processingDonations(); as donations) {
      @if (donations.length > 0) {
        <pxa-section-heading [label]="'mobile.giving.processing' | transloco" />
        <pxa-donation-rows [donations]="donations" />
      }
    }
  `,
})
export class CampaignHistoryProcessingDonationsComponent {
  readonly processingDonations = input<readonly Donation[] | null>();
}
