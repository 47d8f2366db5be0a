/*
 * Has the state storage forget the user whenever the session service emits for a logout or a
 * cleared tenant. Nothing is dispatched, so no reducer hears of it.
 */
import { Injectable, inject } from '@angular/core';
import { createEffect } from '@ngrx/effects';
import { tap } from 'rxjs';
import { AuthDataService } from '../session/session';
import { StateStorage } from './state-storage';

@Injectable()
export class StorageSyncEffects {
  private readonly session = inject(AuthDataService);
  private readonly storage = inject(StateStorage);

  forgetUser$ = createEffect(() => this.session.onLogoutOrTenantCleared().pipe(tap(() => this.storage.forgetUser())), {
    dispatch: false,
  });
}
