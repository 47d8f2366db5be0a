import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatMap, merge } from 'rxjs';
import { AppIsReady } from '../../core/app-state';
import { AuthDataService } from '../../core/session/session';
import { DeviceFiles } from '../../platform';

/** What was shared with other apps of the phone may be pay statements and tax forms. */
@Injectable()
export class HandedOutFilesEffects {
  private readonly files = inject(DeviceFiles);
  private readonly actions$ = inject(Actions);
  private readonly session = inject(AuthDataService);

  readonly forget$ = createEffect(
    () =>
      merge(this.actions$.pipe(ofType(AppIsReady)), this.session.onLogoutOrTenantCleared()).pipe(
        concatMap(() => this.files.forget()),
      ),
    { dispatch: false },
  );
}
