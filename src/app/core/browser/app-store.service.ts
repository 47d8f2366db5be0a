import { Injectable, inject } from '@angular/core';
import { DeviceInformation } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { ENVIRONMENT } from '../configuration/environment';
import { LoggerService } from '../logging/logger.service';
import { UrlOpenerService } from './url-opener.service';

/** The pages of apps at the store of the device. In a browser there is none. */
@Injectable({ providedIn: 'root' })
export class AppStoreService {
  private readonly environment = inject(ENVIRONMENT);
  private readonly device = inject(DeviceInformation);
  private readonly opener = inject(UrlOpenerService);
  private readonly logger = inject(LoggerService);

  launchAppMarket(appleId: string, androidPackage: string): Promise<void> {
    const { host } = new URL(this.environment.appStores.appStoreUrl.replace(/^itms-apps:/, 'https:'));
    return this.launch('launchAppMarket] Launching App page', {
      ios: `itms-apps://${host}/us/app/id${appleId}?mt=8`,
      android: `market://details?id=${androidPackage}`,
    });
  }

  launchPellixAppPageOnAppMarket(): Promise<void> {
    const { appStoreUrl, playStoreUrl } = this.environment.appStores;
    return this.launch('launchPellixAppPageOnAppMarket] Launching Pellix app page', {
      ios: appStoreUrl,
      android: playStoreUrl,
    });
  }

  private async launch(what: string, links: Readonly<Record<string, string>>): Promise<void> {
    const { platform } = await this.device.details();
    const url = runsInNativeShell() ? links[platform ?? ''] : undefined;
    if (!url) return;
    this.logger.debug(`[AppStoreService.${what} on market with url ${url}`);
    this.opener.openInSystemBrowser(url);
  }
}
