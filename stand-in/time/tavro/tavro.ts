/*
 * Answers the gateway requests of a time clock from memory, for the two people in the user list.
 * Punches sit in one map per call of `routes`, keyed by eeid, with the newest first in each list.
 * The handlers for punches, schedule, setup and employee first go through `own`, which turns
 * strangers away and makes the list on first use. A new punch takes its number and its direction
 * from that same list, so its order and length matter. Groups and their links are fixed data and
 * need no user check here.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { PLANT, isAtPlant } from '../work-place';

/**
 * `punch` and `workDate` are the plant's wall time as text without an offset; `workDate` is the
 * first ten characters of `punch`.
 */
interface Punch {
  readonly id: string;
  readonly punch: string;
  readonly timeFormat: string;
  readonly punchType: 'In' | 'Out';
  readonly workDate: string;
  readonly laborMetrics: readonly { readonly value: string; readonly type: string }[];
  readonly gpsCoordinates: string | null;
}

/** Who punches with this product. */
const TAVRO_USERS = ['100311', '200087'];

const groups = [
  { groupNumber: 1, groupName: 'Department', values: ['Planning', 'Packaging', 'Receiving', 'Quality', 'Shipping'] },
  {
    groupNumber: 2,
    groupName: 'Line',
    values: Array.from({ length: 43 }, (_, at) => `Line ${String(at + 1).padStart(2, '0')}`),
  },
];

/** What the clock on the plant's wall shows, wherever this stand-in runs. */
const wall = (date: Date): string => date.toLocaleString('sv-SE', { timeZone: 'America/Toronto' }).replace(' ', 'T');

/** The in-house time clock "Tavro". Refusals come with status 200 and a return status. */
export const tavro: Area = {
  // Uses the same list as `own`, so the flag is on for exactly those whom the routes let in.
  flags: ({ eeid }) => ({ TAVRO_MYSELF_PUNCH_VIEW: TAVRO_USERS.includes(eeid) }),
  routes: ({ clock }) => {
    const punches = new Map<string, Punch[]>();
    // Returns the stored array itself, not a copy, so what a handler adds to it stays. The first
    // call for 100311 fills in four earlier punches, dated back from the clock at that moment; the
    // other user starts with none.
    const own = ({ user }: SignedInRequest): Punch[] => {
      if (!TAVRO_USERS.includes(user.eeid)) throw problem(403, 'Not a user of this time clock');
      const known = punches.get(user.eeid) ?? (user.eeid === '100311' ? firstPunches(clock.now()) : []);
      punches.set(user.eeid, known);
      return known;
    };
    const answer = (responses: unknown) => ({ returnStatus: 0, responses });
    return [
      onGateway('GET /api/v2/tavro/punches', (request) => answer(own(request))),
      onGateway('GET /api/v1/tavro/employeeschedule', (request) => {
        // Called for its refusal; the list it returns isn't needed.
        own(request);
        return answer({ isDevicePunchAllowed: true, currentTime: wall(clock.now()) });
      }),
      onGateway('GET /api/v2/tavro/employee-setup-summary', (request) => {
        own(request);
        return answer({ isTransferAllowed: true });
      }),
      onGateway('GET /api/v2/tavro/active-employee', (request) => {
        own(request);
        return answer({ empId: `T${request.user.eeid}`, isActive: true });
      }),
      onGateway('GET /api/v1/tavro/transfergroups', () =>
        answer({ transferGroups: groups.map(({ groupNumber, groupName }) => ({ groupNumber, groupName })) }),
      ),
      onGateway('GET /api/v2/tavro/group-linkage-settings', () =>
        answer({ isGroupLinkageEnabled: true, links: [{ groupNumber: 2, primaryGroupNumber: 1 }] }),
      ),
      onGateway('GET /api/v1/tavro/getEmpIdByEeid', ({ query }) => ({ empId: `T${query.get('eeid')}` })),
      onGateway('POST /api/v2/tavro/employee-groups', ({ body }) => {
        const { groupNumber, optionSearch, page, pageSize, groupLinkage } = body as {
          groupNumber: number;
          optionSearch: string | null;
          page: number;
          pageSize: number;
          groupLinkage: { selectedPrimaryGroupOption: string } | null;
        };
        const all = groups.find((group) => group.groupNumber === groupNumber)?.values ?? [];
        // a department has half of the lines
        const linked = groupLinkage
          ? all.filter((_, at) => at % 2 === groupLinkage.selectedPrimaryGroupOption.length % 2)
          : all;
        // Searches before paging, so pages count only the hits. Pages start at 1: of 43 hits at 20
        // a page, page 3 holds the last 3, and page 4 is empty.
        const found = linked.filter((value) => value.toLowerCase().includes((optionSearch ?? '').toLowerCase()));
        return answer(
          found
            .slice((page - 1) * pageSize, page * pageSize)
            .map((value) => ({ id: value, code: value, description: value })),
        );
      }),
      onGateway('POST /api/v1/tavro/punch', (request) => {
        const all = own(request);
        const body = request.body as {
          gpsLatitudeCoordinate: number | null;
          gpsLongitudeCoordinate: number | null;
          groups: readonly { groupName: string; code?: string }[];
          isTransfer: boolean;
        };
        const [latitude, longitude] = [body.gpsLatitudeCoordinate, body.gpsLongitudeCoordinate];
        // The position is judged before the transfer, and the first refusal wins. Nothing is
        // stored until all three checks have passed.
        if (latitude === null || longitude === null) return { returnStatus: 5, responses: null };
        if (!isAtPlant(latitude, longitude)) return { returnStatus: 8, responses: null };
        // In a transfer each group sent needs a code. A plain punch may leave codes out, and they
        // are then kept as empty text.
        if (body.isTransfer && body.groups.some(({ code }) => !code)) return { returnStatus: 208, responses: null };
        const now = wall(clock.now());
        // The newest punch decides the direction: after an In comes an Out, and an empty list
        // starts with In. For 100311 the first new punch is P5 and an In, as the newest of the
        // four before it is an Out.
        const punch: Punch = {
          id: `P${all.length + 1}`,
          punch: now,
          timeFormat: 'h:mm tt',
          // a transfer goes on working
          punchType: body.isTransfer || all[0]?.punchType !== 'In' ? 'In' : 'Out',
          workDate: now.slice(0, 10),
          laborMetrics: body.groups.map(({ groupName, code }) => ({ value: code ?? '', type: groupName })),
          gpsCoordinates: `${latitude}, ${longitude}`,
        };
        // Goes to the front, because the next punch reads its direction from `all[0]`.
        all.unshift(punch);
        return answer(punch);
      }),
    ];
  },
};

/** Yesterday and the day before, from eight to half past four. */
function firstPunches(now: Date): Punch[] {
  // Counts the ids down so that the list is newest first: yesterday gives P4 (Out) and P3 (In),
  // the day before P2 and P1. The next id, length plus one, then follows on as P5.
  return [1, 2].flatMap((daysAgo, at) => {
    const workDate = wall(new Date(now.getTime() - daysAgo * 86_400_000)).slice(0, 10);
    const punch = (punchType: 'In' | 'Out', time: string, id: number): Punch => ({
      id: `P${id}`,
      punch: `${workDate}T${time}`,
      timeFormat: 'h:mm tt',
      punchType,
      workDate,
      laborMetrics: [{ value: 'Planning', type: 'Department' }],
      gpsCoordinates: `${PLANT.latitude}, ${PLANT.longitude}`,
    });
    return [punch('Out', '16:30:00', 4 - at * 2), punch('In', '08:00:00', 3 - at * 2)];
  });
}
