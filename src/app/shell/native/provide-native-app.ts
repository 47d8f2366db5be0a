import { EnvironmentProviders, Provider } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { provideState } from '@ngrx/store';
import { WEB_AUTHENTICATION_SESSION } from '../../auth/auth.tokens';
import { LocalAuthEffects } from '../../auth/local-auth/local-auth.effects';
import { RootedDeviceEffects } from '../../auth/root-detection/rooted-device.effects';
import { providePush } from '../../core/push/provide-push';
import { provideStoredPaths } from '../../core/storage-sync/storage-sync.meta-reducer';
import { webAuthenticationSession } from '../../platform/native/native-services';
import { FeedbackEffects } from '../app-rating/feedback.effects';
import { provideShowPushPermissionAsk } from './show-push-permission-ask';
import { AppRateEffects } from './app-rate.effects';
import { HandedOutFilesEffects } from './handed-out-files.effects';
import { HostNoticeEffects, hostNoticeFeature } from './host-notice.effects';
import { StatusBarEffects } from './status-bar.effects';

/** What the app does only on a device. It is no part of what a browser downloads. */
export const provideNativeApp = (): (Provider | EnvironmentProviders)[] => [
  providePush(),
  provideShowPushPermissionAsk(),
  { provide: WEB_AUTHENTICATION_SESSION, useFactory: webAuthenticationSession },
  provideState(hostNoticeFeature),
  provideStoredPaths({ persist: ['hostNotice.hasBeenRead'] }),
  provideEffects(
    AppRateEffects,
    FeedbackEffects,
    HandedOutFilesEffects,
    HostNoticeEffects,
    LocalAuthEffects,
    RootedDeviceEffects,
    StatusBarEffects,
  ),
];
