import { named } from './named';

export const WfmShiftRequestType = named('FILL_IN', 'SWAP', 'GIVE_TO_UNASSIGNED');
export const WfmShiftSwapType = named('SELECT_EMPLOYEES');
export const WfmRequestStatus = named('PENDING');
export const WfmApprovalStage = named('SUBMITTER', 'RECEIVER', 'MANAGER');
/** Whose turn it is with a pending request. */
export const WfmRequestParty = named('MYSELF', 'OTHERS');
export const WfmScheduleStatus = named('DRAFT', 'INREVISION', 'POSTED');
export const WfmScheduleMetric = named('COST', 'COVERAGE', 'TARGET_HOURS');
export const WfmScheduleCopyType = named('SCHEDULE', 'WORKLOAD', 'WORKLOAD_SCHEDULE');
