import { existsSync, readFileSync } from 'node:fs';
import type { CapacitorConfig } from '@capacitor/cli';

const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8')) as { dependencies: Record<string, string> };
const without = (left: string): string[] => Object.keys(dependencies).filter((name) => name !== left);

const config: CapacitorConfig = {
  appId: 'com.orvo.halvo.varlen',
  appName: 'Orvo Halvo Varlen',
  webDir: 'www',
  plugins: {
    // the app hides it once its first page stands
    SplashScreen: { launchAutoHide: false },
  },
  // an older web view can't read the app's scripts, and would show nothing
  server: { errorPath: 'webview-too-old.html' },
  android: {
    minWebViewVersion: 111,
    // without the company's file the plug-in would end the app as soon as it is asked for notifications
    ...(!existsSync('native/google-services.json') && { includePlugins: without('@capacitor/push-notifications') }),
  },
  // for Android's faked places alone; an iPhone would want reasons for following people in the background
  ios: { includePlugins: without('@capacitor-community/background-geolocation') },
};

export default config;
