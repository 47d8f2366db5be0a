import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { Donation } from '../giving.records';
import { DonationRowsComponent } from './donation-rows.component';

/** What was taken from the pay. */
@Component({
  selector: 'pxa-campaign-history-processed-donations',
  imports: [
    DonationRowsComponent,
    RowComponent,
    RowsComponent,
    SectionComponent,
    SectionHeadingComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'mobile.giving.processed' | transloco" />
      @if (processedDonations()?.length) {
        <pxa-donation-rows [donations]="processedDonations()!" />
      } @else {
        <ul pxaRows>
          <li>
            <div pxaRow>{{ 'mobile.giving.noProcessedDonations' | transloco }}</div>
          </li>
        </ul>
      }
    </pxa-section>
  `,
})
export class CampaignHistoryProcessedDonationsComponent {
  readonly processedDonations = input<readonly Donation[] | null>();
}
