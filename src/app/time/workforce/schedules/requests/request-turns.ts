import { WfmApprovalStage, WfmRequestStatus } from '../schedules';
import { ScheduleChangeRequest, ShiftRequestApproval } from '../shift-request.records';

/** Who looks at requests, and where they stand. */
export interface RequestViewer {
  /** The ids of the teams that the viewer manages. */
  readonly teamManagerships: readonly string[];
  readonly isManagerApprovalRequired: boolean;
  /** Of the schedule's team. */
  readonly timezone: string;
}

type Turn = 'waitingOnYou' | 'waitingOnManagers' | 'waitingOnOthers' | 'completed';
interface Entry {
  readonly approval: ShiftRequestApproval;
  readonly request: ScheduleChangeRequest;
}

const isPending = ({ status }: { readonly status: string }): boolean => status === WfmRequestStatus.PENDING;

/** Whose turn it is, seen by this persona. */
export function turnOf(
  request: ScheduleChangeRequest,
  personaId: string | null,
  teamManagerships: readonly string[],
): Turn {
  if (!isPending(request)) return 'completed';
  const { stage, submitter, changes, scheduleTeam } = request;
  if (stage === WfmApprovalStage.MANAGER) {
    return teamManagerships.includes(scheduleTeam.id) ? 'waitingOnManagers' : 'waitingOnOthers';
  }
  const next = stage === WfmApprovalStage.SUBMITTER ? submitter : changes[0]?.to;
  return personaId !== null && next?.id === personaId ? 'waitingOnYou' : 'waitingOnOthers';
}

/** Each request once, with the step that waits, or else its last one. */
export function requestTurns(
  approvals: readonly ShiftRequestApproval[],
  requests: Readonly<Record<string, ScheduleChangeRequest>>,
  personaId: string | null,
  teamManagerships: readonly string[],
): Readonly<Record<Turn, readonly Entry[]>> {
  const turns: Record<Turn, Entry[]> = {
    waitingOnYou: [],
    waitingOnManagers: [],
    waitingOnOthers: [],
    completed: [],
  };
  for (const id of new Set(approvals.map(({ request }) => request.id))) {
    const steps = approvals.filter(({ request }) => request.id === id);
    const approval = steps.find(isPending) ?? steps[0];
    const request = requests[id];
    if (approval && request) turns[turnOf(request, personaId, teamManagerships)].push({ approval, request });
  }
  return turns;
}
