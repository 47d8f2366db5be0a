import { HrsdRequestStatus } from './hrsd.records';

/** The words for the states in which a request is shown. */
export const STATUS_KEYS: Readonly<Partial<Record<HrsdRequestStatus, string>>> = {
  [HrsdRequestStatus.CREATED]: 'hrsd.new',
  [HrsdRequestStatus.OPENED]: 'hrsd.inProgress',
  [HrsdRequestStatus.PENDING]: 'hrsd.pending',
  [HrsdRequestStatus.DRAFT]: 'hrsd.draft',
};
