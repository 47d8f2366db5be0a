import { Injectable, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { Changes } from '../../core/changes/changes.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { DIRECT_DEPOSIT_DETAIL_PAGE } from '../pay.pages';
import { directDepositActions } from './direct-deposit.actions';
import { CHANGES_DIRECT_DEPOSIT, DirectDepositKey } from './direct-deposit.model';
import { areDirectDepositsCurrent } from './direct-deposit.state';

/** What every list of accounts offers. */
@Injectable({ providedIn: 'root' })
export class DirectDepositLinks {
  private readonly store = inject(Store);
  private readonly authentication = inject(AuthManagementService);
  private readonly navigation = inject(NavigationService);
  private readonly isChanging = inject(Changes).isRunning(CHANGES_DIRECT_DEPOSIT);
  private readonly areCurrent = this.store.selectSignal(areDirectDepositsCurrent);

  /** An account is opened by its place, and a change may give that to another one: the lists wait for the new places. */
  readonly canOpen = computed(() => this.areCurrent() && !this.isChanging());

  /** Only somebody who has signed in lately may send pay elsewhere. */
  add(companyId?: string): void {
    this.authentication.performHighRiskTask(() =>
      this.store.dispatch(directDepositActions.presentAddDirectDepositForm({ payload: { companyId } })),
    );
  }

  open(params: DirectDepositKey): void {
    this.navigation.forward(DIRECT_DEPOSIT_DETAIL_PAGE, { params: { ...params, sequence: String(params.sequence) } });
  }
}
