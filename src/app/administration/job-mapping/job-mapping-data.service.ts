import { Injectable, computed, inject } from '@angular/core';
import { Observable, forkJoin, map } from 'rxjs';
import { RemoteReads } from '../../core/lists/remote-reads';
import { ImportJobMappingService } from './import-job-mapping.service';
import { IntegrationConfiguration, JobMappingImportSummary } from './job-mapping.model';
import { JOB_MAPPING_FEATURE } from './job-mapping.state';
import { JobApiService } from './jobs-api';
import {
  ConfigurationApiService,
  IntegrationConfigurationApiService,
  SecurityRightsApiService,
  StatusApiService,
} from './setup-api';

export interface Integration {
  readonly configuration: IntegrationConfiguration | null;
  readonly gatewayUrl: string;
  readonly credentialsExist: boolean;
}
interface LatestImport {
  /** Null where there has been none. */
  readonly summary: JobMappingImportSummary | null;
}

function readIntegration(): Observable<Integration> {
  const service = inject(IntegrationConfigurationApiService);
  return forkJoin([
    service.getIntegrationConfiguration(),
    service.getQgwyUrl(),
    service.getKVCMCredentialsExist(),
  ]).pipe(map(([known, gatewayUrl, credentials]) => ({ ...known, ...credentials, gatewayUrl })));
}

const READS = {
  /** The names of those that the administrator has. */
  rights: () => inject(SecurityRightsApiService).getSecurityRights(),
  configuration: () => inject(ConfigurationApiService).getConfiguration(),
  status: () => inject(StatusApiService).getStatus(),
  integration: readIntegration,
  job: (id: string) => inject(JobApiService).getJobById(id),
  latestImport: (): Observable<LatestImport> =>
    inject(ImportJobMappingService)
      .getLatestImportStatus()
      .pipe(map((summary) => ({ summary }))),
  /** Newest first, without the latest. */
  earlierImports: () => inject(ImportJobMappingService).getImportSummaryHistory(),
};

/** What the pages of job mapping know, but for the lists of jobs. */
@Injectable({ providedIn: 'root' })
export class JobMappingData extends RemoteReads<typeof READS> {
  readonly isImporting = computed(() => this.of('latestImport').value?.summary?.importStatus === 'inProgress');

  constructor() {
    super(JOB_MAPPING_FEATURE, READS);
  }
}
