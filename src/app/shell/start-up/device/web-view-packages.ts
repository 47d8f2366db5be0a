/** The components that can show the app on Android, as the store knows them. */
export const CHROME = { id: 'com.android.chrome', name: 'Google Chrome' };
export const ANDROID_WEB_VIEW = { id: 'com.google.android.webview', name: 'Android System WebView' };

export const isChrome = (packageName: string): boolean => packageName.includes('chrome');
