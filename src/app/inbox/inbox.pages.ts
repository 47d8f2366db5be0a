import { PENDING_REQUESTS_PAGE } from '../core/changes/pending-requests-page';
import { FeatureFlagDirectory as flag } from '../core/flags/feature-flag-directory';
import { PageMetadata } from '../core/pages/page-metadata';

export const INBOX_PAGES = [
  { id: PENDING_REQUESTS_PAGE, route: 'inbox/pending', featureFlags: { required: [flag.INBOX_COUNTS_PELLIX] } },
] as const satisfies readonly PageMetadata[];
