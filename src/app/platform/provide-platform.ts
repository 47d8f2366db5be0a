import { Provider } from '@angular/core';
import { provideBrowserPlatform } from './browser/provide-browser-platform';

/** The native shell leaves its mark on the window before the first script runs. */
export const runsInNativeShell = (): boolean =>
  (window as { Capacitor?: { isNativePlatform?(): boolean } }).Capacitor?.isNativePlatform?.() === true;

/** The device abilities of the shell that the app runs in. A browser never downloads the native plug-ins. */
export const loadPlatform = async (): Promise<Provider[]> =>
  runsInNativeShell()
    ? (await import('./native/provide-native-platform')).provideNativePlatform()
    : provideBrowserPlatform();
