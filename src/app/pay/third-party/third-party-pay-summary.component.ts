import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { isOfToday } from '../../core/lists/kept-day';
import { InfiniteListComponent } from '../../ui-kit/list/infinite-list.component';
import { ThirdPartyPayDetailsContentComponent } from './third-party-pay-content';
import {
  selectThirdPartyPayYtdSummaryByGenNumber,
  selectThirdPartyPayYtdSummaryByYear,
  selectWithCurrencyOfStatements,
  thirdPartyPayActions,
} from './third-party-pay.state';

/** The totals of a company's year, or of the year up to one statement. It asks for them itself. */
@Component({
  selector: 'pxa-third-party-pay-summary',
  imports: [InfiniteListComponent, ThirdPartyPayDetailsContentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.pay.noThirdPartyPayHistory"
      [items]="totals()?.value"
      [loading]="isWaiting()"
      [error]="error()"
      [hasRefresher]="!payStatement()"
      (refreshData)="refresh()"
      (reload)="load()"
    >
      @if (record(); as shown) {
        <pxa-third-party-pay-details-content [statementDetail]="shown" />
      }
    </pxa-infinite-list>
  `,
})
export class ThirdPartyPaySummaryComponent {
  private readonly store = inject(Store);

  readonly coId = input<string | null>();
  readonly year = input<string | null>();
  readonly payStatement = input<{ readonly payId: string } | null>();
  /** Nobody pays for totals that nobody looks at. */
  readonly isShown = input(true);

  protected readonly totals = computed(() => {
    const [coId, year, statement] = [this.coId(), this.year(), this.payStatement()];
    if (statement) return this.store.selectSignal(selectThirdPartyPayYtdSummaryByGenNumber(statement))();
    return coId && year ? this.store.selectSignal(selectThirdPartyPayYtdSummaryByYear({ coId, year }))() : undefined;
  });
  protected readonly record = computed(() => {
    const totals = this.totals()?.value;
    return totals && this.store.selectSignal(selectWithCurrencyOfStatements(totals))();
  });
  protected readonly isWaiting = computed(() => {
    const totals = this.totals();
    return !totals || totals.loading;
  });
  /** A server without totals says so with an empty list: that is no failure to the user. */
  protected readonly error = computed(() => {
    const error = this.totals()?.error;
    return error instanceof Error && error.message === 'No summary provided' ? null : error;
  });

  constructor() {
    effect(() => {
      if (!this.isShown() || !this.coId() || !(this.year() || this.payStatement())) return;
      untracked(() => {
        const totals = this.totals();
        if (!totals || (!totals.loading && !isOfToday(totals))) this.load();
      });
    });
  }

  /** Beside the history, whose new statements count here. What nobody has looked at yet comes when they do. */
  protected refresh(): void {
    if (this.totals()) this.load();
  }

  protected load(): void {
    const [coId, year, statement] = [this.coId(), this.year(), this.payStatement()];
    if (!coId) return;
    const { loadYtdSummaryByGenNumber, loadYtdSummaryByYear } = thirdPartyPayActions;
    if (statement) this.store.dispatch(loadYtdSummaryByGenNumber({ payload: { coId, payId: statement.payId } }));
    else if (year) this.store.dispatch(loadYtdSummaryByYear({ payload: { coId, year } }));
  }
}
