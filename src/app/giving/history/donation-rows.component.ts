import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { GivingDateFormat } from '../giving-formats';
import { Campaign, Donation } from '../giving.records';

/** Donations to one campaign, each with its amount and its day. With the campaign, a recurring one says until when it repeats. */
@Component({
  selector: 'pxa-donation-rows',
  imports: [DatePipe, MoneyPipe, RowComponent, RowsComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (donation of donations(); track donation.donationId) {
        <li>
          <div pxaRow>
            {{ donation.amount | pxaMoney: 'USD' }}
            <span rowValue>{{ donation.donationDate | pxaDate: formats.ShortMonthWithDay }}</span>
            @if (donation.isRecurring && campaign()) {
              <ng-container ngProjectAs="[rowLine]">
                <span rowLine>{{ 'mobile.giving.recurringDonationTag' | transloco }}</span>
                <span rowLine>
                  @if (campaign()?.deductionEndDate; as day) {
                    {{
                      'mobile.giving.campaignEndsOn'
                        | transloco: { date: day | pxaDate: formats.ShortMonthWithDayAndYear }
                    }}
                  } @else {
                    {{ 'mobile.giving.noEndDate' | transloco }}
                  }
                </span>
              </ng-container>
            }
          </div>
        </li>
      } @empty {
        <li>
          <div pxaRow>{{ emptyText() }}</div>
        </li>
      }
    </ul>
  `,
})
export class DonationRowsComponent {
  readonly donations = input.required<readonly Donation[]>();
  readonly campaign = input<Campaign | null>();
  /** Translated. */
  readonly emptyText = input('');
  protected readonly formats = GivingDateFormat;
}
