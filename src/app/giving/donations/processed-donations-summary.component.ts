/*
 * Lists the campaigns of a yearly summary with the amount taken for each, and emits the entry that
 * is tapped. The year decides the wording before the amounts: a summary of the running year is
 * labelled year to date, any other as a total. Without campaigns nothing is shown.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { today } from '../../core/dates/instant';
import { CaptionPipe } from '../../core/text/caption.pipe';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { CampaignDonationTotal, DonationYtdSummary } from '../giving.records';

/** What was taken in a year, by campaign. */
@Component({
  selector: 'pxa-processed-donations-summary',
  imports: [
    CaptionPipe,
    MoneyPipe,
    RowComponent,
    RowsComponent,
    SectionComponent,
    SectionHeadingComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (donationYtdSummary()?.campaigns?.length) {
      <pxa-section>
        <pxa-section-heading [label]="'pellix.Processed' | transloco" />
        <ul pxaRows>
          @for (entry of donationYtdSummary()?.campaigns; track entry.campaignId) {
            <li>
              <button pxaRow type="button" (click)="selectSummary(entry)">
                {{ entry.campaignName }}
                <span rowLine>{{ getTotalText() | transloco | pxaCaption }} {{ entry.total | pxaMoney: 'USD' }}</span>
              </button>
            </li>
          }
        </ul>
      </pxa-section>
    }
  `,
})
export class ProcessedDonationsSummaryComponent {
  readonly donationYtdSummary = input<DonationYtdSummary | null>();
  readonly summarySelected = output<CampaignDonationTotal>();

  /**
   * Worked out once, when the component is created, so it stays the same if the year turns while
   * the list is open. The conversion to a number matters, as the strict comparison below would
   * never match text.
   */
  private readonly currentYear = Number(today().slice(0, 4));
  /**
   * A missing summary has no year and counts as not current.
   */
  private readonly isCurrentYearSummary = computed(() => this.donationYtdSummary()?.year === this.currentYear);
  /**
   * Yields a translation key, which the template translates before it adjusts the caption.
   */
  protected readonly getTotalText = computed(() =>
    this.isCurrentYearSummary() ? 'mobile.pay.ytd' : 'mobile.pay.total',
  );

  /**
   * The entry goes out as it came, with its campaign and total, so the parent needn't look it up.
   */
  protected selectSummary(entry: CampaignDonationTotal): void {
    this.summarySelected.emit(entry);
  }
}
