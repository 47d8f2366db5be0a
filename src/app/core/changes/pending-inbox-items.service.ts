import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable } from 'rxjs';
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
}
