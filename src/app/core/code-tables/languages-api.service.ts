import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { LoggerService } from '../logging/logger.service';

/** The languages that a user may choose, as the server keeps them. */
@Injectable({ providedIn: 'root' })
export class LanguagesApiService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getLanguages<T>(): Observable<T> {
    return this.gateway.get<T>(gatewayPath`/api/v1/languages`, { keepError: true });
  }

  updateLanguagePreference<T>(body: unknown): Observable<T> {
    return this.gateway.put<T>(gatewayPath`/api/v1/languages/preference`, body, {
      headers: { 'Content-Type': 'application/json' },
      keepError: true,
      onFailure: (error) =>
        this.logger.error('Pellix User Preference Language: Error updating language preference ', { error }),
    });
  }
}
