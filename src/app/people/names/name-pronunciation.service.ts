/*
 * Fetches the stored pronunciation of one employee through the gateway and keeps no state of its
 * own.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { NamePronunciation } from '../../core/employee-data/people/employee.model';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { LoggerService } from '../../core/logging/logger.service';

@Injectable({ providedIn: 'root' })
export class NamePronunciationService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  /**
   * `gatewayPath` is a template tag: it receives `eeid` apart from the fixed text of the path.
   */
  getNamePronunciation(eeid: string): Observable<NamePronunciation | null> {
    return this.gateway.get(gatewayPath`/api/v1/namepronunciation/${eeid}`, {
      caller: 'NamePronunciationService.getNamePronunciation',
      // Adds the employee number and the address asked to the log entry, since the error alone may
      // name neither.
      onFailure: (error, gatewayUrl) =>
        this.logger.warn('PellixNamePronunciationService.getNamePronunciation() failed.', {
          error,
          context: { eeid, gatewayUrl },
        }),
    });
  }
}
