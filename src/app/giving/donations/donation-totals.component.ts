/*
 * Shows the total given in the selected year in US dollars, and adds a year-to-date caption when
 * the list of totals has exactly one entry.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { DonationYearTotal } from '../giving.records';

/** All that the user has given in the chosen year. */
@Component({
  selector: 'pxa-donation-totals',
  imports: [MoneyPipe, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    {{ total() | pxaMoney: 'USD' }}
    @if (donationYearTotals()?.length === 1) {
      <span>{{ 'mobile.giving.yearToDateDonations' | transloco: { year: selectedYear() } }}</span>
    }
  `,
  styles: `
    :host {
      display: block;
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    span {
      display: block;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_body);
    }
  `,
})
export class DonationTotalsComponent {
  readonly selectedYear = input<number | null>();
  readonly donationYearTotals = input<readonly DonationYearTotal[] | null>();

  protected readonly total = computed(() => this.filterTotals());

  /** Nothing for a year without a total. */
  private filterTotals(): number | undefined {
    const [year, totals] = [this.selectedYear(), this.donationYearTotals()];
    // No year or an empty list gives 0, whereas a filled list without that year gives undefined.
    // With 50 for 2023 and 80 for 2024, choosing 2024 gives 80 and 2022 gives undefined. If a year
    // occurs twice, the last entry counts.
    return year && totals?.length ? totals.filter((one) => one.year === year).at(-1)?.total : 0;
  }
}
