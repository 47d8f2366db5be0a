import { Provider } from '@angular/core';
import { AppLifecycle } from '../app-lifecycle';
import { InAppBrowserView, ShareSheet, Telephone } from '../calls';
import { DeviceInformation } from '../device-details';
import { DeviceFiles } from '../documents';
import { PlainStorage, SecureStorage } from '../key-value-storage';
import { NetworkInformation } from '../network-information';
import { Keyboard, ScreenOrientation, SplashScreen, StatusBar } from '../screen';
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
];
