import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { DIRECT_DEPOSIT_DETAIL_PAGE } from '../pay.pages';
import { directDepositActions } from './direct-deposit.actions';
import { DirectDepositKey } from './direct-deposit.model';

/** What every list of accounts offers. */
@Injectable({ providedIn: 'root' })
export class DirectDepositLinks {
  private readonly store = inject(Store);
  private readonly authentication = inject(AuthManagementService);
  private readonly navigation = inject(NavigationService);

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
