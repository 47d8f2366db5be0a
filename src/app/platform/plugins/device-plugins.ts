import { Injectable, inject } from '@angular/core';
import { CLEAR_COOKIES, CODE_SCANNER } from '../code-scanner';
import { askPlugin } from './native-call';

export interface ConnectedWifi {
  readonly isEnabled: boolean;
  readonly ssid: string | null;
  readonly bssid: string | null;
}

const textOrNull = (value: unknown): string | null => (typeof value === 'string' && value ? value : null);

/** What single features ask of the device. Each call fails where its plug-in is missing. */
@Injectable({ providedIn: 'root' })
export class DevicePlugins {
  private readonly scanner = inject(CODE_SCANNER);
  private readonly clear = inject(CLEAR_COOKIES);

  async connectedWifi(): Promise<ConnectedWifi> {
    const [isEnabled, ssid, bssid] = await Promise.all(
      ['isWifiEnabled', 'getConnectedSSID', 'getConnectedBSSID'].map((action) => askPlugin('WifiInformation', action)),
    );
    return { isEnabled: isEnabled === true, ssid: textOrNull(ssid), bssid: textOrNull(bssid) };
  }

  get canScan(): boolean {
    return !!this.scanner;
  }
  async scan(prompt: string): Promise<unknown> {
    return this.scanner?.scan('any', prompt);
  }

  get canClearCookies(): boolean {
    return !!this.clear;
  }
  async clearCookies(): Promise<void> {
    await this.clear?.();
  }
}
