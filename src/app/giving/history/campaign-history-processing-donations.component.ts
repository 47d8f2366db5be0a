import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { Donation } from '../giving.records';
import { DonationRowsComponent } from './donation-rows.component';

/** What payroll is taking just now. */
@Component({
  selector: 'pxa-campaign-history-processing-donations',
  imports: [DonationRowsComponent, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (processingDonations(); as donations) {
      @if (donations.length > 0) {
        <pxa-section>
          <pxa-section-heading [label]="'mobile.giving.processing' | transloco" />
          <pxa-donation-rows [donations]="donations" />
        </pxa-section>
      }
    }
  `,
})
export class CampaignHistoryProcessingDonationsComponent {
  readonly processingDonations = input<readonly Donation[] | null>();
}
