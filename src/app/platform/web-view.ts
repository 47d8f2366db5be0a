/** The component that shows the app on Android. Users update it apart from the app. */
export interface WebViewPackageInfo {
  readonly packageName: string;
  readonly versionName: string;
}

export abstract class WebViewChecker {
  /** Only on Android, and only in a shell that brings the plug-in. */
  abstract isAvailable(): boolean;
  /** The one in use: on newer devices a browser may lend its own. */
  abstract getCurrentWebViewPackageInfo(): Promise<WebViewPackageInfo>;
  abstract getAndroidWebViewPackageInfo(): Promise<WebViewPackageInfo>;
  /** The store's page where the component is updated. */
  abstract openGooglePlayPage(): Promise<void>;
}
