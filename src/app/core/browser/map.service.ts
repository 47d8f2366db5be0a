import { Injectable, inject } from '@angular/core';
import { DeviceInformation } from '../../platform';
import { OpenUrlWindowService } from './open-url-window.service';

/** Where each system shows a place; anything that isn't a phone gets a map of the web. */
const MAPS: Readonly<Record<string, string>> = {
  android: 'geo:0,0?q=',
  ios: 'maps://?q=',
};
const WEB_MAP = 'https://www.openstreetmap.org/search?query=';

/** Shows places on the device's map. */
@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly device = inject(DeviceInformation);
  private readonly browser = inject(OpenUrlWindowService);

  async show(address: string): Promise<void> {
    const { platform } = await this.device.details();
    this.browser.openInSystemBrowser((MAPS[platform ?? ''] ?? WEB_MAP) + encodeURIComponent(address));
  }
}
