import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
import { NavigationOptions } from '../navigation/navigation.model';
import { InboxItem, InboxStatus } from './inbox-item';
import { InboxPageNavigateToItemDetail } from './inbox-item.actions';
import {
  PendingItemsEntry,
  getInboxPendingWFItemsById,
  getInboxPendingWFItemsCountById,
} from './pending-workflow.state';

/** What waits for approval, for whoever shows it. */
@Injectable({ providedIn: 'root' })
export class PendingInboxItemsService {
  private readonly store = inject(Store);

  getPendingInboxItemsById(employeeId: string, jobCode: string): Observable<PendingItemsEntry | undefined> {
    return this.store.select(getInboxPendingWFItemsById({ employeeId, jobCode }));
  }

  getPendingInboxItemsCountById(employeeId: string, jobCode: string): Observable<number | undefined> {
    return this.store.select(getInboxPendingWFItemsCountById({ employeeId, jobCode }));
  }

  /** For pages of the inbox: its effects open the item. */
  navigateToInboxItemDetail(item: InboxItem, status: InboxStatus, navOptions?: NavigationOptions): void {
    this.store.dispatch(InboxPageNavigateToItemDetail({ payload: { item, status, navOptions } }));
  }
}
