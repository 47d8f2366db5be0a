import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { AuthDataService } from '../../core/session/session';
import { HrsdClientService } from './hrsd-client.service';
import { HrsdSharedService } from './hrsd-shared.service';
import { hrsdClientActions as actions } from './hrsd.actions';

@Injectable()
export class HrsdClientSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly api = inject(HrsdClientService);
  private readonly shared = inject(HrsdSharedService);
  private readonly session = inject(AuthDataService);
  private readonly logger = inject(LoggerService);

  readonly onLogout = createEffect(() => this.session.onLogout().pipe(map(() => actions.hrsdLogout())));

  readonly loadClientSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadHrsdClientSettings),
      switchMap(() =>
        this.api.getClientSettings().pipe(
          map((settings) => actions.loadHrsdClientSettingsSuccess({ payload: { settings } })),
          failAs(this.logger, 'Unable to load the client settings for current session', (error) =>
            actions.loadHrsdClientSettingsFail({ payload: { error } }),
          ),
        ),
      ),
    ),
  );

  readonly displayFailedToastForLoadClientSettings$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadHrsdClientSettingsFail),
      map(({ payload }) =>
        ShowToastMessage({
          payload: {
            id: crypto.randomUUID(),
            message: this.shared.getFailureAsString(payload, 'hrsd.error.failedToLoadClientSettings'),
            type: ToastType.Danger,
            duration: 3000,
          },
        }),
      ),
    ),
  );
}
