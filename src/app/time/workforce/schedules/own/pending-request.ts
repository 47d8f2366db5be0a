import { MemberOf } from '../../shared/domain/named';
import { WfmApprovalStage, WfmRequestParty, WfmRequestStatus } from '../schedules';
import { ScheduleDayPart } from '../schedule.records';
import { ScheduleChangeRequest } from '../shift-request.records';

export interface PendingRequest {
  readonly id: string;
  readonly party: MemberOf<typeof WfmRequestParty>;
}
type Times = Pick<ScheduleDayPart, 'startTime' | 'endTime'>;

const { MYSELF, OTHERS } = WfmRequestParty;
const PARTIES: Readonly<Record<string, PendingRequest['party'] | undefined>> = {
  [WfmApprovalStage.MANAGER]: OTHERS,
  [WfmApprovalStage.RECEIVER]: OTHERS,
  [WfmApprovalStage.SUBMITTER]: MYSELF,
};

/** What the employee has asked for this shift and is still open, and whose turn it is. */
export function pendingRequestOf(
  { startTime, endTime }: Times,
  requests: Readonly<Record<string, ScheduleChangeRequest>> | null,
  personaId: string | null,
): PendingRequest | null {
  const request = Object.values(requests ?? {}).find(({ status, changes: [change] }) => {
    const part = change?.scheduleDayPart;
    // coworkers may work at the same time, and ask for a change of theirs
    const isOwn = change?.from.id === personaId;
    return status === WfmRequestStatus.PENDING && isOwn && part?.startTime === startTime && part.endTime === endTime;
  });
  const party = request && PARTIES[request.stage];
  return party ? { id: request.id, party } : null;
}
