import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { TimeOffListComponent, listOnShow } from '../../shared/off/time-off-list.component';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm } from '../foundation/selmo-records';
import { SelmoTimeOffBalancesListItemComponent } from '../off/selmo-time-off-lists';
import { SelmoTimeOffLoads } from '../off/selmo-time-off-loads.service';
import { balanceId, selectSelmoEmployeeBalances, selectSelmoIsAbleToViewYeBalance } from '../off/selmo-time-off.state';

/** What somebody in the team has left: a modal over the request that is being decided. */
@Component({
  selector: 'selmo-time-off-employee-balances-list-modal',
  imports: [SelmoTimeOffBalancesListItemComponent, TimeOffListComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="'selmo.mob_balance_plural' | transloco">
      <pxa-failure-board indented [loads]="rightLoads()">{{ 'mobile.time.partMissing' | transloco }}</pxa-failure-board>
      <pxa-time-off-list
        emptyKey="selmo.pto.no_balances_found"
        errorKey="selmo.pto.error_balances_load"
        [list]="list()"
        (loadMore)="load(list().nextPage)"
        (reload)="load(1)"
      >
        @for (balance of list().items; track idOf(balance)) {
          <li>
            <selmo-time-off-employee-balances-list-item
              [balance]="balance"
              [isAbleToViewYeBalance]="isAbleToViewYeBalance()"
            />
          </li>
        }
      </pxa-time-off-list>
    </pxa-sheet>
  `,
})
export class SelmoTimeOffEmployeeBalancesComponent implements OnInit {
  private readonly loads = inject(SelmoTimeOffLoads);

  readonly empName = input('');
  /** Without them each row lacks its amount. */
  protected readonly rightLoads = inject(SelmoFormPermissionService).loadsOf(SelmoForm.TIME_OFF_CALENDAR);
  protected readonly idOf = balanceId;
  protected readonly list = listOnShow(selectSelmoEmployeeBalances);
  protected readonly isAbleToViewYeBalance = inject(Store).selectSignal(selectSelmoIsAbleToViewYeBalance);

  ngOnInit(): void {
    this.load(1);
    // whether the balance at the end of the year may be seen comes with one's own
    this.loads.ensureBalances();
  }
  protected load(page: number): void {
    this.loads.loadBalances(page, this.empName());
  }
}
