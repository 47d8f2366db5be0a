import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { WebViewChecker, WebViewPackageInfo } from '../web-view';
import { Launcher } from './device-packages';

const CHROME = 'com.android.chrome';
const ANDROID_WEB_VIEW = 'com.google.android.webview';

export class NativeWebViewChecker extends WebViewChecker {
  isAvailable(): boolean {
    return Capacitor.getPlatform() === 'android';
  }
  /** From Android 7 to 9 Chrome is the web view, from 10 on the system's own again. */
  async getCurrentWebViewPackageInfo(): Promise<WebViewPackageInfo> {
    const { osVersion, webViewVersion: versionName } = await Device.getInfo();
    const major = Number.parseInt(osVersion, 10);
    return { packageName: major >= 7 && major <= 9 ? CHROME : ANDROID_WEB_VIEW, versionName };
  }
  async getAndroidWebViewPackageInfo(): Promise<WebViewPackageInfo> {
    return { packageName: ANDROID_WEB_VIEW, versionName: (await Device.getInfo()).webViewVersion };
  }
  async openGooglePlayPage(): Promise<void> {
    const { packageName } = await this.getCurrentWebViewPackageInfo();
    await Launcher.openUrl({ url: `market://details?id=${packageName}` });
  }
}
