import { PageMetadata } from '../../core/pages/page-metadata';

export const STRUCTURE_PAGES = [] as const satisfies readonly PageMetadata[];
