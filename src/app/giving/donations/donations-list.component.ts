/*
 * Lists donations as buttons with campaign, date and amount, and hands the tapped one to the
 * parent. It keeps no state and shows the donations in the order given. The mark for a recurring
 * donation appears just while that donation is pending.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { DonationStatus, GivingDateFormat } from '../giving-formats';
import { Donation } from '../giving.records';

/** The user's donations to all campaigns, under a heading. Without any, nothing stands there. */
@Component({
  selector: 'pxa-donations-list',
  imports: [DatePipe, MoneyPipe, RowComponent, RowsComponent, SectionComponent, SectionHeadingComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (donations()?.length) {
      <pxa-section>
        <pxa-section-heading [label]="header()" />
        <ul pxaRows>
          @for (donation of donations(); track donation.donationId) {
            <li>
              <button pxaRow type="button" (click)="routeToDetail(donation)">
                {{ donation.campaignName }}
                <span rowValue>{{ donation.donationDate | pxaDate: dateFormat }}</span>
                <span rowLine
                  >{{ donation.amount | pxaMoney: 'USD' }}
                  @if (donation.status === pending && donation.isRecurring) {
                    / {{ 'mobile.giving.recurring' | transloco }}
                  }
                </span>
              </button>
            </li>
          }
        </ul>
      </pxa-section>
    }
  `,
})
export class DonationsListComponent {
  /**
   * Null, undefined and an empty list alike hide the whole section with its heading. Rows are
   * tracked by donationId, so the ids need to be unique within the list.
   */
  readonly donations = input<readonly Donation[] | null>();
  /** Translated. */
  readonly header = input('');
  readonly donationClicked = output<Donation>();

  /**
   * Held as a member because a template can't reach an imported constant by itself.
   */
  protected readonly pending = DonationStatus.PENDING;
  protected readonly dateFormat = GivingDateFormat.ShortMonthWithDayAndYear;

  /**
   * Emits the whole donation rather than its id; where the tap leads is up to the parent.
   */
  protected routeToDetail(donation: Donation): void {
    this.donationClicked.emit(donation);
  }
}
