import { Provider } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import {
  APP_IS_READY$,
  EMM_APP_CONFIG_SETTINGS_DETECTED$,
  LOAD_STORAGE_FINISHED$,
  PLATFORM_RESUME$,
} from '../../auth/auth.tokens';
import { AppPlatformResume, getAppIsReady, getAppStateRestored } from '../../core/app-state';
import { ManagedConfiguration } from '../../platform';

/** The moments of the start as the sign-in waits for them; whoever asks late is told at once. */
export const onAppLoadStorageFinished: Provider = {
  provide: LOAD_STORAGE_FINISHED$,
  useFactory: (store: Store) => store.select(getAppStateRestored).pipe(filter(Boolean)),
  deps: [Store],
};
export const onAppIsReady: Provider = {
  provide: APP_IS_READY$,
  useFactory: (store: Store) => store.select(getAppIsReady).pipe(filter(Boolean)),
  deps: [Store],
};
export const onAppPlatformResume: Provider = {
  provide: PLATFORM_RESUME$,
  useFactory: (actions$: Actions) => actions$.pipe(ofType(AppPlatformResume)),
  deps: [Actions],
};
export const onAppEmmAppConfigSettingsDetected: Provider = {
  provide: EMM_APP_CONFIG_SETTINGS_DETECTED$,
  useFactory: (managed: ManagedConfiguration) => managed.settings,
  deps: [ManagedConfiguration],
};
