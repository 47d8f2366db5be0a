import { PageMetadata } from '../../core/pages/page-metadata';

export const JOB_MAPPING_PAGES = [] as const satisfies readonly PageMetadata[];
