import { EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { provideStoredPaths } from '../storage-sync/storage-sync.meta-reducer';
import { PushNotificationEffects } from './push-notification.effects';
import { pushFeature, pushStorage } from './push.state';

/** From the start on where the app can get notifications; elsewhere for the pages that speak of them. */
export const providePush = (): EnvironmentProviders =>
  makeEnvironmentProviders([
    provideState(pushFeature),
    provideStoredPaths(pushStorage),
    provideEffects(PushNotificationEffects),
  ]);
