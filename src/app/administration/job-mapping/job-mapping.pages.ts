import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { AppKind, MenuEntry } from '../../core/pages/menu-entry';
import { PageMetadata } from '../../core/pages/page-metadata';

export const MAPPED_JOBS_PAGE = 'MappedJobsPage';
export const MAP_JOB_PAGE = 'MapJobPage';
export const JOB_MAPPING_CONFIGURATION_PAGE = 'JobMappingConfigurationPage';
export const JOB_RELATIONSHIP_IMPORT_PAGE = 'JobRelationshipImportPage';
export const INTEGRATION_CONFIGURATION_PAGE = 'IntegrationConfigurationPage';

const featureFlags = { required: [flag.JOB_MAPPING_ADMIN] };

export const JOB_MAPPING_PAGES = [
  {
    id: MAPPED_JOBS_PAGE,
    route: 'bss-hub/jobs',
    featureFlags,
    label: { translationKey: 'vemp.job.jobRelationships' },
    icon: 'git-compare-outline',
    searchable: true,
  },
  {
    id: MAP_JOB_PAGE,
    route: 'bss-hub/jobs/:jobId/job-relationship/:candidateJobTypeId',
    featureFlags,
    hub: MAPPED_JOBS_PAGE,
  },
  {
    id: JOB_MAPPING_CONFIGURATION_PAGE,
    route: 'bss-hub/configuration',
    featureFlags,
    label: { translationKey: 'vemp.job.configuration' },
    icon: 'options-outline',
    searchable: true,
  },
  { id: JOB_RELATIONSHIP_IMPORT_PAGE, route: 'bss-hub/import', featureFlags, hub: MAPPED_JOBS_PAGE },
  {
    id: INTEGRATION_CONFIGURATION_PAGE,
    route: 'bss-hub/integration',
    featureFlags,
    label: { translationKey: 'vemp.businessStructure.apiSettings.title' },
    icon: 'link-outline',
    searchable: true,
  },
] as const satisfies readonly PageMetadata[];

const GROUP = 'jobRelationships';
const row = (pageId: string, translationKey: string, icon: string): MenuEntry => ({
  id: pageId,
  parentId: GROUP,
  pageId,
  tags: [AppKind.Pellix],
  label: { translationKey },
  icon,
});

export const JOB_MAPPING_MENU: readonly MenuEntry[] = [
  {
    id: GROUP,
    tags: [AppKind.Pellix],
    label: { translationKey: 'vemp.job.jobRelationships' },
    icon: 'git-compare-outline',
  },
  row(MAPPED_JOBS_PAGE, 'vemp.job.mappedJobs', 'list-outline'),
  row(JOB_MAPPING_CONFIGURATION_PAGE, 'vemp.job.configuration', 'options-outline'),
  row(INTEGRATION_CONFIGURATION_PAGE, 'vemp.businessStructure.apiSettings.title', 'link-outline'),
];
