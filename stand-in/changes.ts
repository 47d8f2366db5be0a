import { findCompany } from './companies';
import { problem } from './frame/answer';
import { type Area, onGateway, type SignedInRequest } from './frame/area';
import type { World } from './frame/world';
import { managersOf } from './workforce';

/** What the company's rule says of one kind of change: its workflow job code, and whose data they are. */
interface Change {
  readonly eeid: string;
  readonly coid: string;
  readonly jobCode: string;
  readonly description: string;
  /** Carries it out, at once or when it is approved. */
  readonly apply: () => void;
}

export interface WaitingChange extends Change {
  readonly id: string;
  readonly modified: string;
}

const waiting = new WeakMap<World, WaitingChange[]>();
export const waitingChanges = (world: World): readonly WaitingChange[] => waiting.get(world) ?? [];

/** Takes an approved, denied or withdrawn change off the list. */
export function takeWaitingChange(world: World, id: string): WaitingChange | undefined {
  const all = waiting.get(world) ?? [];
  const index = all.findIndex((change) => change.id === id);
  return index < 0 ? undefined : all.splice(index, 1)[0];
}

const holds = (value: unknown, figure: number): boolean =>
  value === figure ||
  value === String(figure) ||
  (typeof value === 'object' && value !== null && Object.values(value).some((part) => holds(part, figure)));

/**
 * Ends a change as its company wants: Northlake Foods Inc. applies it, the Canadian company wants it approved. A change
 * that holds 13.13 breaks the server, and `POST /settings` with `changes` makes all of them end in one way.
 */
export function decideChange(world: World, request: SignedInRequest, change: Change) {
  const body = (request.body ?? {}) as { readonly approvers?: unknown };
  if (holds(body, 13.13)) throw problem(500, 'The payroll service failed');
  const approvers = Array.isArray(body.approvers) ? (body.approvers as unknown[]) : [];
  const byCompany = findCompany(change.coid)?.country === 'CAN' ? 'pending' : 'applied';
  const mode = world.settings.changes === 'by company' ? byCompany : world.settings.changes;
  if (mode === 'refused') return { status: 'Fail', messages: ['This change is not allowed.'] };
  if (mode === 'approvers first' && approvers.length === 0) {
    const candidates = managersOf(request.user.eeid).map(({ eeid, firstName, lastName }) => ({
      eeid,
      name: `${firstName} ${lastName}`,
    }));
    return { status: 'ApproversRequired', approvers: candidates };
  }
  if (mode === 'applied') {
    change.apply();
    return { status: 'Applied', messages: [] };
  }
  const all = waiting.get(world) ?? [];
  all.unshift({ ...change, id: `change-${all.length + 1}-${change.eeid}`, modified: world.clock.now().toISOString() });
  waiting.set(world, all);
  return { status: 'Pending', messages: [] };
}

export const changes: Area = {
  flags: () => ({ INBOX_COUNTS_PELLIX: true }),
  routes: (world) => {
    waiting.set(world, []);
    const asked = ({ query }: SignedInRequest): WaitingChange[] => {
      const jobCodes = query.get('jobCodes')?.split(',') ?? [];
      if (!query.get('eeid') || !jobCodes[0]) throw problem(400, 'eeid and jobCodes are missing');
      return waitingChanges(world).filter(
        ({ eeid, jobCode }) => eeid === query.get('eeid') && jobCodes.includes(jobCode),
      );
    };
    return [
      onGateway('GET /api/v1/inbox/pending-items/count', (request) => ({ count: asked(request).length })),
      onGateway('GET /api/v1/inbox/pending-items', (request) => ({
        items: asked(request).map(({ id, eeid, description, modified }) => ({
          _links: { self: { href: `${world.addresses.services.gateway}/api/v1/inbox/items/${id}` } },
          source: 'Pellix',
          eeid,
          description,
          modified,
        })),
        nextCursor: null,
      })),
    ];
  },
};
