import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { formatDate } from '../../core/dates/date-format';
import { NavigationService } from '../../core/navigation/navigation.service';
import { activeLanguage } from '../../core/text/active-language';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { THIRD_PARTY_PAY_DETAILS_PAGE } from '../pay.pages';
import { formatPay } from '../statements/format-pay';
import { ThirdPartyPayFeatureFlagsService } from './third-party-pay-feature-flags.service';
import { THIRD_PARTY_PAY_PAGE_SIZE, ThirdPartyPayStatement, isCorvenlo } from './third-party-pay.model';
import {
  LoadMoreThirdPartyPayHistory,
  selectThirdPartyPayHistory,
  thirdPartyPayActions,
} from './third-party-pay.state';

/** One company's statements, a card for each year. */
@Component({
  selector: 'pxa-third-party-pay-history-list',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblEmptyToken="mobile.pay.noThirdPartyPayHistory"
      [items]="history().years"
      [loading]="history().loading"
      [hasMore]="history().hasMore"
      [error]="history().error"
      (loadMore)="loadMoreStatements()"
      (refreshData)="refreshStatements()"
      (reload)="refreshStatements()"
    >
      @for (group of history().years; track group.year) {
        @if (!year()) {
          <pxa-section-heading [label]="group.year + ''" />
        }
        <ul pxaRows>
          @for (statement of group.statements; track statement.payId) {
            <li>
              @if (canViewDetailFlag()) {
                <button pxaRow type="button" (click)="goToStatementDetails(statement)">
                  {{ titleOf(statement) }}
                  @if (!showingYearOnly(statement)) {
                    <span rowValue>{{ statement.payDate | pxaDate }}</span>
                  }
                </button>
              } @else {
                <div pxaRow>
                  {{ titleOf(statement) }}
                  @if (!showingYearOnly(statement)) {
                    <span rowValue>{{ statement.payDate | pxaDate }}</span>
                  }
                </div>
              }
            </li>
          }
        </ul>
      }
    </pxa-infinite-list>
  `,
})
export class ThirdPartyPayHistoryListComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly language = activeLanguage();

  readonly companyId = input.required<string>();
  /** Empty for all years, each of which has a heading then. */
  readonly year = input('');

  protected readonly history = computed(() =>
    this.store.selectSignal(selectThirdPartyPayHistory({ coId: this.companyId(), year: this.year() }))(),
  );
  protected readonly canViewDetailFlag = toSignal(
    inject(ThirdPartyPayFeatureFlagsService).getCanViewThirdPartyDetail(),
    { initialValue: true },
  );

  /** An amount that nobody tells must not read as $0.00. */
  protected showingYearOnly({ sourceSystem, netPay }: ThirdPartyPayStatement): boolean {
    return (netPay ?? null) === null || (isCorvenlo(sourceSystem) && !netPay);
  }

  protected titleOf(statement: ThirdPartyPayStatement): string {
    return this.showingYearOnly(statement)
      ? formatDate(statement.payDate, this.language(), 'longDate')
      : formatPay(statement.netPay!, statement, this.language());
  }

  protected goToStatementDetails({ coid, payId }: ThirdPartyPayStatement): void {
    this.navigation.forward(THIRD_PARTY_PAY_DETAILS_PAGE, { params: { coId: coid, payId } });
  }

  protected loadMoreStatements(): void {
    const payload = {
      coId: this.companyId(),
      limit: THIRD_PARTY_PAY_PAGE_SIZE,
      numberOfHistoryStatements: this.history().total,
    };
    this.store.dispatch(LoadMoreThirdPartyPayHistory({ payload }));
  }

  protected refreshStatements(): void {
    const payload = { coId: this.companyId(), year: this.year() };
    this.store.dispatch(thirdPartyPayActions.loadThirdPartyPayHistory({ payload }));
    // where these have failed as well, there is no choice of a year
    this.store.dispatch(thirdPartyPayActions.loadThirdPartyPayYears({ payload }));
  }
}
