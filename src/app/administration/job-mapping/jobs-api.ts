import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { today } from '../../core/dates/instant';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest, GatewayRequestOptions } from '../../core/http/gateway-request';
import { PagedAnswer } from '../shared/page-cache';
import {
  CandidatesQueryInfo,
  JobDetail,
  JobMappingCandidate,
  JobType,
  JobsQueryInfo,
  MappedJob,
  SortOrder,
} from './job-mapping.model';

/** A page with its place among all, whose number stands in a header. */
export type PagedJobs<T> = PagedAnswer<T>;

@Injectable({ providedIn: 'root' })
export class JobApiService {
  private readonly gateway = inject(GatewayRequest);

  getJobs(query: JobsQueryInfo): Observable<PagedJobs<MappedJob>> {
    const path = gatewayPath`/api/v1/mappedJobs/${JobType.idFromCode(query.jobTypeCode)}/${this.currentDate}`;
    const filter = query.jobTypeCode === JobType.QARN ? 'mappedJobId(null)' : undefined;
    return this.getPage(path, { caller: 'JobApiService.getJobs', params: { ...paramsOf(query), filter } });
  }

  getJobMappingCandidates(query: CandidatesQueryInfo): Observable<PagedJobs<JobMappingCandidate>> {
    const type = JobType.idFromCode(query.candidateJobTypeCode);
    return this.getPage(gatewayPath`/api/v1/jobs/mapping-candidates/${type}/${this.currentDate}`, {
      caller: 'JobApiService.getJobMappingCandidates',
      params: { ...paramsOf(query), jobId: query.jobId },
    });
  }

  getJobById(id: string): Observable<JobDetail> {
    return this.gateway.get<JobDetail>(gatewayPath`/api/v1/jobs/${id}`, { caller: 'JobApiService.getJobById' }).pipe(
      map((job) => {
        if (job?.id !== id) throw new Error('Not the job that was asked for');
        return job;
      }),
    );
  }

  /** Which job belongs to which, as a CSV file. */
  exportMappings(): Observable<Blob> {
    return this.gateway.getFile(gatewayPath`/api/v1/job-mappings/export`, { caller: 'JobApiService.exportMappings' });
  }

  /** "03-18-2024": the day in UTC, whatever the device says. */
  private get currentDate(): string {
    const [year, month, day] = today('UTC').split('-');
    return [month, day, year].join('-');
  }

  private getPage<T>(path: Parameters<GatewayRequest['get']>[0], options: GatewayRequestOptions) {
    return this.gateway.getResponse<readonly T[]>(path, options).pipe(
      map(({ body, headers }): PagedJobs<T> => {
        const count = parseInt(headers.get('X-Total-Count') ?? '', 10);
        if (!Array.isArray(body) || Number.isNaN(count)) throw new Error('Not a page of jobs');
        return { data: body as readonly T[], count };
      }),
    );
  }
}

function paramsOf({
  pageNumber,
  perPageCount,
  searchValue,
  sortField,
  sortOrder,
}: JobsQueryInfo | CandidatesQueryInfo) {
  return {
    page: pageNumber,
    pageSize: perPageCount,
    sort: SortOrder[sortOrder].apiValue + sortField,
    // the service decodes it once more than the address does
    search: encodeURIComponent(searchValue.trim()),
  };
}

@Injectable({ providedIn: 'root' })
export class JobRelationshipApiService {
  private readonly gateway = inject(GatewayRequest);

  /** With the id of a relationship, that one ends. */
  upsert(primaryJobId: string, secondaryJobId: string, jobRelationshipId: string | null): Observable<unknown> {
    return this.gateway.post(gatewayPath`/api/v1/job-relationship`, {
      primaryJobId,
      secondaryJobId,
      jobRelationshipId,
    });
  }

  delete(jobRelationshipId: string): Observable<unknown> {
    return this.gateway.post(gatewayPath`/api/v1/job-relationship/${jobRelationshipId}/delete`, {});
  }
}
