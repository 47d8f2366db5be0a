import { createAction, createFeatureSelector, createSelector, props } from '@ngrx/store';
import { RemoteValue } from '../../core/lists/remote-value';
import { PaginatedDataCache, pageCache } from '../shared/page-cache';
import { serverValue } from '../shared/server-value';
import {
  CandidatesQueryInfo,
  ConfigurationData,
  ConfigurationDto,
  IntegrationConfiguration,
  JobDetail,
  JobMappingCandidate,
  JobMappingImportSummary,
  JobsQueryInfo,
  MappedJob,
  SetupStatus,
} from './job-mapping.model';

export const JOB_MAPPING_FEATURE = 'jobMapping';

export interface Integration {
  readonly configuration: IntegrationConfiguration | null;
  readonly gatewayUrl: string;
  readonly credentialsExist: boolean;
}
export interface LatestImport {
  /** Null where there has been none. */
  readonly summary: JobMappingImportSummary | null;
}

export const rights = serverValue<readonly string[]>('Job mapping: rights');
export const configuration = serverValue<ConfigurationData>('Job mapping: configuration');
export const status = serverValue<SetupStatus>('Job mapping: status');
export const integration = serverValue<Integration>('Job mapping: integration');
export const latestImport = serverValue<LatestImport>('Job mapping: latest import');
/** Newest first, without the latest. */
export const earlierImports = serverValue<readonly JobMappingImportSummary[]>('Job mapping: earlier imports');
/** The one whose page is open. */
export const job = serverValue<JobDetail>('Job mapping: job');
export const jobs = pageCache<JobsQueryInfo, MappedJob>('Job mapping: jobs');
export const candidates = pageCache<CandidatesQueryInfo, JobMappingCandidate>('Job mapping: candidates');

export const JOB_MAPPING_REDUCERS = {
  rights: rights.reducer,
  configuration: configuration.reducer,
  status: status.reducer,
  integration: integration.reducer,
  latestImport: latestImport.reducer,
  earlierImports: earlierImports.reducer,
  job: job.reducer,
  jobs: jobs.reducer,
  candidates: candidates.reducer,
};

interface JobMappingState {
  readonly rights: RemoteValue<readonly string[]>;
  readonly configuration: RemoteValue<ConfigurationData>;
  readonly status: RemoteValue<SetupStatus>;
  readonly integration: RemoteValue<Integration>;
  readonly latestImport: RemoteValue<LatestImport>;
  readonly earlierImports: RemoteValue<readonly JobMappingImportSummary[]>;
  readonly job: RemoteValue<JobDetail>;
  readonly jobs: PaginatedDataCache<JobsQueryInfo, MappedJob>;
  readonly candidates: PaginatedDataCache<CandidatesQueryInfo, JobMappingCandidate>;
}
const selectState = createFeatureSelector<JobMappingState>(JOB_MAPPING_FEATURE);
export const selectRights = createSelector(selectState, (state) => state.rights);
export const selectConfiguration = createSelector(selectState, (state) => state.configuration);
export const selectStatus = createSelector(selectState, (state) => state.status);
export const selectIntegration = createSelector(selectState, (state) => state.integration);
export const selectLatestImport = createSelector(selectState, (state) => state.latestImport);
export const selectEarlierImports = createSelector(selectState, (state) => state.earlierImports);
export const selectJob = createSelector(selectState, (state) => state.job);
export const selectJobs = createSelector(selectState, (state) => state.jobs);
export const selectCandidates = createSelector(selectState, (state) => state.candidates);
export const selectIsImporting = createSelector(
  selectLatestImport,
  ({ value }) => value?.summary?.importStatus === 'inProgress',
);

export const SaveConfiguration = createAction(
  '[Job mapping] Save Configuration',
  props<{ payload: ConfigurationDto }>(),
);
export const SaveIntegration = createAction(
  '[Job mapping] Save Integration',
  props<{ payload: IntegrationConfiguration }>(),
);
export const SaveRelationship = createAction(
  '[Job mapping] Save Relationship',
  props<{
    payload: {
      readonly jobId: string;
      /** Null takes the mapping away. */
      readonly secondaryJobId: string | null;
      readonly jobRelationshipId: string | null;
    };
  }>(),
);
export const AcknowledgeImport = createAction(
  '[Job mapping] Acknowledge Import',
  props<{ payload: { readonly importId: string } }>(),
);
/** A file was accepted, or the page was opened: the server works by itself. */
export const FollowImport = createAction('[Job mapping] Follow Import');
