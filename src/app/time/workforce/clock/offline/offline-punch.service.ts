import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { OpenOfflinePunchModal, getOfflineUser } from './offline-punch.state';

export const QARN_OFFLINE_PUNCH = 'QARN_OFFLINE_PUNCH';

/** Who keeps punches while there is no connection. */
@Injectable({ providedIn: 'root' })
export class OfflinePunchService {
  private readonly store = inject(Store);

  readonly providerIds$: Observable<readonly string[]> = this.store.select(getOfflineUser).pipe(
    map((user) => user?.offlineData.canPunchOffline === true),
    distinctUntilChanged(),
    map((canPunch) => (canPunch ? [QARN_OFFLINE_PUNCH] : [])),
  );

  presentOfflinePunchModal(providerId: string): void {
    if (providerId === QARN_OFFLINE_PUNCH) this.store.dispatch(OpenOfflinePunchModal());
  }
}
