import { KeychainAccess, SecureStorage as KeyStore } from '@aparajita/capacitor-secure-storage';
import { Preferences } from '@capacitor/preferences';
import { of } from 'rxjs';
import { PlainStorage, SecureStorage } from '../key-value-storage';

export class NativePlainStorage extends PlainStorage {
  readonly storageReady = of(true);

  async get(key: string): Promise<unknown> {
    const { value } = await Preferences.get({ key });
    return value === null ? null : (JSON.parse(value) as unknown);
  }
  set(key: string, value: unknown): Promise<void> {
    return Preferences.set({ key, value: JSON.stringify(value) });
  }
}

export class NativeSecureStorage extends SecureStorage {
  get(key: string): Promise<unknown> {
    return KeyStore.get(key, false);
  }
  /** The last save happens while the device locks, and the values are bound to this device: no backup carries them. */
  set(key: string, value: unknown): Promise<void> {
    const record = value as Record<string, unknown>;
    return KeyStore.set(key, record, false, false, KeychainAccess.afterFirstUnlockThisDeviceOnly);
  }
}
