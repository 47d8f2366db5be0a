import { Injectable, inject } from '@angular/core';
import { Actions, createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, map, switchMap, take, takeUntil } from 'rxjs';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { GetSubscribedChannels } from '../../core/push/push.actions';
import { pushFeature } from '../../core/push/push.state';
import { AuthDataService } from '../../core/session/session';
import { NOTIFICATION_CHANNEL_PAGE, NOTIFICATION_SETTINGS_PAGE } from './notifications.pages';

/** What the pages of notifications need. */
@Injectable()
export class NotificationSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);

  /** Other devices may have changed them: each visit asks. The device may still have to be registered. */
  readonly loadChannels$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage([NOTIFICATION_SETTINGS_PAGE, NOTIFICATION_CHANNEL_PAGE]),
      switchMap(() =>
        this.store
          .select(pushFeature.selectIsRegistered)
          .pipe(filter(Boolean), take(1), takeUntil(this.session.onLogoutOrTenantCleared())),
      ),
      map(() => GetSubscribedChannels()),
    ),
  );
}
