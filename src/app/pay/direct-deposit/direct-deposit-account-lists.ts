import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PendingItemsListItemComponent } from '../../ui-kit/changes/pending-items-list-item.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DIRECT_DEPOSIT_LIST_PAGE } from '../pay.pages';
import { DirectDepositLinks } from './direct-deposit-links.service';
import { DirectDepositListComponent } from './direct-deposit-list';
import { directDepositActions } from './direct-deposit.actions';
import { DIRECT_DEPOSIT_EMPLOYEE, DirectDepositsByCompany } from './direct-deposit.model';
import {
  getActiveDirectDepositsCountForEmployee,
  getActiveDirectDepositsForEmployee,
  getDirectDepositErrorStatus,
  getDirectDepositLoadingStatusForEmployee,
  getDirectDepositPendingChangesCountForEmployee,
  getInactiveDirectDepositsCountForEmployee,
  getInactiveDirectDepositsForEmployee,
} from './direct-deposit.state';

const me = { employeeId: DIRECT_DEPOSIT_EMPLOYEE };

/** Accounts by company, with what waits for approval. Where there is none at all, what whoever places it says. */
@Component({
  selector: 'pxa-direct-deposits-by-company',
  imports: [DirectDepositListComponent, PendingItemsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-pending-items-list-item [pendingItems]="pending()" />
    @if (count() > 0) {
      <pxa-infinite-list [items]="groups()" [loading]="loading()">
        @for (group of groups(); track group.companyId) {
          @if (groups().length > 1) {
            <h2>{{ group.companyName }}</h2>
          }
          @if (tellsExcess() && group.excessFundsInCheck) {
            <p class="excess">{{ 'mobile.pay.directDeposit.excessFunds' | transloco }}</p>
          }
          @if (group.directDeposits.length > 0) {
            <pxa-direct-deposit-list [directDepositsByCompany]="group" (directDepositClicked)="links.open($event)" />
          } @else {
            <pxa-list-placeholder kind="empty">{{ noneOfCompanyKey() | transloco }}</pxa-list-placeholder>
          }
        }
      </pxa-infinite-list>
    } @else {
      <ng-content />
    }
  `,
  styleUrl: './direct-deposit.css',
})
export class DirectDepositsByCompanyComponent {
  private readonly store = inject(Store);
  protected readonly links = inject(DirectDepositLinks);
  readonly groups = input.required<readonly DirectDepositsByCompany[]>();
  readonly count = input.required<number>();
  readonly noneOfCompanyKey = input.required<string>();
  readonly tellsExcess = input(false, { transform: booleanAttribute });
  protected readonly loading = this.store.selectSignal(getDirectDepositLoadingStatusForEmployee(me));
  protected readonly pending = this.store.selectSignal(getDirectDepositPendingChangesCountForEmployee(me));
}

/** The accounts that pay goes to now. */
@Component({
  selector: 'pxa-active-direct-deposit-list-container',
  imports: [DirectDepositsByCompanyComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-direct-deposits-by-company
      tellsExcess
      noneOfCompanyKey="mobile.pay.directDeposit.noActiveDirectDepositAccountsForCompany"
      [groups]="groups()"
      [count]="count()"
    >
      <pxa-list-placeholder kind="empty">
        <strong>{{ 'mobile.pay.directDeposit.noAccountsSetUp' | transloco }}</strong><br />{{
          'mobile.pay.directDeposit.noAccountsSetUpDetailMessage' | transloco
        }}
      </pxa-list-placeholder>
      <div class="add" *pxaRequiredFlags="create">
        <ion-button shape="round" data-automation="add-account" (click)="links.add()">{{
          'mobile.pay.directDeposit.addAccount' | transloco
        }}</ion-button>
      </div>
    </pxa-direct-deposits-by-company>
  `,
  styles: `
    .add {
      display: flex;
      justify-content: center;
    }
  `,
})
export class ActiveDirectDepositListContainerComponent {
  private readonly store = inject(Store);
  protected readonly links = inject(DirectDepositLinks);
  protected readonly create = flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_CREATE;
  protected readonly groups = this.store.selectSignal(getActiveDirectDepositsForEmployee(me));
  protected readonly count = this.store.selectSignal(getActiveDirectDepositsCountForEmployee(me));
}

/** Accounts that are kept, but get nothing. */
@Component({
  selector: 'pxa-inactive-direct-deposit-list-container',
  imports: [DirectDepositsByCompanyComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-direct-deposits-by-company
      noneOfCompanyKey="mobile.pay.directDeposit.noInActiveDirectDepositAccountsForCompany"
      [groups]="groups()"
      [count]="count()"
    >
      <pxa-list-placeholder kind="empty">{{
        'mobile.pay.directDeposit.noInactiveDirectDepositAccounts' | transloco
      }}</pxa-list-placeholder>
    </pxa-direct-deposits-by-company>
  `,
})
export class InactiveDirectDepositListContainerComponent {
  private readonly store = inject(Store);
  protected readonly groups = this.store.selectSignal(getInactiveDirectDepositsForEmployee(me));
  protected readonly count = this.store.selectSignal(getInactiveDirectDepositsCountForEmployee(me));
}

/** On the pay hub: the first accounts, and the way to all. */
@Component({
  selector: 'pxa-direct-deposit-summary',
  imports: [DirectDepositListComponent, IonButton, PendingItemsListItemComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section>
      <pxa-section-heading [label]="'mobile.pay.directDeposit.accounts' | transloco" />
      @if (error(); as reason) {
        <pxa-list-placeholder showRetry [error]="reason" (retry)="loadAgain()" />
      } @else if (!links.canOpen()) {
        <pxa-list-spinner wrapInCard />
      } @else {
        <pxa-pending-items-list-item [pendingItems]="pending()" />
        @if (activeCount() > 0) {
          @for (group of groups(); track group.companyId) {
            @if (groups().length > 1) {
              <h3>{{ group.companyName }}</h3>
            }
            @if (group.directDeposits.length > 0) {
              <pxa-direct-deposit-list [directDepositsByCompany]="group" (directDepositClicked)="links.open($event)" />
            } @else {
              <pxa-list-placeholder kind="empty">{{
                'mobile.pay.directDeposit.noDirectDepositAccountsForCompany' | transloco
              }}</pxa-list-placeholder>
              <div class="way" *pxaRequiredFlags="create">
                <ion-button
                  fill="outline"
                  shape="round"
                  [attr.aria-label]="'mobile.pay.directDeposit.addAccount' | transloco"
                  (click)="addAccountForCompany(group.companyId)"
                  >{{ 'pellix.Add' | transloco }}</ion-button
                >
              </div>
            }
          }
        } @else if (inactiveCount() > 0) {
          <pxa-list-placeholder kind="empty">{{
            'mobile.pay.directDeposit.noActiveDirectDepositAccounts' | transloco
          }}</pxa-list-placeholder>
        } @else {
          <pxa-list-placeholder kind="empty">{{
            'mobile.pay.directDeposit.noDirectDepositAccounts' | transloco
          }}</pxa-list-placeholder>
          <div class="way" *pxaRequiredFlags="create">
            <ion-button
              fill="outline"
              shape="round"
              [attr.aria-label]="'mobile.pay.directDeposit.addAccount' | transloco"
              (click)="addAccount()"
              >{{ 'pellix.Add' | transloco }}</ion-button
            >
          </div>
        }
        @if (activeCount() + inactiveCount() > 0) {
          <div class="way">
            <ion-button
              fill="clear"
              shape="round"
              color="secondary"
              [attr.aria-label]="'mobile.pay.directDeposit.viewAll.a11y' | transloco"
              (click)="viewAll()"
              >{{ 'pellix.ViewAll' | transloco }}</ion-button
            >
          </div>
        }
      }
    </pxa-section>
  `,
  styleUrl: './direct-deposit.css',
  styles: `
    h3 {
      margin: var(--orvo_sys_space_l) var(--orvo_sys_page_side) 0;
      font: var(--orvo_sys_type_label);
    }
    .way {
      display: flex;
      justify-content: center;
    }
  `,
})
export class DirectDepositSummaryComponent {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  protected readonly links = inject(DirectDepositLinks);
  protected readonly create = flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_CREATE;
  protected readonly groups = this.store.selectSignal(getActiveDirectDepositsForEmployee({ ...me, limit: 3 }));
  protected readonly activeCount = this.store.selectSignal(getActiveDirectDepositsCountForEmployee(me));
  protected readonly inactiveCount = this.store.selectSignal(getInactiveDirectDepositsCountForEmployee(me));
  protected readonly pending = this.store.selectSignal(getDirectDepositPendingChangesCountForEmployee(me));
  protected readonly error = this.store.selectSignal(getDirectDepositErrorStatus(me));

  protected loadAgain(): void {
    this.store.dispatch(directDepositActions.loadDirectDeposits({ payload: {} }));
  }
  protected addAccount(): void {
    this.links.add();
  }
  protected addAccountForCompany(companyId: string): void {
    this.links.add(companyId);
  }
  protected viewAll(): void {
    this.navigation.forward(DIRECT_DEPOSIT_LIST_PAGE);
  }
}
