import type { CapacitorConfig } from '@capacitor/cli';

const config: CapacitorConfig = {
  appId: 'com.orvo.halvo.varlen',
  appName: 'Orvo Halvo Varlen',
  webDir: 'www',
  plugins: {
    // the app hides it once its first page stands
    SplashScreen: { launchAutoHide: false },
  },
};

export default config;
