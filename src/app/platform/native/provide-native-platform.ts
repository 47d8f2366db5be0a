import { Provider } from '@angular/core';
import { AppLifecycle } from '../app-lifecycle';
import { DeviceBiometrics } from '../biometrics';
import { InAppBrowserView, ShareSheet, Telephone } from '../calls';
import { DeviceInformation } from '../device-details';
import { DeviceFiles } from '../documents';
import { InstalledApps } from '../installed-apps';
import { PlainStorage, SecureStorage } from '../key-value-storage';
import { ManagedConfiguration } from '../managed-configuration';
import { NetworkInformation } from '../network-information';
import { PushFacility } from '../push-facility';
import { Keyboard, ScreenOrientation, SplashScreen, StatusBar } from '../screen';
import { StoreRating } from '../store-rating';
import { DeepLinks, SystemBrowser } from '../system-browser';
import { WebViewChecker } from '../web-view';
import { NativeInAppBrowserView, NativeShareSheet, NativeTelephone } from './native-calls';
import {
  NativeInformation,
  NativeKeyboard,
  NativeLifecycle,
  NativeNetwork,
  NativeOrientation,
  NativeSplashScreen,
  NativeStatusBar,
} from './native-device';
import { NativeDeepLinks, NativeFiles, NativeSystemBrowser } from './native-outside';
import {
  NativeBiometrics,
  NativeInstalledApps,
  NativeManagedConfiguration,
  NativePush,
  NativeStoreRating,
} from './native-services';
import { NativePlainStorage, NativeSecureStorage } from './native-storage';
import { NativeWebViewChecker } from './native-web-view';

export const provideNativePlatform = (): Provider[] => [
  { provide: AppLifecycle, useClass: NativeLifecycle },
  { provide: DeviceInformation, useClass: NativeInformation },
  { provide: DeviceFiles, useClass: NativeFiles },
  { provide: PlainStorage, useClass: NativePlainStorage },
  { provide: SecureStorage, useClass: NativeSecureStorage },
  { provide: NetworkInformation, useClass: NativeNetwork },
  { provide: Keyboard, useClass: NativeKeyboard },
  { provide: ScreenOrientation, useClass: NativeOrientation },
  { provide: SplashScreen, useClass: NativeSplashScreen },
  { provide: StatusBar, useClass: NativeStatusBar },
  { provide: DeepLinks, useClass: NativeDeepLinks },
  { provide: SystemBrowser, useClass: NativeSystemBrowser },
  { provide: Telephone, useClass: NativeTelephone },
  { provide: ShareSheet, useClass: NativeShareSheet },
  { provide: WebViewChecker, useClass: NativeWebViewChecker },
  { provide: InAppBrowserView, useClass: NativeInAppBrowserView },
  { provide: DeviceBiometrics, useClass: NativeBiometrics },
  { provide: InstalledApps, useClass: NativeInstalledApps },
  { provide: ManagedConfiguration, useClass: NativeManagedConfiguration },
  { provide: PushFacility, useClass: NativePush },
  { provide: StoreRating, useClass: NativeStoreRating },
];
