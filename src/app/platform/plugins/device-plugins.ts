import { Injectable } from '@angular/core';
import { askPlugin } from './native-call';

/** Plug-ins of other makers, which the native shell puts on the page. */
interface DeviceWindow {
  readonly orvoBarcodeScanner?: {
    scan?(ok: (result: unknown) => void, failed: (error: unknown) => void, options: { readonly prompt: string }): void;
  };
  readonly orvoCookies?: { clear?(done: () => void): void };
}

export interface ConnectedWifi {
  readonly isEnabled: boolean;
  readonly ssid: string | null;
  readonly bssid: string | null;
}

const textOrNull = (value: unknown): string | null => (typeof value === 'string' && value ? value : null);

/** What single features ask of the device. Each call fails where its plug-in is missing. */
@Injectable({ providedIn: 'root' })
export class DevicePlugins {
  private get page(): DeviceWindow {
    return window as DeviceWindow;
  }

  async connectedWifi(): Promise<ConnectedWifi> {
    const [isEnabled, ssid, bssid] = await Promise.all(
      ['isWifiEnabled', 'getConnectedSSID', 'getConnectedBSSID'].map((action) => askPlugin('WifiInformation', action)),
    );
    return { isEnabled: isEnabled === true, ssid: textOrNull(ssid), bssid: textOrNull(bssid) };
  }

  get canScan(): boolean {
    return typeof this.page.orvoBarcodeScanner?.scan === 'function';
  }
  scan(prompt: string): Promise<unknown> {
    return new Promise((resolve, reject) => this.page.orvoBarcodeScanner?.scan?.(resolve, reject, { prompt }));
  }

  get canClearCookies(): boolean {
    return typeof this.page.orvoCookies?.clear === 'function';
  }
  clearCookies(): Promise<void> {
    return new Promise((resolve) => this.page.orvoCookies?.clear?.(() => resolve()));
  }
}
