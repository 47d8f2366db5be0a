import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoTimeOffBalancesListItemComponent } from '../off/selmo-time-off-lists';
import { SelmoTimeOffLoads } from '../off/selmo-time-off-loads.service';
import { selectSelmoEmployeeBalances, selectSelmoIsAbleToViewYeBalance } from '../off/selmo-time-off.state';

/** What somebody in the team has left: a modal over the request that is being decided. */
@Component({
  selector: 'selmo-time-off-employee-balances-list-modal',
  imports: [SelmoTimeOffBalancesListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'selmo.mob_balance_plural' | transloco">
      <pxa-infinite-list
        lblEmptyToken="selmo.pto.no_balances_found"
        lblErrorToken="selmo.pto.error_balances_load"
        [items]="balances()"
        [loading]="loading()"
        [error]="error()"
        [hasMore]="hasMore()"
        [wrapInCard]="false"
        [wrapInList]="false"
        (loadMore)="load(nextPage())"
        (reload)="load(1)"
      >
        <ul pxaRows>
          @for (balance of balances(); track balance.balName) {
            <li>
              <selmo-time-off-balances-list-item
                [balance]="balance"
                [isAbleToViewYeBalance]="isAbleToViewYeBalance()"
              />
            </li>
          }
        </ul>
      </pxa-infinite-list>
    </pxa-sheet>
  `,
})
export class SelmoTimeOffEmployeeBalancesComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly loads = inject(SelmoTimeOffLoads);

  readonly empName = input('');
  protected readonly balances = this.store.selectSignal(selectSelmoEmployeeBalances.items);
  protected readonly loading = this.store.selectSignal(selectSelmoEmployeeBalances.loading);
  protected readonly error = this.store.selectSignal(selectSelmoEmployeeBalances.error);
  protected readonly hasMore = this.store.selectSignal(selectSelmoEmployeeBalances.hasMore);
  protected readonly nextPage = this.store.selectSignal(selectSelmoEmployeeBalances.nextPage);
  protected readonly isAbleToViewYeBalance = this.store.selectSignal(selectSelmoIsAbleToViewYeBalance);

  ngOnInit(): void {
    this.load(1);
  }
  protected load(page: number): void {
    this.loads.loadBalances(page, this.empName());
  }
}
