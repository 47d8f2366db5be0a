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
import { BrowserShareSheet, BrowserTelephone, NoInAppBrowserView } from './browser-calls';
import {
  BrowserInformation,
  BrowserKeyboard,
  BrowserLifecycle,
  BrowserNetwork,
  BrowserOrientation,
  BrowserSplashScreen,
  BrowserStatusBar,
} from './browser-device';
import { BrowserDeepLinks, BrowserDownloads, BrowserWindows } from './browser-outside';
import { NoBiometrics, NoInstalledApps, NoManagedConfiguration, NoPush, NoStoreRating } from './browser-lacks';
import { BrowserPlainStorage, BrowserSecureStorage } from './browser-storage';

export const provideBrowserPlatform = (): Provider[] => [
  { provide: AppLifecycle, useClass: BrowserLifecycle },
  { provide: DeviceInformation, useClass: BrowserInformation },
  { provide: DeviceFiles, useClass: BrowserDownloads },
  { provide: PlainStorage, useClass: BrowserPlainStorage },
  { provide: SecureStorage, useClass: BrowserSecureStorage },
  { provide: NetworkInformation, useClass: BrowserNetwork },
  { provide: Keyboard, useClass: BrowserKeyboard },
  { provide: ScreenOrientation, useClass: BrowserOrientation },
  { provide: SplashScreen, useClass: BrowserSplashScreen },
  { provide: StatusBar, useClass: BrowserStatusBar },
  { provide: DeepLinks, useClass: BrowserDeepLinks },
  { provide: SystemBrowser, useClass: BrowserWindows },
  { provide: Telephone, useClass: BrowserTelephone },
  { provide: ShareSheet, useClass: BrowserShareSheet },
  { provide: InAppBrowserView, useClass: NoInAppBrowserView },
  { provide: DeviceBiometrics, useClass: NoBiometrics },
  { provide: InstalledApps, useClass: NoInstalledApps },
  { provide: ManagedConfiguration, useClass: NoManagedConfiguration },
  { provide: PushFacility, useClass: NoPush },
  { provide: StoreRating, useClass: NoStoreRating },
];
