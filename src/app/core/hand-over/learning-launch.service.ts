import { Injectable, inject } from '@angular/core';
import { Observable, catchError, of, switchMap } from 'rxjs';
import { InstalledApps } from '../../platform';
import { AppStoreService } from '../browser/app-store.service';
import { UrlOpenerService } from '../browser/url-opener.service';
import { ENVIRONMENT } from '../configuration/environment';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { LoggerService } from '../logging/logger.service';
import { AlertsService } from '../overlays/alerts.service';

/** Opens the maker's learning app, where the user is signed in already, or the page on which it can be had. */
@Injectable({ providedIn: 'root' })
export class LearningLaunchService {
  private readonly gateway = inject(GatewayRequest);
  private readonly apps = inject(InstalledApps);
  private readonly opener = inject(UrlOpenerService);
  private readonly appStore = inject(AppStoreService);
  private readonly alerts = inject(AlertsService);
  private readonly logger = inject(LoggerService);
  private readonly learningApp = inject(ENVIRONMENT).learningApp;

  /** A text as it comes; null when there is none. */
  getSchooxToken(): Observable<string | null> {
    return this.gateway.getFile(gatewayPath`api/v1/partner-integration/schoox/token`).pipe(
      switchMap((answer) => answer.text()),
      catchError((error: unknown) => {
        this.logger.error('Pellix Learning Service: Error retrieving signed JWT schoox token ', { context: { error } });
        return of(null);
      }),
    );
  }

  launchPellixLearningApp(): void {
    this.getSchooxToken().subscribe((token) => {
      if (!token) return this.tellFailure();
      void this.launchExternalAppOrAppMarket(`${this.learningApp.scheme}autoLogin?token=${token}&academyId=1`);
    });
  }

  async launchExternalAppOrAppMarket(url: string): Promise<void> {
    const { scheme, androidPackage, appleId } = this.learningApp;
    const app = { ios: scheme, android: androidPackage }[(await this.appStore.system()) ?? ''];
    // a browser has neither the app nor a store
    if (!app) return this.tellFailure();
    if (await this.apps.has(app).catch(() => false)) this.opener.openInSystemBrowser(url);
    else await this.appStore.launchAppMarket(appleId, androidPackage);
  }

  private tellFailure(): void {
    void this.alerts.tell({ message: 'mobile.talent.errorLoadingPellixLearningApp' });
  }
}
