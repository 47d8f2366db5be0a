import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { KeptOnDay, isOfToday } from '../../../core/lists/kept-day';
import { SelmoTimeOffActions as actions, selectSelmoTimeOff } from './selmo-time-off.state';

/** Loads what a part of a page needs when it appears, unless that is there and of today. */
@Injectable({ providedIn: 'root' })
export class SelmoTimeOffLoads {
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(selectSelmoTimeOff);

  ensureTypes(): void {
    if (isMissing(this.state().types)) this.store.dispatch(actions.loadSelmoTimeOffTypes());
  }
  ensureBalances(): void {
    if (isMissing(this.state().balanceMetrics)) this.loadBalances(1);
  }
  ensureRequests(): void {
    if (isMissing(this.state().requests)) this.loadRequests(1);
  }
  loadBalances(page: number, empName?: string): void {
    this.store.dispatch(actions.loadSelmoBalances({ payload: { page, empName } }));
  }
  loadRequests(page: number): void {
    this.store.dispatch(actions.loadSelmoRequests({ payload: { page } }));
  }
}

const isMissing = (kept: KeptOnDay & { readonly loading: boolean }): boolean => !kept.loading && !isOfToday(kept);
