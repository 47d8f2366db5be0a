import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { RecordsToEdit } from '../../../core/changes/records-to-edit';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import {
  LoadMoreWfmBalanceTransactions,
  RefreshWfmBalanceTransactions,
  changesBalancesOf,
  getWfmBalanceTransactionById,
  selectTransactionsOf,
} from './balance-transactions.state';
import { WfmBalanceTransaction } from './toa.model';

/** Opens the form for what a manager books by hand. */
@Injectable({ providedIn: 'root' })
export class ManualTransactionForm {
  private readonly store = inject(Store);
  private readonly overlays = inject(OverlayOpener);
  private readonly records = inject(RecordsToEdit);

  /** Without a transaction for a new one. */
  open(transaction?: WfmBalanceTransaction): Promise<void> {
    return this.overlays.openModal(async () => {
      const { WfmTimeOffUpsertManualTransactionComponent } = await import('./upsert-manual-transaction.component');
      if (transaction) await this.findNewest(transaction);
      return {
        component: WfmTimeOffUpsertManualTransactionComponent,
        componentProps: { selectedBalanceTransactionId: transaction?.id },
        cssClass: 'lum-form',
      };
    });
  }

  /** The form sends all of it, and takes it from the list. That begins anew with each change: it may stand further down. */
  private async findNewest({ id, persona }: WfmBalanceTransaction): Promise<void> {
    const payload = { personaId: persona.id };
    const list = this.store.selectSignal(selectTransactionsOf(persona.id));
    const newest = () =>
      this.records.newest(list, {
        load: () => this.store.dispatch(RefreshWfmBalanceTransactions({ payload })),
        changedBy: [changesBalancesOf(persona.id)],
      });
    let { entities, hasMore } = await newest();
    while (!entities[id] && hasMore) {
      this.store.dispatch(LoadMoreWfmBalanceTransactions({ payload }));
      ({ entities, hasMore } = await newest());
    }
    // somebody else may be selected by now
    if (!this.store.selectSignal(getWfmBalanceTransactionById(id))()) throw new Error('The transaction is gone.');
  }
}
