import { Injectable, inject } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { RuntimeAppConfigService } from '../../core/configuration/runtime-app-config.service';

/** The maker's own pages. */
@Injectable({ providedIn: 'root' })
export class PublicSite {
  private readonly browser = inject(OpenUrlWindowService);
  private readonly config = inject(RuntimeAppConfigService);
  private readonly fallback = inject(ENVIRONMENT).publicSiteUrl;

  open(path: '/privacy' | '/terms-of-use'): void {
    this.config
      .get('publicSiteUrl')
      .subscribe((url) => this.browser.openInSystemBrowser(`${url ?? this.fallback}${path}`));
  }
}
