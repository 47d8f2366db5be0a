import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { CodeDescription } from '../lists/list-state-helper';
import { LoggerService } from '../logging/logger.service';

/** Table name → its entries. */
export type CodeTables = Readonly<Record<string, readonly CodeDescription[]>>;

/** The lists of codes from which forms offer their choices. */
@Injectable({ providedIn: 'root' })
export class GenericCodesService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getMultipleGenericCodes(
    tables: readonly string[],
    extra: Readonly<Record<string, string>> = {},
  ): Observable<CodeTables> {
    return this.gateway.get(gatewayPath`/api/v1/codes`, {
      params: { codeTables: tables.join(','), ...extra },
      caller: 'getJobFormCodes.getGenericCode',
      onFailure: (error, gatewayUrl) =>
        this.logger.warn('getJobFormCodes.getGenericCode failed.', { error, context: { gatewayUrl } }),
    });
  }
}
