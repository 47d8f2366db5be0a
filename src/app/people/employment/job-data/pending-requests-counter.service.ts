import { Injectable, inject } from '@angular/core';
import { Observable, catchError, of, shareReplay, switchMap, take, tap, throwError } from 'rxjs';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { splitEmployeeId } from '../../../core/ids/employee-id';
import { LoggerService } from '../../../core/logging/logger.service';
import { ApiBaseUrlToken } from '../../../core/session/session';

export interface PendingRequestsCount {
  readonly inProgressCount: number;
  readonly pendingApprovalsCount: number;
  readonly toDoCount: number;
  /** The counts could not be fetched, and say nothing. */
  readonly error?: unknown;
}

/** How many changes of a person are on their way, by kind. */
@Injectable({ providedIn: 'root' })
export class PxPendingRequestsCounterService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);
  private readonly gatewayUrl$ = inject(ApiBaseUrlToken).pipe(take(1));

  getPendingProfileRequestsCount(eeid: string, coid?: string | null): Observable<PendingRequestsCount> {
    return this.getPendingRequestsCount(gatewayPath`api/v1/employees/${eeid}/profile/job-counts`, 'profile', coid);
  }
  getPendingSalaryRequestsCount(eeid: string, coid?: string | null): Observable<PendingRequestsCount> {
    const path = gatewayPath`api/v1/employees/${eeid}/employment/salary/job-counts`;
    return this.getPendingRequestsCount(path, 'salary', coid);
  }
  getPendingTerminationRequestsCount(eeid: string, coid?: string | null): Observable<PendingRequestsCount> {
    return this.getPendingRequestsCount(
      gatewayPath`api/v1/employees/${eeid}/terminate/job-counts`,
      'termination',
      coid,
    );
  }

  /** Doesn't wait for a gateway: without one there is nothing to count. */
  private getPendingRequestsCount(
    path: GatewayPath,
    kind: string,
    coid?: string | null,
  ): Observable<PendingRequestsCount> {
    return this.gatewayUrl$.pipe(
      switchMap((gatewayUrl) => {
        if (!gatewayUrl) {
          this.logger.error(`Could not get pending ${kind} requests: No mobile gateway service instance.`);
          return throwError(() => new Error('Invalid gateway url.'));
        }
        return this.gateway
          .get<PendingRequestsCount>(path, { params: { coid: coid || undefined }, keepError: true })
          .pipe(
            tap((response) =>
              this.logger.debug(`PxPendingRequestsCounterService: Retrieved pending ${kind} requests from server.`, {
                context: { response },
              }),
            ),
            catchError((error: unknown) => {
              this.logger.error(`PxPendingRequestsCounterService: Error getting pending ${kind} requests from server`, {
                error,
              });
              return of({ inProgressCount: 0, pendingApprovalsCount: 0, toDoCount: 0, error });
            }),
          );
      }),
    );
  }
}

/** The same by the complete id. It never fails. */
@Injectable({ providedIn: 'root' })
export class PendingRequestsCounterService {
  private readonly counter = inject(PxPendingRequestsCounterService);
  private readonly logger = inject(LoggerService);

  getPendingTerminationRequestsCount(id: string): Observable<Partial<PendingRequestsCount>> {
    const { eeid, coid } = splitEmployeeId(id);
    return this.shared('termination', this.counter.getPendingTerminationRequestsCount(eeid, coid));
  }
  getPendingSalaryChangeRequestsCount(id: string): Observable<Partial<PendingRequestsCount>> {
    const { eeid, coid } = splitEmployeeId(id);
    return this.shared('salary', this.counter.getPendingSalaryRequestsCount(eeid, coid));
  }

  private shared(kind: string, count$: Observable<PendingRequestsCount>): Observable<Partial<PendingRequestsCount>> {
    return count$.pipe(
      catchError((error: unknown) => {
        this.logger.error(`PendingRequestsCounterService: Error getting pending ${kind} requests from server`, {
          error,
        });
        return of({ error });
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }
}
