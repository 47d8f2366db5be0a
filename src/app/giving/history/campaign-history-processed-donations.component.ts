import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { Donation } from '../giving.records';
import { DonationRowsComponent } from './donation-rows.component';

/** What was taken from the pay. */
@Component({
  selector: 'pxa-campaign-history-processed-donations',
  imports: [DonationRowsComponent, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'mobile.giving.processed' | transloco" />
      <pxa-donation-rows
        [donations]="processedDonations() ?? []"
        [emptyText]="'mobile.giving.noProcessedDonations' | transloco"
      />
    </pxa-section>
  `,
})
export class CampaignHistoryProcessedDonationsComponent {
  readonly processedDonations = input<readonly Donation[] | null>();
}
