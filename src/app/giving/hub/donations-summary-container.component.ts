import { ChangeDetectionStrategy, Component, computed, effect, signal, untracked, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { today } from '../../core/dates/instant';
import { ErrorBannerFactory } from '../../core/errors/error-banner-factory';
import { isOfToday } from '../../core/lists/kept-day';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DonationTotalsComponent } from '../donations/donation-totals.component';
import { DonationsListComponent } from '../donations/donations-list.component';
import { ProcessedDonationsSummaryComponent } from '../donations/processed-donations-summary.component';
import { givingActions } from '../giving.actions';
import { CAMPAIGN_HISTORY_DETAIL_PAGE } from '../giving.pages';
import { Donation } from '../giving.records';
import { selectDonationYears, selectProcessedSummary, selectUpcomingDonations } from '../giving.state';
import { YearSelectorComponent } from './year-selector.component';

/** What the user gives: the year's total, what is on its way, and what each campaign has had. */
@Component({
  selector: 'pxa-donations-summary-container',
  imports: [
    DonationTotalsComponent,
    DonationsListComponent,
    ProcessedDonationsSummaryComponent,
    UiKitSharedModule,
    YearSelectorComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblErrorToken="mobile.core.error"
      [items]="isLoaded()"
      [loading]="loading()"
      [error]="error()"
      [actions]="actions()"
      [spinnerWrapInCard]="false"
      (refreshData)="refreshData()"
      (reload)="refreshData()"
    >
      <pxa-display-header (click)="yearSelector()?.showActionSheet()">
        <pxa-donation-totals [selectedYear]="selectedYear()" [donationYearTotals]="totals()" />
        @if (years().length > 1) {
          <pxa-year-selector [years]="years()" [selectedYear]="selectedYear()" (yearSelected)="yearChanged($event)" />
        }
      </pxa-display-header>
      <div class="columns">
        @if (showScheduledAndProcessing() && hasUpcoming()) {
          <div>
            <pxa-donations-list
              [header]="'mobile.giving.scheduled' | transloco"
              [donations]="upcoming().value?.scheduled"
              (donationClicked)="routeToCampaignHistoryDetailWithDonation($event)"
            />
            <pxa-donations-list
              [header]="'mobile.giving.processing' | transloco"
              [donations]="upcoming().value?.processing"
              (donationClicked)="routeToCampaignHistoryDetailWithDonation($event)"
            />
          </div>
        }
        <div [hidden]="processedDonationYtdSummary().value?.campaigns?.length === 0">
          <pxa-processed-donations-summary
            *pxaLoaded="processedDonationYtdSummary(); retry: loadProcessed; let summary"
            [donationYtdSummary]="summary"
            (summarySelected)="goToCampaignHistoryDetail(selectedYear(), $event.campaignId)"
          />
        </div>
      </div>
      @if (hasContributed() === false) {
        <p>{{ 'mobile.giving.noDonationsMade' | transloco }}</p>
      }
    </pxa-infinite-list>
  `,
  styles: `
    :host {
      display: block;
      max-width: var(--orvo_sys_width_hub);
      margin-inline: auto;
      container-type: inline-size;
    }
    pxa-display-header {
      text-align: center;
    }
    p {
      margin: 20px var(--orvo_sys_page_side);
      text-align: center;
    }
    .columns {
      display: flex;
      flex-direction: column;
      margin-bottom: var(--orvo_sys_space_xl);
    }
    @container (min-width: 48rem) {
      .columns {
        flex-direction: row;
        gap: 2rem;
        margin-bottom: 3rem;
      }
      .columns > div {
        flex: 1 1 0;
        min-width: 0;
      }
    }
  `,
})
export class DonationsSummaryContainerComponent extends ErrorBannerFactory {
  protected readonly yearSelector = viewChild(YearSelectorComponent);

  private readonly donationYears = this.store.selectSignal(selectDonationYears);
  protected readonly upcoming = this.store.selectSignal(selectUpcomingDonations);
  protected readonly isLoaded = computed(() => !!this.donationYears().value && !!this.upcoming().value);
  protected readonly loading = computed(() => this.donationYears().loading || this.upcoming().loading);
  protected readonly error = computed(() => this.donationYears().error || this.upcoming().error);

  protected readonly totals = computed(() => this.donationYears().value);
  /** Not known before the totals have come. */
  protected readonly hasContributed = computed(() => this.totals() && this.totals()!.length > 0);
  /** The newest first. */
  protected readonly years = computed(() => (this.totals() ?? []).map(({ year }) => year).sort((a, b) => b - a));
  /** This year, or the last one in which the user has given. */
  private readonly firstYear = computed(() => {
    const thisYear = Number(today().slice(0, 4));
    return this.years().includes(thisYear) ? thisYear : (this.years()[0] ?? thisYear);
  });
  private readonly chosenYear = signal<number | null>(null);
  /** A year leaves the choice when its only donation is stopped. */
  protected readonly selectedYear = computed(() => {
    const chosen = this.chosenYear();
    return chosen !== null && this.years().includes(chosen) ? chosen : this.firstYear();
  });
  protected readonly processedDonationYtdSummary = computed(() =>
    this.store.selectSignal(selectProcessedSummary({ year: this.selectedYear() }))(),
  );
  /** What is still to come doesn't belong to the years before. */
  protected readonly showScheduledAndProcessing = computed(() => this.selectedYear() >= this.firstYear());
  protected readonly hasUpcoming = computed(() => {
    const { scheduled = [], processing = [] } = this.upcoming().value ?? {};
    return scheduled.length + processing.length > 0;
  });
  protected readonly actions = toSignal(
    toObservable(this.error).pipe(
      this.createServerError(),
      map((banner) => (banner ? [banner] : [])),
    ),
    { initialValue: [] },
  );

  constructor() {
    super();
    // the page itself brings this year
    effect(() => {
      const summary = this.processedDonationYtdSummary();
      if (!this.isLoaded() || summary.loading || summary.error || isOfToday(summary)) return;
      untracked(() => this.loadProcessed());
    });
  }

  protected yearChanged(year: number): void {
    this.chosenYear.set(year);
  }
  protected readonly loadProcessed = () =>
    this.store.dispatch(givingActions.loadProcessedDonationSummaries({ payload: { year: this.selectedYear() } }));

  refreshData(): void {
    this.store.dispatch(givingActions.loadDonations({ payload: { year: this.selectedYear() } }));
  }

  protected routeToCampaignHistoryDetailWithDonation({ donationDate, campaignId }: Donation): void {
    this.goToCampaignHistoryDetail(Number(donationDate.slice(0, 4)), campaignId);
  }

  protected goToCampaignHistoryDetail(year: number, campaignId: string): void {
    this.navigation.forward(CAMPAIGN_HISTORY_DETAIL_PAGE, { params: { year, campaignId } });
  }
}
