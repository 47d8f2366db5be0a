/*
 * Turns time-off requests into inbox entries, and the decisions taken there into new statuses.
 * addToInbox gets a function that picks a viewer's own requests and those of people they lead, and
 * entryOf builds each entry with the actions open to that viewer. act writes to the same
 * `requests` array the book reads, so an approved request becomes usage when a balance is next
 * worked out.
 */
import { problem } from '../../frame/answer';
import type { World } from '../../frame/world';
import { addToInbox, completeId, dayText, type InboxAction, type InboxEntry, nameOf } from '../../inbox/inbox-items';
import { leads } from '../../workforce';
import type { TimeOffBook } from './workforce-time-off-book';
import { OPEN, type TimeOffRequest } from './workforce-time-off-policies';

/** Where requests are decided: in the inbox of whoever leads the person, and of the person. */
export function decideInInbox(world: World, { requests }: TimeOffBook): void {
  /** Its own pages lead to the request in the inbox, where it is decided. */
  const entryOf = (known: TimeOffRequest, viewer: string): InboxEntry => {
    const { id, persona, policy: kind, startDate, endDate, duration, status, comment } = known;
    const { eeId } = persona.employee;
    const isOwn = viewer === eeId;
    const source = 'WFM_TOA';
    const approve = { code: 'APPROVE', name: 'Approve', source };
    const deny = { code: 'DENY', name: 'Decline', source, commentRequired: true };
    const cancel = { code: 'SUBMIT_CANCELLATION', name: 'Cancel', source };
    const isPending = status === 'PENDING_APPROVAL';
    const change = { code: 'EDIT', name: 'Change', source, custom: true };
    // The owner may change a request while it is pending, and cancel it while pending or approved;
    // somebody who leads them may decide on it only while it is pending.
    const ofOwner = [...(isPending ? [change] : []), ...(OPEN.includes(status) ? [cancel] : [])];
    const actions: readonly InboxAction[] = isOwn ? ofOwner : isPending ? [approve, deny] : [];
    const next: Readonly<Record<string, string>> = {
      APPROVE: 'APPROVED',
      DENY: 'DECLINED',
      SUBMIT_CANCELLATION: 'CANCELLED',
    };
    const field = (name: string, newValue: string) => ({ id: name, name, type: 'Text', oldValue: '', newValue });
    return {
      id: `wfm/timeOff/${persona.componentCompany.coId}/${id}`,
      source,
      status: null,
      modified: known.requestDate,
      details: () => ({
        forEmployeeId: completeId(eeId),
        forEmployeeName: nameOf(eeId),
        description: `Time off: ${kind.name}`,
        initiatorComments: comment,
        currentApprovers: [],
        history: [],
        changeGroups: [
          {
            name: 'Request',
            changes: [
              field('First day', dayText(startDate)),
              field('Last day', dayText(endDate)),
              field(kind.accrualUnit === 'DAYS' ? 'Days' : 'Hours', String(duration)),
            ],
          },
        ],
        actions,
      }),
      act: (code, comments) => {
        // Looked up among the actions this viewer was given: an entry built after the decision no
        // longer has APPROVE, so that code gives 409.
        const action = actions.find((one) => one.code === code);
        const at = requests.findIndex((one) => one.id === id);
        if (!action) throw problem(409, 'This was decided before');
        if (action.commentRequired && !comments) throw problem(400, 'The comment is missing');
        // Requests are readonly, so a copy with the new status takes the old one's place in the
        // array, where bookingsOf and balanceOf find it.
        requests[at] = { ...known, status: next[code]! };
      },
    };
  };
  addToInbox(world, 'workforce', (eeid) =>
    requests
      .filter(({ persona: { employee } }) => employee.eeId === eeid || leads(eeid, employee.eeId))
      .map((request) => entryOf(request, eeid)),
  );
}
