import { Provider } from '@angular/core';
import { AppLifecycle } from '../app-lifecycle';
import { DeviceBiometrics } from '../biometrics';
import { InAppBrowserView, ShareSheet, Telephone } from '../calls';
import { DeviceInformation } from '../device-details';
import { DeviceFiles } from '../documents';
import { NoStoreRating } from '../browser/browser-lacks';
import { DEVICE_CAMERA } from '../camera';
import { CLEAR_COOKIES, CODE_SCANNER } from '../code-scanner';
import { DEVICE_CONTACTS } from '../device-contacts';
import { LOCATION_SWITCH, POSITION_SOURCE } from '../location';
import { ROOT_CHECK } from '../root-check';
import { InstalledApps } from '../installed-apps';
import { PlainStorage, SecureStorage } from '../key-value-storage';
import { ManagedConfiguration } from '../managed-configuration';
import { NetworkInformation } from '../network-information';
import { PushFacility } from '../push-facility';
import { Keyboard, ScreenOrientation, SplashScreen, StatusBar } from '../screen';
import { StoreRating } from '../store-rating';
import { DeepLinks, OPEN_OUTSIDE, SystemBrowser } from '../system-browser';
import { WebViewChecker } from '../web-view';
import { NativeInAppBrowserView, NativeShareSheet, NativeTelephone, openOutside } from './native-calls';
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
  rootCheck,
} from './native-services';
import {
  clearNativeCookies,
  nativeCamera,
  nativeContacts,
  nativeLocationSwitch,
  nativePositionSource,
  nativeScanner,
} from './native-features';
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
  { provide: OPEN_OUTSIDE, useFactory: openOutside },
  { provide: Telephone, useClass: NativeTelephone },
  { provide: ShareSheet, useClass: NativeShareSheet },
  { provide: WebViewChecker, useClass: NativeWebViewChecker },
  { provide: InAppBrowserView, useClass: NativeInAppBrowserView },
  { provide: DeviceBiometrics, useClass: NativeBiometrics },
  { provide: InstalledApps, useClass: NativeInstalledApps },
  { provide: ManagedConfiguration, useClass: NativeManagedConfiguration },
  { provide: PushFacility, useClass: NativePush },
  // no package shows the system's dialog for sure: the page at the store takes its place
  { provide: StoreRating, useClass: NoStoreRating },
  { provide: DEVICE_CAMERA, useValue: nativeCamera },
  { provide: DEVICE_CONTACTS, useValue: nativeContacts },
  { provide: CODE_SCANNER, useValue: nativeScanner },
  { provide: CLEAR_COOKIES, useValue: clearNativeCookies },
  { provide: ROOT_CHECK, useValue: rootCheck },
  { provide: LOCATION_SWITCH, useValue: nativeLocationSwitch },
  { provide: POSITION_SOURCE, useFactory: nativePositionSource },
];
