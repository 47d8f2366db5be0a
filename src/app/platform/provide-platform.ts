import { Provider } from '@angular/core';
import { provideBrowserPlatform } from './browser/provide-browser-platform';
import type { PluginWindow } from './plugins/native-call';

/** The native shell leaves its mark on the window before the first script runs. */
export const runsInNativeShell = (): boolean =>
  (window as { Capacitor?: { isNativePlatform?(): boolean } }).Capacitor?.isNativePlatform?.() === true;

/** A developer turns them on by `localStorage.developmentPunchStore = '{}'`. */
export async function startDevelopmentPlugins(): Promise<void> {
  try {
    if (localStorage.getItem('developmentPunchStore') === null) return;
  } catch {
    // a browser that keeps no data of sites
    return;
  }
  const { developmentPlugins } = await import('./browser/development-punch-store');
  (window as PluginWindow).developmentPlugins = developmentPlugins;
}

/** The device abilities of the shell that the app runs in. A browser never downloads the native plug-ins. */
export async function loadPlatform(): Promise<Provider[]> {
  if (runsInNativeShell()) return (await import('./native/provide-native-platform')).provideNativePlatform();
  await startDevelopmentPlugins();
  return provideBrowserPlatform();
}
