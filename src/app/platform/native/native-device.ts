import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { Keyboard as KeyboardPlugin } from '@capacitor/keyboard';
import { Network } from '@capacitor/network';
import { ScreenOrientation as OrientationPlugin } from '@capacitor/screen-orientation';
import { SplashScreen as SplashPlugin } from '@capacitor/splash-screen';
import { StatusBar as StatusBarPlugin, Style } from '@capacitor/status-bar';
import { AppLifecycle, InstalledVersion, ReadySource } from '../app-lifecycle';
import { DeviceDetails, DeviceInformation } from '../device-details';
import { NetworkInformation } from '../network-information';
import { Keyboard, ScreenOrientation, SplashScreen, StatusBar } from '../screen';
import { Settings } from './device-packages';
import { pluginEvent } from './plugin-event';

export class NativeLifecycle extends AppLifecycle {
  readonly pause = pluginEvent((emit) => App.addListener('pause', emit));
  readonly resume = pluginEvent((emit) => App.addListener('resume', emit));
  readonly active = pluginEvent((emit) => App.addListener('appStateChange', ({ isActive }) => isActive && emit()));
  private readonly info = App.getInfo().catch(() => null);

  async ready(): Promise<ReadySource> {
    await this.info;
    return 'native';
  }
  async installedVersion(): Promise<InstalledVersion | null> {
    const info = await this.info;
    return info && { version: info.version, build: info.build };
  }
  /** iOS has an address for it, Android a plug-in. */
  openSettings(): boolean {
    if (Capacitor.getPlatform() === 'ios') location.assign('app-settings:');
    else void Settings.openAndroid({ option: 'application_details' }).catch(() => undefined);
    return true;
  }
  leave(): Promise<void> {
    return App.minimizeApp();
  }
}

export class NativeInformation extends DeviceInformation {
  private readonly known = this.read();

  details(): Promise<DeviceDetails> {
    return this.known;
  }

  private async read(): Promise<DeviceDetails> {
    const [info, id] = await Promise.all([Device.getInfo().catch(() => null), Device.getId().catch(() => null)]);
    const isIos = info?.platform === 'ios';
    return {
      model: info?.model ?? null,
      platform: info?.platform ?? null,
      version: info?.osVersion ?? null,
      manufacturer: info?.manufacturer ?? null,
      ua: navigator.userAgent,
      uuid: id?.identifier ?? null,
      isTablet: isIos ? !/^(iPhone|iPod)/.test(info.model) : Math.min(screen.width, screen.height) >= 600,
      touchInput: true,
    };
  }
}

export class NativeNetwork extends NetworkInformation {
  readonly changes = pluginEvent((emit) => Network.addListener('networkStatusChange', () => emit()));

  async connectionType(): Promise<string> {
    return (await Network.getStatus()).connectionType;
  }
}

export class NativeStatusBar extends StatusBar {
  show(): Promise<void> {
    return StatusBarPlugin.show();
  }
  overlay(overlay: boolean): Promise<void> {
    return StatusBarPlugin.setOverlaysWebView({ overlay });
  }
  /** The plug-in names its styles after the background: dark texts are its light style. */
  content(shade: 'dark' | 'light'): Promise<void> {
    return StatusBarPlugin.setStyle({ style: shade === 'dark' ? Style.Light : Style.Dark });
  }
  background(color: string): Promise<void> {
    return StatusBarPlugin.setBackgroundColor({ color });
  }
}

export class NativeSplashScreen extends SplashScreen {
  hide(): Promise<void> {
    return SplashPlugin.hide();
  }
}

export class NativeOrientation extends ScreenOrientation {
  lockPortrait(): Promise<void> {
    return OrientationPlugin.lock({ orientation: 'portrait' });
  }
}

export class NativeKeyboard extends Keyboard {
  readonly willShow = pluginEvent((emit) => KeyboardPlugin.addListener('keyboardWillShow', () => emit()));
  readonly didShow = pluginEvent((emit) => KeyboardPlugin.addListener('keyboardDidShow', () => emit()));
  readonly didHide = pluginEvent((emit) => KeyboardPlugin.addListener('keyboardDidHide', emit));

  hide(): Promise<void> {
    return KeyboardPlugin.hide();
  }
  async showAccessoryBar(): Promise<void> {
    if (Capacitor.getPlatform() === 'ios') await KeyboardPlugin.setAccessoryBarVisible({ isVisible: true });
  }
}
