/*
 * Handles time off from asking to deciding: the manager asks for and cancels days of their own and
 * decides on those of the team. All requests sit in one array per world, which the routes, the
 * inbox and the balances read, so a change of a day's status shows in each of them at once. A day
 * begins as PENDING and ends approved or rejected; taking back an approved day starts a second
 * round with the CANCEL_ statuses. What a user may not do for a plain reason comes back as
 * messages, while malformed or foreign requests throw a problem.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { wrongWith } from '../../frame/shape';
import { addToInbox } from '../../inbox/inbox-items';
import { balancesAfter, payHistory, yearToDate } from '../../pay/payroll';
import { findEmployee } from '../../workforce';
import { ownAtSelmo, rowsOf } from './selmo';
import { SELMO_MANAGER, type SelmoPerson, TEAMS, everybodyAtSelmo, lookupOf, selmoManager } from './selmo-people';
import { type Day, REASONS, type Request, TYPES, firstRequests, hoursOf, showRequests } from './selmo-requests';

/**
 * The statuses that still wait for a decision.
 */
const OPEN = ['PENDING', 'CANCEL_PENDING'];
/** Who works for a contractor has no pay here that would earn them days. */
const OF_CONTRACTORS = [{ name: 'Vacation', amount: 40, type: 'Hours' }];

/**
 * Days are kept as bare dates, which makes them easy to compare, and get their midnight only on
 * the way out. A missing date stays null.
 */
const stamped = (day: string | null | undefined): string | null => (day ? `${day}T00:00:00.000Z` : null);
/**
 * Builds new day objects, so the stored ones keep their bare dates. The person is left out.
 */
const toDto = ({ id, days }: Request) => ({
  id,
  days: days.map((day) => ({
    ...day,
    date: stamped(day.date),
    submittedDate: stamped(day.submittedDate),
    conclusionDate: stamped(day.conclusionDate),
  })),
});
/**
 * Given back as an ordinary answer, not thrown; an empty list of messages, as in accepted, means
 * success.
 */
const refuse = (text: string, day?: string) => ({
  messages: [{ error: true, text: day ? `Date: ${day} Message: ${text}` : text }],
});
const accepted = { messages: [] };

/** Time off of the in-house product "Selmo": what is approved is booked on the day on which it is taken. */
export const selmoTimeOff: Area = {
  flags: ({ eeid }) => ({
    SELMO_MYSELF_TIME_OFF_VIEW: eeid === SELMO_MANAGER,
    SELMO_TEAM_VIEW: eeid === SELMO_MANAGER,
  }),
  routes: (world) => {
    const { clock } = world;
    // showRequests gets this same array, so new requests are put into it in place and the array
    // isn't replaced.
    const all = firstRequests(clock.today());
    showRequests(world, all);
    const own = () => all.filter(({ person }) => person === selmoManager);
    const ofTeam = () => all.filter(({ person }) => person !== selmoManager);
    const path = (rest: string) => `/api/v1/selmo/time-off/${rest}`;

    /** As it will stand on that day; the pay that is still to come isn't counted. */
    const balancesOf = (person: SelmoPerson, day: string) => {
      // People without an eeid, and employees without any pay history, fall back to
      // OF_CONTRACTORS.
      const employee = person.eeid ? findEmployee(person.eeid) : undefined;
      const [newest, ...older] = employee ? payHistory(employee, clock.today(), 24) : [];
      const saved = newest ? balancesAfter(yearToDate([newest, ...older], newest)) : OF_CONTRACTORS;
      return saved.map(({ name, amount, type }) => {
        // Only approved days of this type count, up to and including the given day and within the
        // clock's current year. With 40 hours saved, one approved 8-hour day before that day and
        // one after it, 32 are left. Days still pending take nothing off.
        const taken = all
          .filter((request) => request.person === person)
          .flatMap(({ days }) => days)
          .filter(({ status, date, type: { locName } }) => status === 'APPROVED' && locName === name && date <= day)
          .filter(({ date }) => date.slice(0, 4) === clock.today().slice(0, 4))
          .reduce((sum, one) => sum + hoursOf(one), 0);
        return {
          balName: name,
          currentValue: amount - taken,
          baltypName: type === 'Hours' ? 'HOURS' : 'DOLLARS',
          yeBalance: type === 'Hours' ? amount + 40 : null,
        };
      });
    };

    // Gives back a message, or null if the day can be asked for.
    const wrongDay = (day: Day) => {
      const weekday = new Date(Date.parse(day.date)).getUTCDay();
      if (weekday === 0 || weekday === 6)
        return { error: false, text: `Date: ${day.date} Message: You don’t work that day.` };
      // A rejected day, or one whose cancellation is through, can be asked for again.
      const isTwice = own().some(({ days }) =>
        days.some(({ date, status }) => date === day.date && !['REJECTED', 'CANCEL_APPROVED'].includes(status)),
      );
      return isTwice ? { error: true, text: `Date: ${day.date} Message: You have asked for that day before.` } : null;
    };
    const create = (request: SignedInRequest) => {
      ownAtSelmo(request);
      const body = request.body as { type: string; days: readonly Omit<Day, 'id' | 'submittedDate'>[] };
      // Each day is checked before anything is built or stored, so one malformed day stops the
      // whole request.
      for (const day of body.days) {
        const wrong = wrongWith(day, {
          // Exactly midnight is expected, since just the first ten characters are kept further
          // down.
          date: (date) => /^\d{4}-\d\d-\d\dT00:00:00\.000Z$/.test(String(date)),
          type: (type) => TYPES.some(({ name }) => name === (type as { name?: string }).name),
          status: (status) => status === 'UNSUBMITTED',
          fullDay: 'boolean',
          'from?': (time) => /^\d{4}$/.test(String(time)),
          'to?': (time) => /^\d{4}$/.test(String(time)),
          reason: 'object',
          empComment: 'string',
          payInAdv: (value) => value === null || typeof value === 'boolean',
        });
        if (wrong) throw problem(400, 'Not a request', { detail: wrong });
        // The times are optional in the shape above because a full day has none; part of a day
        // needs both.
        if (!day.fullDay && !(day.from && day.to)) throw problem(400, 'Part of a day needs its times');
      }
      // An empty list passes the loop untouched and is caught here. The lines below rely on at
      // least one day.
      if (body.type !== 'REQUEST' || body.days.length === 0) throw problem(400, 'Nothing is asked for');
      // Needs one request of the manager's at least: Math.max without numbers gives -Infinity.
      const id = Math.max(...own().map((one) => one.id)) + 1;
      // The fields after the spread win over what was sent, so status and submittedDate are set
      // here and not by the app. Day ids are the request's id times ten plus the position: request
      // 12 has 120, 121 and so on, which leaves room for ten days. A reason that doesn't belong to
      // the type becomes null.
      const days = body.days.map((day, at): Day => ({
        ...day,
        // the app sends them back in its own language
        type: TYPES.find(({ name }) => name === day.type.name)!,
        reason:
          REASONS[day.type.name]?.find(({ name }) => name === (day.reason as { name?: string } | null)?.name) ?? null,
        id: id * 10 + at,
        date: day.date.slice(0, 10),
        status: 'PENDING',
        submittedDate: clock.today(),
      }));
      const messages = days.flatMap((day) => wrongDay(day) ?? []);
      const hours = days.reduce((sum, day) => sum + hoursOf(day), 0);
      // The balance is taken as of the last day in the list and for the type of the first one.
      const balance = balancesOf(selmoManager, days.at(-1)!.date).find(
        ({ balName }) => balName === days[0]!.type.locName,
      );
      // Asking for exactly what is left is fine: with 32 hours, 32 go through and 40 don't. A type
      // without a balance has no limit.
      if (balance && hours > balance.currentValue)
        messages.push({ error: true, text: 'You don’t have that many hours left.' });
      // Any message keeps the request from being stored, also the weekend one with error false.
      // New requests go to the front, so the list shows the latest first when nothing else sorts
      // it.
      if (messages.length === 0) all.unshift({ id, person: selmoManager, days });
      return { messages };
    };

    // True if one of these days belongs to somebody in Packaging. The app can ask for this
    // beforehand through plugin-requirement, and decide applies the same test.
    const needsRelief = (ids: readonly number[]) =>
      ofTeam().some(({ person, days }) => person.homeTeam === 'Packaging' && days.some(({ id }) => ids.includes(id)));
    const decide = (request: SignedInRequest) => {
      ownAtSelmo(request);
      const { todIdsToApprove, todIdsToDeny, comment, pluginData } = request.body as {
        todIdsToApprove: readonly number[];
        todIdsToDeny: readonly number[];
        comment: string | null;
        pluginData?: object;
      };
      const ids = [...todIdsToApprove, ...todIdsToDeny];
      const days = ofTeam()
        .flatMap((one) => one.days)
        .filter(({ id }) => ids.includes(id));
      // Equal counts prove that each id was found among the team's days. An unknown id, a repeated
      // one or one of the manager's own makes the counts differ: two ids with one found give 403.
      if (ids.length === 0 || days.length !== ids.length) throw problem(403, 'Only days of one’s own team');
      // One decided day refuses the whole batch, before any day has been changed.
      const decided = days.find(({ status }) => !OPEN.includes(status));
      if (decided) return refuse('This day was decided before.', decided.date);
      // Denying needs nobody to stand in, so only the ids to approve are looked at. It matters
      // that pluginData is there, not what it says.
      if (needsRelief(todIdsToApprove) && !pluginData) return refuse('Say who stands in.');
      for (const day of days) {
        const isApproved = todIdsToApprove.includes(day.id);
        // PENDING becomes APPROVED or REJECTED, CANCEL_PENDING becomes CANCEL_APPROVED or
        // CANCEL_REJECTED.
        const prefix = day.status === 'CANCEL_PENDING' ? 'CANCEL_' : '';
        day.status = prefix + (isApproved ? 'APPROVED' : 'REJECTED');
        day.conclusionComment = comment;
        day.conclusionDate = clock.today();
        day.conclusionEmployeeApprover = { fullname: selmoManager.fullname };
      }
      return accepted;
    };

    addToInbox(world, 'selmo', (eeid) =>
      eeid !== SELMO_MANAGER
        ? []
        : ofTeam().map(({ id, person, days }) => ({
            id: `selmo-${id}`,
            source: 'selmo.timeoff-request-approve',
            status: days.some(({ status }) => OPEN.includes(status)) ? 'Todo' : 'Done',
            modified: `${days[0]!.conclusionDate ?? days[0]!.submittedDate}T14:00:00.000Z`,
            eeid: person.eeid && `${person.eeid}|${person.coid}`,
            employeeName: person.fullname.split(', ').reverse().join(' '),
            description: `Time off: ${days[0]!.type.locName}`,
            payload: { id, employeeLookup: lookupOf(person) },
          })),
    );

    const submitted = ({ days }: Request) => days[0]!.submittedDate;
    const begins = ({ days }: Request) => days[0]!.date;
    // Dates as text sort in the order of time, so comparing strings is enough. Each order looks at
    // the first day of a request only.
    const orders: Readonly<Record<string, (a: Request, b: Request) => number>> = {
      DateSubmitted: (a, b) => submitted(b).localeCompare(submitted(a)),
      DateRequestedAsc: (a, b) => begins(a).localeCompare(begins(b)),
      DateRequestedDesc: (a, b) => begins(b).localeCompare(begins(a)),
    };
    const teamRequests = (request: SignedInRequest) => {
      ownAtSelmo(request);
      const { query } = request;
      // When ids are given, the filters, the order and rowsOf are all passed over.
      const ids = query.getAll('ids').map(Number);
      // Splitting an empty text gives one empty entry, which would match no status; dropping it
      // makes a missing status mean all of them.
      const statuses = (query.get('status') ?? '').split(',').filter(Boolean);
      // The query has the teams' names, but homeTeam holds the locName, so they are translated
      // first.
      const teams = TEAMS.filter(({ name }) => query.getAll('teamNames').includes(name)).map(({ locName }) => locName);
      const found = ids.length
        ? ofTeam().filter(({ id }) => ids.includes(id))
        : rowsOf(
            ofTeam()
              .filter(({ days }) => statuses.length === 0 || days.some(({ status }) => statuses.includes(status)))
              .filter(({ person }) => teams.length === 0 || teams.includes(person.homeTeam))
              .sort(orders[query.get('sortBy') ?? ''] ?? (() => 0)),
            query,
          ).entities;
      // The lookups have each person once, however many requests of theirs are listed.
      return {
        entities: found.map((one) => ({ empName: one.person.name, timeOffRequestDto: toDto(one) })),
        employeeLookups: [...new Set(found.map(({ person }) => person))].map(lookupOf),
      };
    };

    return [
      onGateway(`GET ${path('types')}`, (request) => {
        ownAtSelmo(request);
        return { entities: TYPES };
      }),
      onGateway(`GET ${path('types/:name/reasons')}`, ({ params }) => ({ entities: REASONS[params['name']!] ?? [] })),
      onGateway(`GET ${path('balances')}`, (request) => {
        const me = ownAtSelmo(request);
        const asked = request.query.get('empName');
        // Without empName the balances are those of whoever is signed in.
        const person = asked ? everybodyAtSelmo.find(({ name }) => name === asked) : me;
        if (!person) throw problem(404, 'Nobody has this name');
        return { ...rowsOf(balancesOf(person, clock.today()), request.query), isAbleToViewYeBalance: true };
      }),
      onGateway(`GET ${path('balance')}`, (request) => {
        // Only midnight without a zone is accepted, and just the day is kept.
        const start = /^(\d{4}-\d\d-\d\d)T00:00:00$/.exec(request.query.get('start') ?? '')?.[1];
        if (!start) throw problem(400, 'start must be a day');
        // An unknown type gives undefined, which matches no balance, and the answer then has null
        // in both fields.
        const type = TYPES.find(({ name }) => name === request.query.get('type'))?.locName;
        const balance = balancesOf(ownAtSelmo(request), start).find(({ balName }) => balName === type);
        return { empbalValue: balance?.currentValue ?? null, balTypeName: balance?.baltypName ?? null };
      }),
      onGateway(`GET ${path('requests')}`, (request) => {
        ownAtSelmo(request);
        const ids = request.query.getAll('ids').map(Number);
        if (ids.length)
          return {
            entities: own()
              .filter(({ id }) => ids.includes(id))
              .map(toDto),
          };
        return rowsOf(own().map(toDto), request.query);
      }),
      onGateway(`POST ${path('requests')}`, create),
      onGateway(`POST ${path('requests/:id/cancel')}`, (request) => {
        ownAtSelmo(request);
        const { dayIds } = request.body as { dayIds: readonly number[] };
        const days = own()
          .filter(({ id }) => id === Number(request.params['id']))
          .flatMap((one) => one.days)
          .filter(({ id }) => dayIds.includes(id));
        // The counts are compared as in decide, so foreign, unknown and repeated ids are all
        // turned away.
        if (days.length === 0 || days.length !== dayIds.length) throw problem(403, 'Only days of one’s own');
        // Checked for all days before any is changed. Today can still be cancelled.
        const past = days.find(({ date }) => date < clock.today());
        if (past) return refuse('This day has passed.', past.date);
        // what nobody has granted yet needs nobody's leave to be taken back
        for (const day of days) day.status = day.status === 'PENDING' ? 'CANCEL_APPROVED' : 'CANCEL_PENDING';
        return accepted;
      }),
      onGateway(`GET ${path('team-requests')}`, teamRequests),
      onGateway(`GET ${path('managed-teams')}`, (request) => {
        ownAtSelmo(request);
        // Without a search term the text is empty, which every name contains, so all teams are
        // found.
        const term = (request.query.get('searchTerm') ?? '').toLowerCase();
        const found = TEAMS.filter(({ locName }) => locName.toLowerCase().includes(term));
        return rowsOf(found, request.query);
      }),
      onGateway(`GET ${path('direct-teams')}`, (request) => {
        ownAtSelmo(request);
        return { entities: TEAMS.filter(({ name }) => name !== 'RECV') };
      }),
      onGateway(`POST ${path('approvals')}`, decide),
      onGateway(`GET ${path('approvals/plugin-requirement')}`, ({ query }) => ({
        requirePluginData: needsRelief(query.getAll('ids').map(Number)),
      })),
      onGateway(`GET ${path('approvals/plugin-data')}`, () => ({
        title: 'Relief status:',
        selection: [
          { name: 'COVERED', locName: 'Somebody stands in' },
          { name: 'OPEN', locName: 'Nobody is needed' },
        ],
      })),
    ];
  },
};
