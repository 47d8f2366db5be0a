import { Page, expect } from '@playwright/test';
import { enterAccessCode, fillIdentityForm } from './sign-in';

export interface NativeCall {
  readonly plugin: string;
  readonly method: string;
  readonly options: unknown;
}

export interface NativeDevice {
  readonly platform: 'android' | 'ios';
  readonly model: string;
  readonly osVersion?: string;
  readonly webViewVersion?: string;
  /** Only the maker's own shell has one. */
  readonly hasSignInWindow?: true;
  /** Android without the company's file for notifications: the plug-in is left out. */
  readonly lacksPush?: true;
}

interface Bridge {
  readonly calls: NativeCall[];
  /** What plug-ins answer in place of the usual: by "plugin.method". */
  readonly answers: Record<string, unknown>;
  emit(plugin: string, event: string, data?: unknown): void;
}

/** The plug-ins of the packages, as the native side announces them, with what the app calls. */
const PLUGINS: Readonly<Record<string, readonly string[]>> = {
  App: ['getInfo', 'minimizeApp'],
  AppLauncher: ['canOpenUrl', 'openUrl'],
  BiometricAuthNative: ['checkBiometry', 'internalAuthenticate'],
  Browser: ['open', 'close'],
  Device: ['getInfo', 'getId'],
  FileOpener: ['open'],
  Filesystem: ['writeFile', 'rmdir'],
  Keyboard: ['hide', 'setAccessoryBarVisible'],
  IsRoot: ['isRooted', 'isExistSUPath', 'doesSuperuserApkExist'],
  ManagedConfigurations: ['getString'],
  NativeSettings: ['openAndroid'],
  Network: ['getStatus'],
  Preferences: ['get', 'set'],
  PushNotifications: ['checkPermissions', 'requestPermissions', 'register', 'unregister'],
  ScreenOrientation: ['lock'],
  SecureStorage: ['internalGetItem', 'internalSetItem', 'internalRemoveItem'],
  Share: ['share'],
  SplashScreen: ['hide'],
  StatusBar: ['show', 'setStyle', 'setBackgroundColor', 'setOverlaysWebView'],
};

/** Stands in for the native side of the web view: answers the plug-ins, notes their calls and raises their events. */
export class NativeShell {
  constructor(private readonly page: Page) {}

  async install(device: NativeDevice): Promise<void> {
    const { PushNotifications, ...others } = PLUGINS;
    const plugins = {
      ...others,
      ...(!device.lacksPush && { PushNotifications }),
      ...(device.hasSignInWindow && { WebAuthenticationSession: ['start'] }),
    };
    await this.page.addInitScript(installBridge, { device, plugins });
  }
  /** Signs in through the system browser, and gives the link with which that leads back to the app. */
  async signInOutside(): Promise<string> {
    await this.page.goto('/');
    await enterAccessCode(this.page);
    return this.signInAs();
  }
  /** The same from the sign-in page on, which the user before has left. */
  async signInAs(user?: string, plugin = 'Browser', opens = 'open'): Promise<string> {
    const opened = async () => (await this.calls(plugin)).filter(({ method }) => method === opens);
    const before = (await opened()).length;
    await this.page.getByRole('button', { name: 'Sign in' }).click();
    await expect.poll(opened).toHaveLength(before + 1);
    const { options } = (await opened()).at(-1)!;
    const url = Array.isArray(options) ? String(options[0]) : (options as { url: string }).url;

    const systemBrowser = await this.page.context().newPage();
    const returned = systemBrowser.waitForResponse((response) =>
      /^com\.orvo/.test(response.headers()['location'] ?? ''),
    );
    await systemBrowser.goto(url);
    await fillIdentityForm(systemBrowser, user);
    return (await returned).headers()['location']!;
  }
  /** The app isn't running when one of its links is tapped. */
  async startWith(url: string): Promise<void> {
    await this.page.evaluate((link) => localStorage.setItem('device:launch', link), url);
    await this.page.goto('/');
  }
  /** What plug-ins answer from now on, by "plugin.method"; also after a reload. */
  answer(answers: Readonly<Record<string, unknown>>): Promise<void> {
    return this.page.evaluate(
      (given) => void Object.assign((window as unknown as { bridge: Bridge }).bridge.answers, given),
      answers,
    );
  }
  calls(plugin: string): Promise<NativeCall[]> {
    return this.page.evaluate(
      (name) => (window as unknown as { bridge: Bridge }).bridge.calls.filter((call) => call.plugin === name),
      plugin,
    );
  }
  emit(plugin: string, event: string, data?: unknown): Promise<void> {
    return this.page.evaluate(
      ([name, type, content]) => (window as unknown as { bridge: Bridge }).bridge.emit(name, type, content),
      [plugin, event, data] as const,
    );
  }
}

/** Runs in the page before its first script. */
function installBridge({
  device,
  plugins,
}: {
  device: NativeDevice;
  plugins: Readonly<Record<string, readonly string[] | undefined>>;
}): void {
  const calls: NativeCall[] = [];
  const listeners = new Map<string, ((data: unknown) => void)[]>();
  const stored = (name: string) => localStorage.getItem(`device:${name}`);
  const answers: Readonly<Record<string, (options: Record<string, string>) => unknown>> = {
    'AppLauncher.openUrl': () => ({ completed: true }),
    'App.getInfo': () => ({ name: 'Orvo', id: 'com.orvo.halvo.varlen', version: '3.1.0', build: '481' }),
    'Device.getInfo': () => ({ osVersion: '14.2', webViewVersion: '131.0.6778.39', ...device, manufacturer: 'Acme' }),
    'Device.getId': () => ({ identifier: 'device-1' }),
    'Filesystem.writeFile': ({ path }) => ({ uri: `file:///cache/${path}` }),
    ...Object.fromEntries(plugins['IsRoot']!.map((method) => [`IsRoot.${method}`, () => ({ result: false })])),
    'Network.getStatus': () => ({ connected: true, connectionType: 'wifi' }),
    'PushNotifications.checkPermissions': () => ({ receive: 'prompt' }),
    'Preferences.get': ({ key }) => ({ value: stored(`plain:${key}`) }),
    'Preferences.set': ({ key, value }) => localStorage.setItem(`device:plain:${key}`, value!),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: stored(`secure:${prefixedKey}`) }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) =>
      localStorage.setItem(`device:secure:${prefixedKey}`, data!),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => {
      localStorage.removeItem(`device:secure:${prefixedKey}`);
      return { success: true };
    },
    // until the user has done something there
    'WebAuthenticationSession.start': () =>
      new Promise((resolve) => listeners.set('WebAuthenticationSession.start', [resolve])),
  };
  const native = {
    isNativePlatform: () => true,
    PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
      name,
      methods: [
        ...methods!.map((method) => ({ name: method, rtype: 'promise' })),
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'callback' },
      ],
    })),
    nativePromise: async (plugin: string, method: string, options: Record<string, string> = {}) => {
      calls.push({ plugin, method, options });
      const name = `${plugin}.${method}`;
      return name in told ? told[name] : answers[name]?.(options);
    },
    nativeCallback: async (
      plugin: string,
      method: string,
      { eventName }: { eventName: string },
      callback: () => void,
    ) => {
      const key = `${plugin}.${eventName}`;
      if (method === 'addListener') listeners.set(key, [...(listeners.get(key) ?? []), callback]);
      const url = localStorage.getItem('device:launch');
      if (url && eventName === 'appUrlOpen') {
        localStorage.removeItem('device:launch');
        setTimeout(() => emit('App', eventName, { url }));
      }
      return key;
    },
  };
  const emit: Bridge['emit'] = (plugin, event, data) =>
    listeners.get(`${plugin}.${event}`)?.forEach((listener) => listener(data));
  // outlive a reload, as the device does
  const told: Record<string, unknown> = new Proxy(JSON.parse(stored('answers') ?? '{}') as Record<string, unknown>, {
    set: (all, name: string, answer) => {
      all[name] = answer;
      localStorage.setItem('device:answers', JSON.stringify(all));
      return true;
    },
  });
  Object.assign(window, {
    bridge: { calls, emit, answers: told },
    Capacitor: native,
    ...(device.platform === 'android' ? { androidBridge: {} } : { webkit: { messageHandlers: { bridge: {} } } }),
  });
}
