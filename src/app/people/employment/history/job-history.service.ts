/*
 * Fetches one person's job history from the gateway and prepares it for the store. The complete
 * employee id is split in two, one part for the path and the other for the query, and the dates in
 * the answer are converted before the records are handed on.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { toDayOfServer } from '../../../core/dates/date-format';
import { listIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { splitEmployeeId } from '../../../core/ids/employee-id';
import { LoggerService } from '../../../core/logging/logger.service';
import { JobHistoryRecord } from './job-history.model';

@Injectable({ providedIn: 'root' })
export class PellixJobHistoryService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getEmployeeJobHistory(employeeId: string): Observable<readonly JobHistoryRecord[]> {
    const { eeid, coid } = splitEmployeeId(employeeId);
    // Each record is copied, not altered. A date for which toDayOfServer gives null or undefined
    // becomes an empty string, so effectiveDate stays a string for those who read it.
    return this.gateway
      .get<readonly JobHistoryRecord[]>(gatewayPath`api/v1/history/${eeid}`, {
        params: { coid },
        caller: 'PellixJobHistoryService.getEmployeeJobHistory',
        keepError: true,
        onFailure: (error, gatewayUrl) =>
          this.logger.warn('PellixJobs.getEmployeeJobHistory() failed.', { error, context: { gatewayUrl } }),
      })
      .pipe(
        map((records) =>
          listIn(records).map((one) => ({ ...one, effectiveDate: toDayOfServer(one.effectiveDate) ?? '' })),
        ),
      );
  }
}
