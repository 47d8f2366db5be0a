import { MY_PROFILE_FLAGS } from '../../core/employee-data/people/employee.model';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PageMetadata } from '../../core/pages/page-metadata';
import { PERSON_HUB_PAGE } from '../people.pages';

export const EMPLOYMENT_PAGE = 'EmploymentPage';
export const JOB_HISTORY_PAGE = 'JobHistoryPage';
export const JOB_HISTORY_DETAIL_PAGE = 'JobHistoryDetailPage';
export const EMPLOYMENT_HISTORY_PAGE = 'EmploymentHistoryPage';

const ofPerson = {
  featureFlags: { hasAny: [...MY_PROFILE_FLAGS, flag.CORE_CROSSLINK_TO_PROFILE] },
  hub: PERSON_HUB_PAGE,
};

export const EMPLOYMENT_PAGES = [
  { id: EMPLOYMENT_PAGE, route: 'person/:id/employment', ...ofPerson },
  { id: JOB_HISTORY_PAGE, route: 'person/:id/job-history/:recordId', ...ofPerson },
  { id: JOB_HISTORY_DETAIL_PAGE, route: 'person/:id/job-history/:recordId/details', ...ofPerson },
  { id: EMPLOYMENT_HISTORY_PAGE, route: 'person/:id/employment-history', ...ofPerson },
] as const satisfies readonly PageMetadata[];
