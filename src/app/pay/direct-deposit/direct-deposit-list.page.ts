import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PAY_HUB_PAGE } from '../pay.pages';
import {
  ActiveDirectDepositListContainerComponent,
  InactiveDirectDepositListContainerComponent,
} from './direct-deposit-account-lists';
import { DirectDepositLinks } from './direct-deposit-links.service';
import { DIRECT_DEPOSIT_EMPLOYEE } from './direct-deposit.model';
import {
  getActiveDirectDepositsCountForEmployee,
  getDirectDepositErrorStatus,
  getDirectDepositsCountForEmployee,
} from './direct-deposit.state';

const me = { employeeId: DIRECT_DEPOSIT_EMPLOYEE };

/** All accounts, those in use and those that were. */
@Component({
  selector: 'pxa-direct-deposit-list-page',
  imports: [
    ActiveDirectDepositListContainerComponent,
    InactiveDirectDepositListContainerComponent,
    IonContent,
    IonFab,
    IonFabButton,
    IonToolbar,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/pay" [pageTitle]="'pellix.DirectDeposit' | transloco">
      @if (!error() && count() > 0) {
        <ion-toolbar>
          <pxa-segment-tabs name="direct-deposit" [tabs]="tabs" [(selected)]="selectedIndex" />
        </ion-toolbar>
      }
    </pxa-app-bar>
    <ion-content class="lum-list">
      @if (error()) {
        <pxa-list-placeholder [error]="error()" [actions]="goBack">{{
          'mobile.common.error.somethingWentWrong' | transloco
        }}</pxa-list-placeholder>
      } @else if (!links.canOpen()) {
        <pxa-list-spinner rows="6" wrapInCard />
      } @else if (count() > 0) {
        <div fitsPanel [(pxaSwipeTrack)]="selectedIndex">
          <div pxaTabPanel="direct-deposit" [index]="0"><pxa-active-direct-deposit-list-container /></div>
          <div pxaTabPanel="direct-deposit" [index]="1"><pxa-inactive-direct-deposit-list-container /></div>
        </div>
      } @else {
        <pxa-active-direct-deposit-list-container />
      }
      @if (activeCount() > 0 && selectedIndex() === 0) {
        <ion-fab *pxaRequiredFlags="create" slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button
            data-automation="add-account"
            [attr.aria-label]="'mobile.pay.directDeposit.addAccount' | transloco"
            (click)="links.add()"
          >
            <orvo-icon name="add" aria-hidden="true" />
          </ion-fab-button>
        </ion-fab>
      }
    </ion-content>
  `,
})
export class DirectDepositListPage {
  private readonly store = inject(Store);
  protected readonly links = inject(DirectDepositLinks);
  protected readonly create = flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_CREATE;
  protected readonly tabs = [{ header: 'pellix.Active' }, { header: 'pellix.Inactive' }];
  protected readonly selectedIndex = signal(0);
  protected readonly count = this.store.selectSignal(getDirectDepositsCountForEmployee(me));
  protected readonly activeCount = this.store.selectSignal(getActiveDirectDepositsCountForEmployee(me));
  protected readonly error = this.store.selectSignal(getDirectDepositErrorStatus(me));
  protected readonly goBack: readonly PageAction[];

  constructor() {
    const navigation = inject(NavigationService);
    this.goBack = [{ label: { translationKey: 'mobile.common.goBack' }, handler: () => navigation.back(PAY_HUB_PAGE) }];
    inject(PageTitleService).setTitleByKey('pellix.DirectDeposit');
  }
}
