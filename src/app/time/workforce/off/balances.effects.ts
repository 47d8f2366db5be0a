import { Injectable, inject } from '@angular/core';
import { createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { map } from 'rxjs';
import { Words } from '../../../core/changes/change';
import { Changes } from '../../../core/changes/changes.service';
import { today } from '../../../core/dates/instant';
import { newestOfEach } from '../../../core/lists/of-each';
import { failAs } from '../../../core/logging/fail-as';
import { TimeAttendanceFormat } from '../shared/time-attendance-format';
import { WfmProductArea } from '../shared/domain/timesheets';
import {
  WfmBalanceTransactionsActions as transactions,
  changesBalancesOf,
  selectTransactionsFilterOf,
  selectTransactionsOf,
} from './balance-transactions.state';
import { WfmBalancesActions as balances } from './balances.state';
import { WfmBalanceService, WfmBalanceTransactionService } from './toa-api.services';
import { WfmToaEffects } from './toa-effects';

@Injectable()
export class WfmBalancesEffects extends WfmToaEffects {
  private readonly api = inject(WfmBalanceService);

  /** Each persona has balances of its own, of which the newest count. */
  readonly loadBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(balances.load),
      newestOfEach(
        ({ payload }) => payload.personaId,
        ({ payload: { personaId, date } }) =>
          this.api.getPersonaBalance(personaId, null, date).pipe(
            map((found) => balances.loadSuccess({ payload: { personaId, date, balances: found } })),
            failAs(this.logger, 'Unable to load wfm time off balances for persona:', (error) =>
              balances.loadFail({ payload: { personaId, date, error } }),
            ),
          ),
      ),
    ),
  );
  readonly refreshBalances$ = createEffect(() =>
    this.actions$.pipe(
      ofType(balances.refresh),
      map(({ payload: { personaId } }) => balances.load({ payload: { personaId, date: today() } })),
    ),
  );
}

@Injectable()
export class WfmBalanceTransactionsEffects extends WfmToaEffects {
  private readonly changes = inject(Changes);
  private readonly api = inject(WfmBalanceTransactionService);
  private readonly format = inject(TimeAttendanceFormat);

  readonly loadBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.load),
      newestOfEach(
        ({ payload }) => payload.personaId,
        ({ payload }) =>
          this.api.getBalanceTransactions(payload.personaId, payload.page, this.pageSize, payload.filter).pipe(
            map((balanceTransactions) =>
              transactions.loadSuccess({ payload: { ...payload, pageSize: this.pageSize, balanceTransactions } }),
            ),
            failAs(this.logger, 'Unable to load the balance transactions for the requested persona', (error) =>
              transactions.loadFail({ payload: { ...payload, error } }),
            ),
          ),
      ),
    ),
  );
  readonly refreshBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.refresh, transactions.updateFilter),
      concatLatestFrom(({ payload }) => this.store.select(selectTransactionsFilterOf(payload.personaId))),
      map(
        ([
          {
            payload: { personaId },
          },
          filter,
        ]) => transactions.load({ payload: { personaId, page: 1, filter } }),
      ),
    ),
  );
  readonly loadMoreBalanceTransactions$ = createEffect(() =>
    this.actions$.pipe(
      ofType(transactions.loadMore),
      concatLatestFrom(({ payload }) => [
        this.store.select(selectTransactionsOf(payload.personaId)),
        this.store.select(selectTransactionsFilterOf(payload.personaId)),
      ]),
      map(
        ([
          {
            payload: { personaId },
          },
          { page },
          filter,
        ]) => transactions.load({ payload: { personaId, page: page + 1, filter } }),
      ),
    ),
  );

  readonly createManualTransaction$ = this.changes.on(
    transactions.createManualTransaction,
    ({ payload: { body } }) => ({
      ...this.adjustmentOf(body.personaId),
      send: () => this.api.createManualBalanceTransaction(body),
      onSaved: () => transactions.createManualTransactionSuccess({ payload: { personaId: body.personaId } }),
    }),
  );
  readonly updateManualTransaction$ = this.changes.on(
    transactions.updateManualTransaction,
    ({ payload: { personaId, id, body } }) => ({
      ...this.adjustmentOf(personaId),
      send: () => this.api.updateManualBalanceTransaction(body, id),
      onSaved: () => transactions.updateManualTransactionSuccess({ payload: { personaId } }),
    }),
  );
  readonly deleteManualTransaction$ = this.changes.on(
    transactions.deleteManualTransaction,
    ({ payload: { personaId, id } }) => ({
      ...this.adjustmentOf(personaId),
      send: () => this.api.deleteManualBalanceTransaction(id),
      onSaved: () => transactions.deleteManualTransactionSuccess({ payload: { personaId } }),
    }),
  );

  private adjustmentOf(personaId: string) {
    return {
      inTurnWith: changesBalancesOf(personaId),
      saved: 'wfm.toa.page.timeOff.history.manualRecord.success',
      refused: (error: unknown): Words => {
        const value = this.format.getErrorMessageTranslated(error, WfmProductArea.TOA);
        return value ? { value } : 'wfm.toa.page.timeOff.history.manualRecord.failure';
      },
      lookAt: 'wfm.toa.page.timeOff.history.title',
      loadAnew: () => [transactions.refresh({ payload: { personaId } }), balances.refresh({ payload: { personaId } })],
      onFailed: (error: unknown) => transactions.manualTransactionFail({ payload: { personaId, error } }),
    };
  }
}
