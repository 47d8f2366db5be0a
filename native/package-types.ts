/** Fails to compile when a package has other names or arguments than the app calls it by. */
import type { BiometricAuthPlugin } from '@aparajita/capacitor-biometric-auth';
import type { BackgroundGeolocationPlugin } from '@capacitor-community/background-geolocation';
import type { ContactsPlugin } from '@capacitor-community/contacts';
import type { FileOpenerPlugin } from '@capacitor-community/file-opener';
import type { AppLauncherPlugin } from '@capacitor/app-launcher';
import type { CapacitorBarcodeScannerPlugin } from '@capacitor/barcode-scanner';
import type { CameraPlugin } from '@capacitor/camera';
import type { GeolocationPlugin } from '@capacitor/geolocation';
import type { PushNotificationsPlugin } from '@capacitor/push-notifications';
import type { ManagedConfigurationsPlugin } from '@capawesome/capacitor-managed-configurations';
import type { IsRootPlugin } from '@capgo/capacitor-is-root';
import type { NativeSettingsPlugin } from 'capacitor-native-settings';
import type * as own from '../src/app/platform/native/device-packages';

/** On the way to the device the enums of a package are plain texts and numbers. */
type Plain<T> = T extends string
  ? `${T}`
  : T extends number
    ? number
    : T extends (...args: never[]) => unknown
      ? T
      : T extends object
        ? { [K in keyof T]: Plain<T[K]> }
        : T;
type Arguments<T> = T extends (...args: infer A) => unknown ? Plain<A> : never;
type Answer<T> = T extends (...args: never[]) => Promise<infer R> ? Plain<R> : never;

/** The names of the calls that don't fit: of their arguments, or of what is read of their answers. */
type Wrong<Own, Package> = {
  [M in keyof Own]: M extends keyof Package
    ? [Arguments<Own[M]>, Answer<Package[M]>] extends [Arguments<Package[M]>, Answer<Own[M]>]
      ? never
      : M
    : M;
}[keyof Own];

const fits = <_ extends never>(): void => undefined;

fits<Wrong<own.PushPackage, PushNotificationsPlugin>>();
fits<
  Wrong<
    own.BiometryPackage,
    Pick<BiometricAuthPlugin, 'checkBiometry'> & { internalAuthenticate: BiometricAuthPlugin['authenticate'] }
  >
>();
fits<Wrong<own.CameraPackage, CameraPlugin>>();
fits<Wrong<own.ScannerPackage, CapacitorBarcodeScannerPlugin>>();
fits<Wrong<own.LauncherPackage, AppLauncherPlugin>>();
fits<Wrong<own.SettingsPackage, NativeSettingsPlugin>>();
fits<Wrong<own.OpenerPackage, FileOpenerPlugin>>();
fits<Wrong<own.ContactsPackage, ContactsPlugin>>();
fits<Wrong<own.ManagedPackage, ManagedConfigurationsPlugin>>();
fits<Wrong<own.RootPackage, IsRootPlugin>>();
fits<Wrong<own.LocationPackage, GeolocationPlugin>>();
fits<Wrong<own.WatcherPackage, BackgroundGeolocationPlugin>>();
