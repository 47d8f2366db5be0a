/*
 * Fetches the lists behind a job form from the gateway. Each service sends one request and pipes
 * the body through listIn, which hands on the named list or ends the stream with an error. Nothing
 * is kept here: the effects call these methods, catch their errors and pass the outcome to the
 * store as actions.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { PayGroup } from '../../../core/employee-data/people/employment.model';
import { GatewayPath, gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { toProblemDetails } from '../../../core/http/problem-details';
import { LoggerService } from '../../../core/logging/logger.service';
import { Job, JobGroup, JobReasons, OrgLevel } from './job-data.model';

/** Something else than a list, such as the page of a proxy, is a failure. */
const listIn = <T>(member: string) =>
  map((body: Readonly<Record<string, readonly T[] | undefined>> | null): readonly T[] => {
    // A body of null gives undefined here, which the check below refuses like a missing member.
    const list = body?.[member];
    // What is thrown inside map becomes an error of the stream, and the effects turn that into a
    // fail action. With the member 'jobs', { jobs: [] } passes as an empty list, while null or {
    // items: [] } ends in "The answer holds no jobs."
    if (!Array.isArray(list)) throw new Error(`The answer holds no ${member}.`);
    // Only the list itself has been checked; its elements are cast without a look at them.
    return list as readonly T[];
  });

@Injectable({ providedIn: 'root' })
export class PXJobReasonsService {
  private readonly gateway = inject(GatewayRequest);

  /**
   * Wraps the list again after listIn has taken it out, because the store keeps the reasons as an
   * object and LoadJobReasonsSuccess takes this result as its whole payload.
   */
  getEmploymentReasons(): Observable<JobReasons> {
    return this.gateway
      .get<Record<string, readonly JobReasons['reasons'][number][]>>(gatewayPath`api/v1/job-change-reasons`, {
        caller: 'PXJobReasonsService.getEmploymentReasons',
        keepError: true,
      })
      .pipe(
        listIn('reasons'),
        map((reasons) => ({ reasons })),
      );
  }
}

@Injectable({ providedIn: 'root' })
export class PellixJobGroupsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  getJobGroups(countryCode: string): Observable<readonly JobGroup[]> {
    return this.gateway
      .get<Record<string, readonly JobGroup[]>>(gatewayPath`api/v1/job-groups/${countryCode}`, {
        caller: 'PellixJobGroupsService.getJobGroups',
        // Logs the problem details if the error yields them, otherwise the error itself. A body
        // without the list doesn't come by here, as listIn throws further down the pipe; the
        // effect logs that case.
        onFailure: (error, gatewayUrl) =>
          this.logger.warn('PellixJobs.getJobGroups() failed.', {
            error: toProblemDetails(error) ?? error,
            context: { gatewayUrl },
          }),
      })
      .pipe(listIn('jobGroups'));
  }
}

@Injectable({ providedIn: 'root' })
export class PellixJobsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  /** All jobs of the country, or those of one group. */
  getJobs(countryCode: string, jobGroupCode?: string): Observable<readonly Job[]> {
    return this.sendRequest(gatewayPath`api/v2/jobs/${countryCode}`, jobGroupCode);
  }

  /**
   * An empty group code is passed on as undefined, the same as a missing one.
   */
  private sendRequest(path: GatewayPath, jobGroupCode?: string): Observable<readonly Job[]> {
    return this.gateway
      .get<Record<string, readonly Job[]>>(path, {
        params: { jobGroupCode: jobGroupCode || undefined },
        // the logs are searched for this name
        caller: 'PellixJobGroupsService.getJobs',
        keepError: true,
        onFailure: (error, gatewayUrl) =>
          this.logger.warn('PellixJobs.getJobs() failed.', { error, context: { gatewayUrl } }),
      })
      .pipe(listIn('jobs'));
  }
}

@Injectable({ providedIn: 'root' })
export class PXOrgLevelsService {
  private readonly gateway = inject(GatewayRequest);

  getOrgLevels(): Observable<readonly OrgLevel[]> {
    return this.gateway
      .get<Record<string, readonly OrgLevel[]>>(gatewayPath`api/v1/org-levels`, {
        caller: 'PXOrgLevelsService.getOrgLevels',
        keepError: true,
      })
      .pipe(listIn('orgLevels'));
  }
}

@Injectable({ providedIn: 'root' })
export class PXPayGroupsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly logger = inject(LoggerService);

  /**
   * The company travels as a parameter, unlike the country code of the two job services, which is
   * part of the path.
   */
  getPayGroups(coid: string): Observable<readonly PayGroup[]> {
    return this.gateway
      .get<Record<string, readonly PayGroup[]>>(gatewayPath`api/v1/pay-groups`, {
        params: { coid },
        caller: 'PXPayGroupsService.getPayGroups',
        keepError: true,
        onFailure: (error, gatewayUrl) =>
          this.logger.warn('PXPayGroupsService.getPayGroups failed.', { error, context: { gatewayUrl } }),
      })
      .pipe(listIn('payGroups'));
  }
}
