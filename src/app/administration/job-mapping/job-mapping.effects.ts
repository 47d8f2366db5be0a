import { Injectable, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { filter, map, merge, mergeMap, pairwise, switchMap, tap } from 'rxjs';
import { Changes } from '../../core/changes/changes.service';
import { Poller } from '../../core/http/poll';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { paramsOf } from '../../core/navigation/params-of';
import { readsPages } from '../shared/page-cache';
import { JobMappingData } from './job-mapping-data.service';
import { ImportJobMappingService } from './import-job-mapping.service';
import { JobSortField, JobType, JobsQueryInfo } from './job-mapping.model';
import {
  INTEGRATION_CONFIGURATION_PAGE,
  JOB_MAPPING_CONFIGURATION_PAGE,
  JOB_RELATIONSHIP_IMPORT_PAGE,
  MAPPED_JOBS_PAGE,
  MAP_JOB_PAGE,
} from './job-mapping.pages';
import * as state from './job-mapping.state';
import { JobApiService, JobRelationshipApiService } from './jobs-api';
import { ConfigurationApiService, IntegrationConfigurationApiService } from './setup-api';

/** What the list begins with, and what another tab brings back. */
export const FIRST_JOBS: JobsQueryInfo = {
  jobTypeCode: JobType.HALVO,
  pageNumber: 1,
  perPageCount: 10,
  searchValue: '',
  sortField: JobSortField.DEFAULT,
  sortOrder: 'ASC',
};
const SETUP_PAGES = [MAPPED_JOBS_PAGE, MAP_JOB_PAGE, JOB_MAPPING_CONFIGURATION_PAGE, JOB_RELATIONSHIP_IMPORT_PAGE];
const IMPORT_PAUSE = 5_000;

@Injectable()
export class JobMappingEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly data = inject(JobMappingData);
  private readonly changes = inject(Changes);
  private readonly poller = inject(Poller);
  private readonly configurations = inject(ConfigurationApiService);
  private readonly integrations = inject(IntegrationConfigurationApiService);
  private readonly imports = inject(ImportJobMappingService);
  private readonly jobs = inject(JobApiService);
  private readonly relationships = inject(JobRelationshipApiService);

  readonly readJobs$ = readsPages(state.jobs, state.selectJobs, (query) => this.jobs.getJobs(query));
  readonly readCandidates$ = readsPages(state.candidates, state.selectCandidates, (query) =>
    this.jobs.getJobMappingCandidates(query),
  );
  /** Another administrator may have completed the setup meanwhile. */
  readonly loadSetup$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage(SETUP_PAGES),
        tap(() => {
          this.data.want('rights');
          this.loadSetup();
        }),
      ),
    { dispatch: false },
  );
  readonly loadEarlierImports$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage(JOB_RELATIONSHIP_IMPORT_PAGE),
        tap(() => this.data.load('earlierImports')),
      ),
    { dispatch: false },
  );
  readonly loadIntegration$ = createEffect(
    () =>
      this.actions$.pipe(
        navigatedToPage(INTEGRATION_CONFIGURATION_PAGE),
        tap(() => {
          this.data.want('rights');
          this.data.load('integration');
        }),
      ),
    { dispatch: false },
  );
  /** Whoever comes back finds the list where it was left. */
  readonly showJobs$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(MAPPED_JOBS_PAGE),
      concatLatestFrom(() => this.store.select(state.selectJobs)),
      map(([, { query }]) => state.jobs.show({ payload: query ?? FIRST_JOBS })),
    ),
  );
  readonly showJob$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(MAP_JOB_PAGE),
      map(paramsOf({ jobId: String, candidateJobTypeId: String })),
      tap(({ jobId }) => this.data.load('job', jobId)),
      map(({ jobId, candidateJobTypeId }) =>
        state.candidates.show({
          payload: {
            jobId,
            candidateJobTypeCode: JobType.codeFromId(candidateJobTypeId),
            pageNumber: 1,
            perPageCount: 5,
            searchValue: '',
            sortField: JobSortField.DISPLAY_VALUE,
            sortOrder: 'ASC',
          },
        }),
      ),
    ),
  );

  readonly followImport$ = createEffect(
    () =>
      merge(
        this.actions$.pipe(navigatedToPage([MAPPED_JOBS_PAGE, JOB_RELATIONSHIP_IMPORT_PAGE])),
        this.actions$.pipe(ofType(state.FollowImport)),
      ).pipe(
        switchMap(() =>
          this.poller.follow({
            read: () => this.imports.getLatestImportStatus(),
            // somebody else may begin one at any time
            until: () => false,
            pause: IMPORT_PAUSE,
            limit: Infinity,
          }),
        ),
        tap((summary) => this.data.put('latestImport', [], { summary })),
      ),
    { dispatch: false },
  );
  readonly refreshImported$ = createEffect(() =>
    toObservable(this.data.isImporting).pipe(
      pairwise(),
      filter(([wasImporting, isImporting]) => wasImporting && !isImporting),
      mergeMap(() => [state.jobs.invalidate(), state.candidates.invalidate()]),
    ),
  );

  readonly saveConfiguration$ = this.changes.on(state.SaveConfiguration, ({ payload }) => ({
    send: () => this.configurations.addConfiguration(payload),
    saved: 'vemp.job.configurationSaved',
    refused: 'vemp.job.couldNotSubmitConfig',
    lookAt: 'vemp.job.configuration',
    loadAnew: () => {
      this.loadSetup();
      return [state.jobs.invalidate()];
    },
  }));
  readonly saveIntegration$ = this.changes.on(state.SaveIntegration, ({ payload }) => ({
    send: () => this.integrations.addIntegrationConfiguration(payload),
    saved: 'vemp.job.submitConfigSuccess',
    refused: 'vemp.job.couldNotSubmitApiConfigError',
    lookAt: 'vemp.businessStructure.apiSettings.title',
    loadAnew: () => {
      this.data.load('integration');
      this.data.load('status');
      // the list may have come before there was anything in it
      return [state.jobs.invalidate()];
    },
  }));
  readonly saveRelationship$ = this.changes.on(
    state.SaveRelationship,
    ({ payload: { jobId, secondaryJobId, jobRelationshipId } }) => ({
      send: () =>
        secondaryJobId === null && jobRelationshipId !== null
          ? this.relationships.delete(jobRelationshipId)
          : this.relationships.upsert(jobId, secondaryJobId ?? '', jobRelationshipId),
      saved: 'vemp.job.mappingSaved',
      refused: 'vemp.common.error.jobMappingSubmitError',
      lookAt: 'vemp.job.jobRelationships',
      loadAnew: () => [state.jobs.invalidate(), state.candidates.invalidate()],
    }),
  );
  readonly acknowledgeImport$ = this.changes.on(state.AcknowledgeImport, ({ payload }) => ({
    send: () => this.imports.updateAcknowledge(payload),
    refused: 'vemp.job.import.notDismissed',
    lookAt: 'vemp.job.import.header',
    loadAnew: () => [state.FollowImport()],
  }));

  private loadSetup(): void {
    this.data.load('configuration');
    this.data.load('status');
  }
}
