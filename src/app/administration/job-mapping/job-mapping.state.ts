import { createAction, createFeatureSelector, createSelector, props } from '@ngrx/store';
import { PaginatedDataCache, pageCache } from '../shared/page-cache';
import {
  CandidatesQueryInfo,
  ConfigurationDto,
  IntegrationConfiguration,
  JobMappingCandidate,
  JobsQueryInfo,
  MappedJob,
} from './job-mapping.model';

export const JOB_MAPPING_FEATURE = 'jobMapping';

export const jobs = pageCache<JobsQueryInfo, MappedJob>('Job mapping: jobs');
export const candidates = pageCache<CandidatesQueryInfo, JobMappingCandidate>('Job mapping: candidates');

export const JOB_MAPPING_REDUCERS = { jobs: jobs.reducer, candidates: candidates.reducer };

interface JobMappingState {
  readonly jobs: PaginatedDataCache<JobsQueryInfo, MappedJob>;
  readonly candidates: PaginatedDataCache<CandidatesQueryInfo, JobMappingCandidate>;
}
const selectState = createFeatureSelector<JobMappingState>(JOB_MAPPING_FEATURE);
export const selectJobs = createSelector(selectState, (state) => state.jobs);
export const selectCandidates = createSelector(selectState, (state) => state.candidates);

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
