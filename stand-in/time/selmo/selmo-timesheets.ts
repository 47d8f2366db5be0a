import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { wrongWith, type Shape } from '../../frame/shape';
import type { World } from '../../frame/world';
import { ownAtSelmo, rowsOf, transactionTypes, workOptions } from './selmo';
import { SELMO_MANAGER, TEAMS, everybodyAtSelmo, lookupOf, selmoStaff } from './selmo-people';

interface Named {
  readonly name: string;
  readonly locName: string;
}
interface Clock {
  readonly index: number;
  readonly type: Named;
  readonly time: string;
  readonly data: string | null;
  readonly location: null;
  readonly extData: null;
}
interface Entry {
  id: number;
  minutes: number;
  startTime?: string;
  endTime?: string;
  rate: number | null;
  [field: string]: unknown;
}
interface Day {
  readonly id: number;
  readonly empId: string;
  readonly workDate: string;
  readonly scheduledMins: number;
  readonly daily: boolean;
  authorized: boolean;
  readOnly: boolean;
  comments: string | null;
  absentTimeCode: Named | null;
  timeAttestation: {
    id: number;
    startWorkDate: string;
    state: { name: string };
    comment: string;
    lastUpdated: string;
  } | null;
  attestMessage: { replyDate: string; message: string }[];
  clocks: { workSummaryId: number; clocks: Clock[] };
  elapsedTimes: { ovrId: string | null; minutes: number; [field: string]: unknown }[];
  workDetails: Entry[];
  premiums: Entry[];
}

const DAY = 86_400_000;
const CODES = [
  { name: 'REG', locName: 'Regular work' },
  { name: 'TRN', locName: 'Training' },
  { name: 'MNT', locName: 'Maintenance' },
];
const ABSENCES = [
  { name: 'SICK', locName: 'Sick leave' },
  { name: 'CARE', locName: 'Care of a relative' },
  { name: 'JURY', locName: 'Jury duty' },
];
const HOUR_TYPES = [
  { name: 'STD', locName: 'Standard' },
  { name: 'OT', locName: 'Overtime' },
  { name: 'NIGHT', locName: 'Night premium' },
];
const LISTS: Readonly<Record<string, readonly Named[]>> = {
  ...workOptions,
  'time-codes': CODES,
  'hour-types': HOUR_TYPES,
  teams: TEAMS,
};
const LABOR = ['timecode', 'hourType', 'job', 'project', 'team', 'department', 'docket'];
const LIST_OF: Readonly<Record<string, string>> = {
  timecode: 'time-codes',
  hourType: 'hour-types',
  job: 'jobs',
  project: 'projects',
  team: 'teams',
  department: 'departments',
  docket: 'dockets',
};
const OPTIONAL_NAME = (value: unknown) => value === null || typeof value === 'string';
const LABOR_SHAPE: Shape = Object.fromEntries(LABOR.map((field) => [field, OPTIONAL_NAME]));

/** What is sent by name is kept with the words for it. */
const withNames = (body: Readonly<Record<string, unknown>>): Record<string, unknown> =>
  Object.fromEntries(
    LABOR.map((field) => [field, LISTS[LIST_OF[field]!]!.find(({ name }) => name === body[field]) ?? null]),
  );

const sum = (entries: readonly { readonly minutes: number }[]) =>
  entries.reduce((total, { minutes }) => total + minutes, 0);
const typeOf = (name: string) => transactionTypes.find((type) => type.name === name)!;
const minutesBetween = (start: string, end: string) => (Date.parse(end) - Date.parse(start)) / 60_000;

function exceptionsOf({ clocks: { clocks } }: Day): readonly { error: boolean; text: string }[] {
  const turns = clocks.filter(({ type }) => type.name === 'ON' || type.name === 'OFF');
  if (turns.length % 2 === 1) return [{ error: true, text: 'A clock is missing: on and off come in pairs.' }];
  return [];
}
const toSummary = (day: Day) => ({
  ...day,
  wrkMins: sum(day.workDetails) + sum(day.elapsedTimes.filter(({ ovrId }) => ovrId)),
  exceptions: exceptionsOf(day),
});
/** As a team's list has it: without what is in the day, and without its employee's word. */
const toListed = (day: Day) => {
  const { clocks: _, elapsedTimes: _e, workDetails: _w, premiums: _p, timeAttestation: _t, ...rest } = toSummary(day);
  return rest;
};

/** Timesheets of the in-house time product "Selmo". Days come into being when somebody looks at them. */
export const selmoTimesheets: Area = {
  flags: ({ eeid }) => ({
    SELMO_MYSELF_TIMESHEET_VIEW: eeid === SELMO_MANAGER,
    SELMO_TEAM_TIMESHEET_VIEW: eeid === SELMO_MANAGER,
  }),
  routes: ({ clock }: World) => {
    const days = new Map<number, Day>();
    let lastId = 0;
    const path = (rest: string) => `/api/v1/selmo/timesheet/${rest}`;
    const messages = (...texts: string[]) => ({ messages: texts.map((text) => ({ error: true, text })) });
    const accepted = { messages: [] };

    /** The people's numbers and the days' make the id. */
    const dayOf = (id: number): Day => {
      const known = days.get(id);
      if (known) return known;
      const person = everybodyAtSelmo[Math.floor(id / 100_000)];
      const number = id % 100_000;
      const date = new Date(number * DAY).toISOString().slice(0, 10);
      if (!person) throw problem(404, 'No such day');
      const today = Date.parse(clock.today()) / DAY;
      const isPast = number < today;
      const isLocked = number < today - 14;
      const place = Math.floor(id / 100_000);
      // most days are as they should be
      const kind = !isPast || isLocked ? 6 : place === 0 ? number % 7 : Math.min((place * 5 + number) % 17, 6);
      const at = (time: string) => `${date}T${time}:00.000Z`;
      const on = { index: 0, type: typeOf('ON'), time: at('08:00'), data: null, location: null, extData: null };
      const off = { ...on, index: 1, type: typeOf('OFF'), time: at('16:30') };
      // one forgets to clock off, now and then
      const clocks = !isPast ? [] : kind === 2 ? [on] : [on, off];
      const state = ['REJECTED', 'PENDING', 'PENDING', 'SHOWN', 'PENDING', 'APPROVED', 'APPROVED'][kind]!;
      const labor = { timecode: CODES[0], hourType: HOUR_TYPES[0], department: workOptions['departments']![0] };
      const day: Day = {
        id,
        empId: person.id,
        workDate: at('00:00'),
        scheduledMins: 480,
        daily: kind !== 4,
        authorized: isPast && kind > 4,
        readOnly: isLocked,
        comments: kind === 0 ? 'Stayed for the delivery' : null,
        absentTimeCode: null,
        timeAttestation: isPast
          ? {
              id,
              startWorkDate: at('00:00'),
              state: { name: state },
              comment: state === 'REJECTED' ? 'I worked until 18:00 that day.' : '',
              lastUpdated: at('18:00'),
            }
          : null,
        attestMessage: [],
        clocks: { workSummaryId: id, clocks },
        elapsedTimes: isPast && kind === 5 ? [{ ovrId: null, minutes: 30, timecode: CODES[1] }] : [],
        workDetails:
          clocks.length === 2
            ? [
                {
                  id: id * 10 + 1,
                  workSummaryId: id,
                  minutes: 510,
                  startTime: on.time,
                  endTime: off.time,
                  rate: null,
                  ...labor,
                },
              ]
            : [],
        premiums:
          isPast && kind === 6
            ? [{ id: id * 10 + 2, workSummaryId: id, minutes: 90, rate: 2.5, hourType: HOUR_TYPES[2] }]
            : [],
      };
      days.set(id, day);
      return day;
    };
    const weekOf = (empName: string, { query }: SignedInRequest) => {
      const [from = '', to = ''] = ['from', 'to'].map((name) => {
        const text = /^(\d{4}-\d\d-\d\d)T\d\d:00:00$/.exec(query.get(name) ?? '')?.[1];
        if (!text) throw problem(400, `${name} must be a day`);
        return text;
      });
      const person = everybodyAtSelmo.findIndex(({ name }) => name === empName);
      if (person < 0) throw problem(404, 'Nobody has this name');
      const [first, last] = [Date.parse(from) / DAY, Date.parse(to) / DAY];
      const all = Array.from({ length: last - first + 1 }, (_, at) => first + at)
        .filter((number) => ![0, 6].includes(new Date(number * DAY).getUTCDay()))
        .map((number) => dayOf(person * 100_000 + number));
      return { from: `${from}T00:00:00.000Z`, to: `${to}T00:00:00.000Z`, days: all };
    };
    const post = (rest: string, shape: Shape, take: (body: never, request: SignedInRequest) => unknown) =>
      onGateway(`POST ${path(rest)}`, (request) => {
        ownAtSelmo(request);
        const wrong = wrongWith(request.body, shape);
        if (wrong) throw problem(400, 'Not a change of a timesheet', { detail: wrong });
        return take(request.body as never, request);
      });
    /** Nobody changes what is closed. */
    const onOpenDay = (id: number, change: (day: Day) => void) => {
      const day = dayOf(id);
      if (day.readOnly) return messages(`Date: ${day.workDate.slice(0, 10)} Message: This day is locked.`);
      change(day);
      return accepted;
    };

    return [
      onGateway(`GET ${path('work-summaries')}`, (request) => {
        ownAtSelmo(request);
        const { from, to, days: all } = weekOf(request.query.get('empName') ?? '', request);
        return { from, to, workSummaries: all.map(toSummary) };
      }),
      onGateway(`GET ${path('team-work-summaries')}`, (request) => {
        ownAtSelmo(request);
        const team = TEAMS.find(({ name }) => name === request.query.get('teamName'));
        if (!team) throw problem(403, 'Not a team of this manager');
        const status = request.query.get('authStatus');
        const members = selmoStaff.filter(({ homeTeam }) => homeTeam === team.locName);
        const found = members.map((person) => {
          const { from, to, days: all } = weekOf(person.name, request);
          const wanted = all.filter(({ authorized }) => !status || String(authorized) === status);
          return {
            employee: lookupOf(person),
            timesheet: { from, to, workSummaries: wanted.map(toListed) },
            timeAttestations: wanted.flatMap(({ timeAttestation }) => timeAttestation ?? []),
          };
        });
        return rowsOf(found, request.query);
      }),
      onGateway(`GET ${path('managed-teams')}`, (request) => {
        ownAtSelmo(request);
        if (!/^\d{8} 000000$/.test(request.query.get('date') ?? '')) throw problem(400, 'date must be a day');
        const term = (request.query.get('searchTerm') ?? '').toLowerCase();
        const found = TEAMS.filter(({ locName }) => locName.toLowerCase().includes(term));
        return rowsOf(found, request.query);
      }),
      onGateway(`GET ${path('code-summary')}`, (request) => {
        ownAtSelmo(request);
        const { from, to, days: all } = weekOf(request.query.get('empName') ?? '', request);
        const entries = all.flatMap(({ workDetails, premiums }) => [...workDetails, ...premiums]);
        const nameOf = (entry: Entry, field: string) => (entry[field] as Named | null)?.name;
        const matrix = CODES.map((code) => ({
          row: HOUR_TYPES.map(
            (type) =>
              sum(
                entries.filter(
                  (entry) =>
                    (nameOf(entry, 'timecode') ?? 'REG') === code.name && nameOf(entry, 'hourType') === type.name,
                ),
              ) || null,
          ),
        }));
        return {
          from,
          to,
          cols: HOUR_TYPES.map(({ locName }) => locName),
          rows: CODES.map(({ locName }) => locName),
          matrix,
        };
      }),
      onGateway(`GET ${path('lookups/:kind/:list')}`, (request) => {
        ownAtSelmo(request);
        const { query, params } = request;
        if (!query.get('fieldName')?.startsWith('FIELD_TIMESHEET_') || !query.get('wrksId') || !query.get('empId'))
          throw problem(400, 'fieldName, wrksId and empId belong to the question');
        const all = params['kind'] === 'absence' ? ABSENCES : LISTS[params['list']!];
        if (!all) throw problem(404, 'No such list');
        const term = (query.get('searchTerm') ?? '').toLowerCase();
        return rowsOf(
          all.filter(({ locName }) => locName.toLowerCase().includes(term)),
          query,
        );
      }),

      post('clocks', { workSummaryId: 'number', clocks: 'list' }, (body: Day['clocks']) =>
        onOpenDay(body.workSummaryId, (day) => {
          const clocks = body.clocks.map((one) => ({ ...one, type: typeOf(one.type.name) }));
          day.clocks = { ...body, clocks: clocks.sort((a, b) => a.time.localeCompare(b.time)) };
          const [on, off] = ['ON', 'OFF'].map((name) => day.clocks.clocks.find(({ type }) => type.name === name));
          const [first] = day.workDetails;
          if (on && off) {
            const period = { startTime: on.time, endTime: off.time, minutes: minutesBetween(on.time, off.time) };
            if (first) Object.assign(first, period);
            else {
              const labor = { timecode: CODES[0], hourType: HOUR_TYPES[0] };
              day.workDetails.push({ id: ++lastId, workSummaryId: day.id, rate: null, ...labor, ...period });
            }
          }
        }),
      ),
      post(
        'work-summaries/:id/elapsed-times',
        { empId: 'string', worksDate: 'string', elapsedtimes: 'list' },
        ({ elapsedtimes }: { elapsedtimes: Day['elapsedTimes'] }, { params }) =>
          onOpenDay(Number(params['id']), (day) => {
            for (const sent of elapsedtimes) {
              // what came from here comes back as it was
              const isOwn = typeof sent['timecode'] === 'object';
              if (isOwn) continue;
              const entry = { ...sent, ...withNames(sent), ovrId: sent.ovrId ?? `E${++lastId}` };
              const at = day.elapsedTimes.findIndex(({ ovrId }) => ovrId === entry.ovrId);
              if (at < 0) day.elapsedTimes.push(entry);
              else day.elapsedTimes[at] = entry;
            }
          }),
      ),
      post(
        'work-details',
        {
          'id?': 'number',
          workSummaryId: 'number',
          workType: (type) => type === 'D' || type === 'P',
          'minutes?': 'number',
          'startTime?': 'number',
          'endTime?': 'number',
          rate: (rate) => rate === null || typeof rate === 'number',
          ...LABOR_SHAPE,
        },
        (body: {
          id?: number;
          workSummaryId: number;
          workType: string;
          minutes?: number;
          startTime?: number;
          endTime?: number;
          rate: number | null;
        }) =>
          onOpenDay(body.workSummaryId, (day) => {
            const { workType, startTime, endTime, minutes = 0, ...rest } = body;
            const list = workType === 'D' ? day.workDetails : day.premiums;
            const entry: Entry = {
              ...rest,
              ...withNames(rest),
              minutes,
              id: body.id ?? ++lastId,
              ...(startTime && { startTime: new Date(startTime).toISOString() }),
              ...(endTime && { endTime: new Date(endTime).toISOString() }),
            };
            const at = list.findIndex(({ id }) => id === entry.id);
            if (at < 0) list.push(entry);
            else list[at] = entry;
          }),
      ),
      post(
        ':kind/delete',
        { workSummaryId: 'number', id: (id) => typeof id === 'number' || typeof id === 'string' },
        ({ workSummaryId, id }: { workSummaryId: number; id: unknown }) =>
          onOpenDay(workSummaryId, (day) => {
            day.elapsedTimes = day.elapsedTimes.filter(({ ovrId }) => ovrId !== id);
            day.workDetails = day.workDetails.filter((entry) => entry.id !== id);
            day.premiums = day.premiums.filter((entry) => entry.id !== id);
          }),
      ),
      post(
        'absent',
        { workSummaryId: 'number', timecodeName: 'string' },
        ({ workSummaryId, timecodeName }: { workSummaryId: number; timecodeName: string }) =>
          onOpenDay(workSummaryId, (day) => {
            day.absentTimeCode = ABSENCES.find(({ name }) => name === timecodeName) ?? null;
          }),
      ),
      post(
        'partial-absent',
        {
          workSummaryId: 'number',
          timecodeName: 'string',
          startTime: (time) => time === null || typeof time === 'number',
          endTime: (time) => time === null || typeof time === 'number',
          comments: OPTIONAL_NAME,
        },
        (body: { workSummaryId: number; timecodeName: string; startTime: number | null; endTime: number | null }) =>
          onOpenDay(body.workSummaryId, (day) => {
            const [startTime, endTime] = [body.startTime, body.endTime].map((time) =>
              time === null ? undefined : new Date(time).toISOString(),
            );
            day.workDetails.push({
              id: ++lastId,
              workSummaryId: day.id,
              startTime,
              endTime,
              minutes: startTime && endTime ? minutesBetween(startTime, endTime) : 480,
              rate: null,
              timecode: ABSENCES.find(({ name }) => name === body.timecodeName),
              hourType: HOUR_TYPES[0],
            });
          }),
      ),
      post(
        'work-summary-comments',
        { workSummaryId: 'number', comments: 'string' },
        ({ workSummaryId, comments }: { workSummaryId: number; comments: string }) =>
          onOpenDay(workSummaryId, (day) => {
            day.comments = comments || null;
          }),
      ),
      post(
        'weekly-timesheet',
        {
          'comment?': 'string',
          empName: 'string',
          submitted: 'boolean',
          weekStartsFrom: (day) => /^\d{4}-\d\d-\d\dT\d\d:00:00$/.test(String(day)),
          workSummaryIds: 'list',
        },
        ({ workSummaryIds }: { workSummaryIds: number[] }) => {
          const wrong = workSummaryIds.map(dayOf).find((day) => exceptionsOf(day).length > 0);
          if (wrong) return messages(`Date: ${wrong.workDate.slice(0, 10)} Message: Please correct this day first.`);
          for (const id of workSummaryIds) dayOf(id).readOnly = true;
          return accepted;
        },
      ),
      post(
        'work-summary-authorized',
        { workSummaryIds: 'list', authorized: 'boolean' },
        ({ workSummaryIds, authorized }: { workSummaryIds: number[]; authorized: boolean }) => {
          for (const id of workSummaryIds) if (!dayOf(id).readOnly) dayOf(id).authorized = authorized;
          return accepted;
        },
      ),
      post(
        'time-approvals',
        { timeApprovals: 'list' },
        ({ timeApprovals }: { timeApprovals: { id: number; state: string; comment: string }[] }) => {
          for (const { id, state, comment } of timeApprovals) {
            const { timeAttestation } = dayOf(id);
            if (!timeAttestation) return messages('There is nothing to approve.');
            Object.assign(timeAttestation, { state: { name: state }, comment, lastUpdated: clock.now().toISOString() });
          }
          return accepted;
        },
      ),
      post(
        'workmail',
        { timeAttestationId: 'number', message: 'string' },
        ({ timeAttestationId, message }: { timeAttestationId: number; message: string }) => {
          dayOf(timeAttestationId).attestMessage.push({ replyDate: clock.now().toISOString(), message });
          return accepted;
        },
      ),
    ];
  },
};
