import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { LoggerService } from '../../core/logging/logger.service';

/** Where the company's workforce application is. */
@Injectable({ providedIn: 'root' })
export class QarnUrlProvider {
  private readonly tenant = inject(TenantDataService);
  private readonly logger = inject(LoggerService);

  getQarnSsoInitiationUrl(): Observable<string | undefined> {
    return this.tenant.getWorkforceMeridaneSsoUrl();
  }
  getQarnWebUrl(): Observable<string | undefined> {
    return this.tenant.getWorkforceMeridaneWebUrl();
  }
  /** Says nothing for a company that has none. */
  getQarnVanityUrl(): Observable<string> {
    return this.tenant.getQarnVanityUrl().pipe(
      catchError((error: unknown) => {
        this.logger.error(`[kovr] QarnUrlProvider: Cannot determine mobile vanity url: ${String(error)}`);
        return EMPTY;
      }),
    );
  }
}
