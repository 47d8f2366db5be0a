import { Capacitor } from '@capacitor/core';
import { PluginWindow, nativeCall } from '../plugins/native-call';
import { WebViewChecker, WebViewPackageInfo } from '../web-view';

const ask = <T>(action: string): Promise<T> =>
  new Promise((resolve, reject) => {
    nativeCall(
      (answer) => resolve(answer as T),
      (reason) => reject(reason instanceof Error ? reason : new Error(String(reason))),
      'WebViewChecker',
      action,
      [],
    );
  });

/** The page asks the same plug-in before the app starts: `webview-precheck.js`. */
export class NativeWebViewChecker extends WebViewChecker {
  isAvailable(): boolean {
    return Capacitor.getPlatform() === 'android' && !!(window as PluginWindow).cordova?.exec;
  }
  getCurrentWebViewPackageInfo(): Promise<WebViewPackageInfo> {
    return ask('getCurrentWebViewPackageInfo');
  }
  getAndroidWebViewPackageInfo(): Promise<WebViewPackageInfo> {
    return ask('getAndroidWebViewPackageInfo');
  }
  openGooglePlayPage(): Promise<void> {
    return ask('openGooglePlayPage');
  }
}
