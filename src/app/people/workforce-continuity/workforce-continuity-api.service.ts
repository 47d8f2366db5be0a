/*
 * Holds the gateway calls of the check-in: reading the question pages and the ids of open forms,
 * and posting answers and consents. Methods that take a full employee id split it here and send
 * the company along as a parameter; the others expect the bare eeid and send no company.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { CheckPages, EmployeeStatusFormResponse, StatusSubmission } from './workforce-continuity.model';

@Injectable({ providedIn: 'root' })
export class WorkforceContinuityApiService {
  private readonly gateway = inject(GatewayRequest);

  /**
   * Asked without the cache because the result also serves to find out whether an earlier
   * submission has closed the check-in; an old copy would still show the pages as open.
   */
  getWorkforceCheckPagesByEeid(eeid: string): Observable<CheckPages> {
    return this.gateway.get(gatewayPath`api/v1/workforce-continuity/employees/${eeid}/pages`, {
      caller: 'WorkforceContinuityApiService.getWorkforceCheckPagesByEeid',
      noCache: true,
    });
  }

  submitEmployeeWorkforceContinuityForm(
    eeid: string,
    submission: StatusSubmission,
  ): Observable<EmployeeStatusFormResponse> {
    // The caller's catchError inspects the failure to decide whether to look for a saved reply, so
    // the error matters here and not just the fact that it failed.
    return this.gateway.post(gatewayPath`api/v1/workforce-continuity/employees/${eeid}/answers`, submission, {
      keepError: true,
    });
  }

  /**
   * Expects the full id, not the eeid: the company in it is sent too.
   */
  submitEmployeeConsent(id: string, consents: readonly string[]): Observable<unknown> {
    const { eeid, coid } = splitEmployeeId(id);
    return this.gateway.post(
      gatewayPath`api/v1/workforce-continuity/employees/${eeid}/consent`,
      { consents },
      { params: { coid }, keepError: true },
    );
  }

  /** The id may lack the company. */
  getWorkforceContinuityFormIdsByEmployeeId(id: string): Observable<readonly string[]> {
    const { eeid, coid } = splitEmployeeId(id);
    // A null answer and missing or null forms all become an empty list, so callers needn't tell
    // "none" from "not given".
    return this.gateway
      .get<{ forms?: readonly string[] | null }>(gatewayPath`api/v1/workforce-continuity/employees/${eeid}/forms`, {
        params: { coid },
        caller: 'WorkforceContinuityApiService.getWorkforceContinuityFormIdsByEmployeeId',
        noCache: true,
        keepError: true,
      })
      .pipe(map((answer) => answer?.forms ?? []));
  }
}
