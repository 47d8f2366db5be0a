/*
 * Serves the inbox of the signed-in user: a count of open items, a paged list, the details of one
 * item and the actions on it. Two built-in sources, company messages and one purchase request,
 * register themselves while the routes are set up. Each request then asks inboxOf for freshly
 * built entries, in which the sources have mixed the answers given so far. An action goes the same
 * way: find the entry, let it record the answer, build the list again to learn the new status.
 * Answers live in maps inside the sources, so they last as long as the process at most.
 */
import { problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import type { World } from '../frame/world';
import { addToInbox, completeId, type InboxEntry, inboxOf, nameOf } from './inbox-items';

const ITEMS = '/api/v1/inbox/items/';
const DAY = 86_400_000;

interface Broadcast {
  readonly id: string;
  readonly subject: string;
  readonly body: string;
  readonly daysAgo: number;
  readonly needsConfirmation: boolean;
}
const BROADCASTS: readonly Broadcast[] = [
  {
    id: 'fire-drill',
    subject: 'Fire drill on Thursday',
    body: '<p>The alarm sounds on <b>Thursday at 10:00</b>. Leave the building by the nearest exit and meet at gate 3.</p><p>Plan of the exits: <a href="https://northlake.example/safety">northlake.example/safety</a>. Questions: <a href="mailto:safety@northlake.example">safety@northlake.example</a></p>',
    daysAgo: 1,
    needsConfirmation: true,
  },
  {
    id: 'canteen',
    subject: 'New opening hours of the canteen',
    body: '<p>From next month on the canteen is open from 7:00 to 15:30, on Fridays until 14:00.</p>',
    daysAgo: 6,
    needsConfirmation: false,
  },
];

/** What each user has answered to the messages of the company. */
function broadcastsOf(world: World): (eeid: string) => readonly InboxEntry[] {
  // Keyed by user and item, as in "100245 broadcast-canteen", because every user gets the same
  // messages but answers them separately.
  const answers = new Map<string, { readonly code: string; readonly at: string }>();
  const gateway = `${world.addresses.services.gateway}${ITEMS}`;
  return (eeid) =>
    BROADCASTS.map((one): InboxEntry => {
      const id = `broadcast-${one.id}`;
      const answer = answers.get(`${eeid} ${id}`);
      // Noon UTC of the day that lies daysAgo back: if today is 2024-05-10, a message with daysAgo
      // 1 gets 2024-05-09T12:00:00.000Z. Being relative to the clock, the messages don't grow old.
      const submittedAt = new Date(Date.parse(world.clock.today()) - one.daysAgo * DAY + DAY / 2).toISOString();
      const state = {
        acknowledgementRequested: one.needsConfirmation,
        acknowledged: answer?.code === 'ACKNOWLEDGE',
      };
      // The single code that this message accepts; details offers it and act compares with it.
      const [code, name] = one.needsConfirmation ? ['ACKNOWLEDGE', 'Confirm'] : ['ARCHIVE', 'Archive'];
      return {
        id,
        source: 'CommunityBroadcast',
        status: answer ? 'Done' : 'Todo',
        modified: answer?.at ?? submittedAt,
        additionalProperties: {
          ...state,
          subject: one.subject,
          body: one.body,
          dismissed: answer?.code === 'ARCHIVE',
        },
        // Works with the answer as it was when the entry was built, so an entry fetched before an
        // action still shows the old state.
        details: () => ({
          ...state,
          subject: one.subject,
          body: one.body,
          submittedAt,
          updatedAt: answer?.at ?? submittedAt,
          actions: answer ? [] : [{ code, name, _links: { self: { href: `${gateway}${id}/actions/${code}` } } }],
        }),
        act: (given) => {
          // A code that doesn't belong to this message ends in the same 409 as a second answer.
          if (answer || given !== code) throw problem(409, 'This was answered before');
          // The time of the answer becomes the modified date of the next build, which moves the
          // item up in the newest-first list.
          answers.set(`${eeid} ${id}`, { code, at: world.clock.now().toISOString() });
        },
      };
    });
}

/** Another product of the suite, which has no pages in the app: things that people need for their work. */
function purchasesOf({ clock }: World): (eeid: string) => readonly InboxEntry[] {
  // The item id is enough as a key here, since a single user gets this item.
  const decided = new Map<string, string>();
  return (eeid) => {
    if (eeid !== '100245') return [];
    const id = 'purchase-4711';
    const answer = decided.get(id);
    return [
      {
        id,
        source: 'UnifiedInbox',
        status: answer ? 'Done' : 'Todo',
        modified: new Date(Date.parse(clock.today()) - 3 * DAY).toISOString(),
        eeid: completeId('100311'),
        employeeName: nameOf('100311'),
        description: 'Purchase: safety shoes',
        // Once decided, the two decisions disappear and just the link to the browser remains.
        details: () => ({
          title: 'Safety shoes, size 38',
          originalReferenceId: id,
          sections: [
            {
              title: 'Purchase',
              type: 'values',
              rows: [
                { label: 'For', value: nameOf('100311') },
                { label: 'Price', value: '$ 118.00' },
                { label: 'Cost centre', value: 'Planning' },
              ],
            },
            { title: 'Accruals', type: 'accrualsvaluetable' },
            { title: 'Reason', type: 'text', text: 'The old pair is worn out.' },
            { title: 'Supplier', type: 'map' },
          ],
          actions: [
            ...(answer
              ? []
              : [
                  { code: 'APPROVE', label: 'Approve', isPrimary: true },
                  { code: 'DENY', label: 'Deny', isPrimary: true },
                ]),
            { code: 'Navigate', label: 'Open in the browser', url: 'https://northlake.example/purchases/4711' },
          ],
        }),
        act: (code) => {
          if (answer) throw problem(409, 'This was decided before');
          decided.set(id, code);
        },
      },
    ];
  };
}

/** One list of all that waits for a user, whichever product it comes from. */
export const inbox: Area = {
  flags: () => ({ UNIFIED_INBOX_API_ACTIONS: true }),
  routes: (world) => {
    // The order among products doesn't matter, because the sources are read at each request and
    // their entries sorted by date. A second source under the same name would replace the first.
    addToInbox(world, 'broadcasts', broadcastsOf(world));
    addToInbox(world, 'purchases', purchasesOf(world));

    // Searches the user's own entries alone, so somebody else's item gives the same 404 as an
    // unknown id. Entries whose status is null are found too, though no tab lists them.
    const found = ({ user }: SignedInRequest, id: string): InboxEntry => {
      const entry = inboxOf(world, user.eeid).find((one) => one.id === id);
      if (!entry) throw problem(404, 'No such item');
      return entry;
    };
    const hrefOf = ({ id }: InboxEntry) => `${world.addresses.services.gateway}${ITEMS}${id}`;
    // The link comes last, so it wins over a _links that rest may bring along.
    const linked = (entry: InboxEntry, rest: object) => ({ ...rest, _links: { self: { href: hrefOf(entry) } } });
    const act = (request: SignedInRequest, id: string, code: string, comments = '') => {
      const entry = found(request, id);
      if (!entry.act) throw problem(405, 'This is decided elsewhere');
      entry.act(code, comments, request);
      // Looks the item up again because entry still holds the status from before the action. An
      // item that has left the list, or has no status, counts as Done.
      return { status: inboxOf(world, request.user.eeid).find((one) => one.id === id)?.status ?? 'Done' };
    };
    return [
      onGateway('GET /api/v1/inbox/todo-count', ({ user }) => ({
        count: inboxOf(world, user.eeid).filter(({ status }) => status === 'Todo').length,
      })),
      onGateway('GET /api/v1/inbox/items', ({ query, user }) => {
        // Pages start at 1. A missing parameter becomes 0 and a word becomes NaN, and both are
        // refused below.
        const [page, limit] = [Number(query.get('page')), Number(query.get('limit'))];
        const status = query.get('status') ?? '';
        if (!page || !limit || !['Todo', 'Waiting', 'Done'].includes(status)) throw problem(400, 'status, page, limit');
        // Paging happens after the filter. The link of each row needs the whole entry, which is
        // fetched by its position: on page 2 with limit 20, row 3 of the slice is all[23]. With 41
        // entries that page has more to follow, with 40 it hasn't.
        const all = inboxOf(world, user.eeid).filter((one) => one.status === status);
        return {
          items: all
            .slice((page - 1) * limit, page * limit)
            .map(({ id: _id, status: _status, details: _details, act: _act, ...rest }, at) =>
              linked(all[(page - 1) * limit + at]!, rest),
            ),
          hasMore: all.length > page * limit,
          isPartialResult: false,
        };
      }),
      onGateway('POST /api/v1/inbox/items/unified-inbox-action/:id', (request) =>
        act(request, request.params['id']!, (request.body as { code?: string }).code ?? ''),
      ),
      onGateway('POST /api/v1/inbox/items/*', (request) => {
        // Splits "broadcast-canteen/actions/ARCHIVE" into the id and the code. When the path ends
        // in "/actions" the code has to come from the body. A path of another shape leaves the id
        // empty, which leads to the 404 in found.
        const [, id = '', inPath] =
          /^(.*)\/actions(?:\/(\w+))?$/.exec(decodeURI(request.path.split(ITEMS)[1] ?? '')) ?? [];
        // A code in the path takes precedence over one in the body, and the body may be absent.
        const { code, comments } = (request.body ?? {}) as { code?: string; comments?: string };
        return act(request, id, inPath ?? code ?? '', comments);
      }),
      onGateway('GET /api/v1/inbox/items/*', (request) => {
        const entry = found(request, decodeURI(request.path.split(ITEMS)[1] ?? ''));
        // Such an item can stand in the list and still have no details here.
        if (!entry.details) throw problem(404, 'This is shown elsewhere');
        return linked(entry, entry.details());
      }),
    ];
  },
};
