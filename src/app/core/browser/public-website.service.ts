/*
 * Joins the site's address and the path of a legal page, and hands the result to the system
 * browser when the configuration answers.
 */
import { Injectable, inject } from '@angular/core';
import { ENVIRONMENT } from '../configuration/environment';
import { RuntimeAppConfigService } from '../configuration/runtime-app-config.service';
import { OpenUrlWindowService } from './open-url-window.service';

/** The maker's own pages on the web, which open outside the app. */
@Injectable({ providedIn: 'root' })
export class PublicWebsiteService {
  private readonly environment = inject(ENVIRONMENT);
  private readonly config = inject(RuntimeAppConfigService);
  private readonly opener = inject(OpenUrlWindowService);

  open(path: '/privacy' | '/terms-of-use'): void {
    // The configured address comes first; the environment's stands in only when that is null or
    // undefined.
    this.config
      .get('websiteUrl')
      .subscribe((url) => this.opener.openInSystemBrowser(`${url ?? this.environment.websiteUrl}${path}`));
  }
}
