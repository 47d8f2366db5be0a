import { named } from '../shared/domain/named';

export const WfmShiftRequestType = named('FILL_IN', 'SWAP', 'GIVE_TO_UNASSIGNED');
/** What an employee can ask for, in the order in which it is offered. */
export const WfmShiftChangeTypeOption = {
  FILL_IN: { key: 'FILL_IN', value: WfmShiftRequestType.FILL_IN, label: 'wfm.sched.domain.shiftRequest.type.fillIn' },
  SWAP: { key: 'SWAP', value: WfmShiftRequestType.SWAP, label: 'wfm.sched.domain.shiftRequest.type.swap' },
  GIVE_TO_UNASSIGNED: {
    key: 'GIVE_TO_UNASSIGNED',
    value: WfmShiftRequestType.GIVE_TO_UNASSIGNED,
    label: 'wfm.sched.domain.shiftRequest.type.giveToUnassigned',
  },
} as const;
export const WfmShiftSwapType = named('SELECT_EMPLOYEES');
export const WfmRequestStatus = named('PENDING');
export const WfmApprovalStage = named('SUBMITTER', 'RECEIVER', 'MANAGER');
/** Whose turn it is with a pending request. */
export const WfmRequestParty = named('MYSELF', 'OTHERS');
export const WfmScheduleStatus = named('DRAFT', 'INREVISION', 'POSTED');
export const WfmScheduleMetric = named('COST', 'COVERAGE', 'TARGET_HOURS');
export const WfmScheduleCopyType = named('SCHEDULE', 'WORKLOAD', 'WORKLOAD_SCHEDULE');
