import { Injectable, inject } from '@angular/core';
import { DeviceInformation } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { HostWindow, QuillonSdkUtils } from '../../platform/quillon';
import { ENVIRONMENT } from '../configuration/environment';
import { LoggerService } from '../logging/logger.service';
import { runningInQuillon } from '../session/session';
import { UrlOpenerService } from './url-opener.service';

/** The pages of apps at the store of the device. In a browser there is none. */
@Injectable({ providedIn: 'root' })
export class AppStoreService {
  private readonly environment = inject(ENVIRONMENT);
  private readonly device = inject(DeviceInformation);
  private readonly opener = inject(UrlOpenerService);
  private readonly logger = inject(LoggerService);
  private readonly isInHost = inject(runningInQuillon);

  /** Whose store the device has: "ios" or "android", inside the host application too. */
  async system(): Promise<string | null> {
    if (runsInNativeShell()) return (await this.device.details()).platform;
    return this.isInHost ? QuillonSdkUtils.devicePlatform(window as HostWindow).toLowerCase() : null;
  }

  launchAppMarket(appleId: string, androidPackage: string): Promise<void> {
    const { host } = new URL(this.environment.appStores.appStoreUrl.replace(/^itms-apps:/, 'https:'));
    return this.launch('launchAppMarket] Launching App page', {
      ios: `itms-apps://${host}/us/app/id${appleId}?mt=8`,
      android: `market://details?id=${androidPackage}`,
    });
  }

  /** Of the app that the user has: inside the host application that is the host. */
  launchPellixAppPageOnAppMarket(): Promise<void> {
    const { appStores, hostApp } = this.environment;
    if (this.isInHost) return this.launchAppMarket(hostApp.appleId, hostApp.androidPackage);
    const { appStoreUrl, playStoreUrl } = appStores;
    return this.launch('launchPellixAppPageOnAppMarket] Launching Pellix app page', {
      ios: appStoreUrl,
      android: playStoreUrl,
    });
  }

  private async launch(what: string, links: Readonly<Record<string, string>>): Promise<void> {
    const url = links[(await this.system()) ?? ''];
    if (!url) return;
    this.logger.debug(`[AppStoreService.${what} on market with url ${url}`);
    this.opener.openInSystemBrowser(url);
  }
}
