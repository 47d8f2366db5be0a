import { Routes } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideSlices } from '../../core/app-state/feature-slices';
import { FEATURE_FLAGS_DATA } from '../../core/flags/feature-flags-data.service';
import { provideReads } from '../../core/lists/remote-reads';
import { pageRoutes } from '../../core/pages/app-area';
import { JobMappingFeatureFlagsDataService } from './job-mapping-feature-flags-data.service';
import { JobMappingEffects } from './job-mapping.effects';
import { JOB_MAPPING_PAGES } from './job-mapping.pages';
import { JOB_MAPPING_FEATURE, JOB_MAPPING_REDUCERS } from './job-mapping.state';

export const JOB_MAPPING_ROUTES: Routes = [
  {
    path: '',
    providers: [
      provideReads(JOB_MAPPING_FEATURE),
      provideSlices(JOB_MAPPING_FEATURE, JOB_MAPPING_REDUCERS),
      provideEffects(JobMappingEffects),
      { provide: FEATURE_FLAGS_DATA, useClass: JobMappingFeatureFlagsDataService },
    ],
    children: pageRoutes(JOB_MAPPING_PAGES, {
      MappedJobsPage: () => import('./jobs/mapped-jobs.page').then((module) => module.MappedJobsPageComponent),
      MapJobPage: () => import('./jobs/map-job.page').then((module) => module.MapJobPageComponent),
      JobMappingConfigurationPage: () =>
        import('./configuration/job-mapping-configuration.page').then(
          (module) => module.JobMappingConfigurationPageComponent,
        ),
      JobRelationshipImportPage: () =>
        import('./import/job-relationship-import.page').then((module) => module.JobRelationshipImportPageComponent),
      IntegrationConfigurationPage: () =>
        import('./integration/integration-configuration.page').then(
          (module) => module.IntegrationConfigurationPageComponent,
        ),
    }),
  },
];
