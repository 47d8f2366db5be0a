import { PageMetadata } from '../../core/pages/page-metadata';

export const POSITION_PAGES = [] as const satisfies readonly PageMetadata[];
