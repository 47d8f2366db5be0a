/*
 * Makes up the timesheet days of everybody at Selmo and holds what other timesheet code needs to
 * read and change them. A day's id holds both the person and the date, so dayOf can build it from
 * the id alone; it then stays in a map, and changes made to the object last. weekOf turns a name
 * and two dates into such ids and goes through dayOf as well. toSummary and toListed work out
 * totals and exceptions afresh from a day, and postTimesheet checks a sent body before it is
 * handed on.
 */
import { problem } from '../../frame/answer';
import { onGateway, type SignedInRequest } from '../../frame/area';
import { type Shape, wrongWith } from '../../frame/shape';
import type { World } from '../../frame/world';
import { ownAtSelmo, transactionTypes, workOptions } from './selmo';
import { everybodyAtSelmo, TEAMS } from './selmo-people';
export interface Named {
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
/**
 * Other fields, such as the labor ones, come in through the index signature and are not checked by
 * type.
 */
export interface Entry {
  id: number;
  minutes: number;
  startTime?: string;
  endTime?: string;
  rate: number | null;
  [field: string]: unknown;
}
/**
 * Fields without readonly are those that may change after the day was made; its id, person and
 * date stay.
 */
export interface TimesheetDay {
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
  /**
   * Rows whose ovrId is null don't count as worked time, see toSummary.
   */
  elapsedTimes: { ovrId: string | null; minutes: number; [field: string]: unknown }[];
  workDetails: Entry[];
  premiums: Entry[];
}

const DAY = 86_400_000;
export const CODES = [
  { name: 'REG', locName: 'Regular work' },
  { name: 'TRN', locName: 'Training' },
  { name: 'MNT', locName: 'Maintenance' },
];
export const ABSENCES = [
  { name: 'SICK', locName: 'Sick leave' },
  { name: 'CARE', locName: 'Care of a relative' },
  { name: 'JURY', locName: 'Jury duty' },
];
export const HOUR_TYPES = [
  { name: 'STD', locName: 'Standard' },
  { name: 'OT', locName: 'Overtime' },
  { name: 'NIGHT', locName: 'Night premium' },
];
/**
 * The lists by the names that LIST_OF uses. An entry written here replaces one of the same name
 * from workOptions.
 */
export const LISTS: Readonly<Record<string, readonly Named[]>> = {
  ...workOptions,
  'time-codes': CODES,
  'hour-types': HOUR_TYPES,
  teams: TEAMS,
};
/**
 * A field added here needs its list in LIST_OF, or withNames fails. Names of ABSENCES are found
 * for each of these fields as well, after those of its own list.
 */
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
/**
 * Undefined doesn't pass: a field without a value has to be sent as null.
 */
export const OPTIONAL_NAME = (value: unknown) => value === null || typeof value === 'string';
export const LABOR_SHAPE: Shape = Object.fromEntries(LABOR.map((field) => [field, OPTIONAL_NAME]));

/** What is sent by name is kept with the words for it. */
export const withNames = (body: Readonly<Record<string, unknown>>): Record<string, unknown> =>
  Object.fromEntries(
    LABOR.map((field) => [
      field,
      [...LISTS[LIST_OF[field]!]!, ...ABSENCES].find(({ name }) => name === body[field]) ?? null,
    ]),
  );

export const sum = (entries: readonly { readonly minutes: number }[]) =>
  entries.reduce((total, { minutes }) => total + minutes, 0);
/**
 * The name must be one of transactionTypes; the exclamation mark hides a miss from the compiler
 * only.
 */
export const typeOf = (name: string) => transactionTypes.find((type) => type.name === name)!;
/**
 * From 08:00 to 16:30 of one day gives 510. An end before the start gives a negative number.
 */
export const minutesBetween = (start: string, end: string) => (Date.parse(end) - Date.parse(start)) / 60_000;

export function exceptionsOf({ clocks: { clocks } }: TimesheetDay): readonly { error: boolean; text: string }[] {
  // Other types of clock entries are ignored. A single ON is an odd count and gives the error; a
  // day without clocks has none.
  const turns = clocks.filter(({ type }) => type.name === 'ON' || type.name === 'OFF');
  if (turns.length % 2 === 1) return [{ error: true, text: 'A clock is missing: on and off come in pairs.' }];
  return [];
}
/**
 * Makes a shallow copy with totals as they are now. Work of 510 minutes and a row of 30 whose
 * ovrId is null give 510.
 */
export const toSummary = (day: TimesheetDay) => ({
  ...day,
  wrkMins: sum(day.workDetails) + sum(day.elapsedTimes.filter(({ ovrId }) => ovrId)),
  exceptions: exceptionsOf(day),
});
/** As a team's list has it: without what is in the day, and without its employee's word. */
export const toListed = (day: TimesheetDay) => {
  // The fields with an underscore are taken out just to be dropped. That happens after toSummary,
  // so wrkMins and exceptions are still worked out from them.
  const { clocks: _, elapsedTimes: _e, workDetails: _w, premiums: _p, timeAttestation: _t, ...rest } = toSummary(day);
  return rest;
};

/** Days come into being when somebody looks at them. */
export function timesheetDays({ clock }: World) {
  // A day is built once and then given back as the same object. Building it anew would lose what
  // has been changed in it.
  const days = new Map<number, TimesheetDay>();
  /** The people's numbers and the days' make the id. */
  const dayOf = (id: number): TimesheetDay => {
    const known = days.get(id);
    if (known) return known;
    // Id 320000 is the person at index 3 on day number 20000 since 1970. The index is the place in
    // everybodyAtSelmo, so another order of that list would give ids to other people.
    const person = everybodyAtSelmo[Math.floor(id / 100_000)];
    const number = id % 100_000;
    const date = new Date(number * DAY).toISOString().slice(0, 10);
    if (!person) throw problem(404, 'No such day');
    const today = Date.parse(clock.today()) / DAY;
    const isPast = number < today;
    // Exactly 14 days ago is still open, 15 days ago is locked.
    const isLocked = number < today - 14;
    // The place and the day number choose the kind of day, from 0 to 6, where 6 is the ordinary
    // one and also stands for locked days, today and later. The person at place 0 goes through all
    // seven in turn. For place 2 and day 20000, (10 + 20000) % 17 is 1, so the kind is 1.
    const place = Math.floor(id / 100_000);
    // most days are as they should be
    const kind = !isPast || isLocked ? 6 : place === 0 ? number % 7 : Math.min((place * 5 + number) % 17, 6);
    const at = (time: string) => `${date}T${time}:00.000Z`;
    const on = { index: 0, type: typeOf('ON'), time: at('08:00'), data: null, location: null, extData: null };
    // Copies the other fields of on, so the two differ in index, type and time.
    const off = { ...on, index: 1, type: typeOf('OFF'), time: at('16:30') };
    // one forgets to clock off, now and then
    const clocks = !isPast ? [] : kind === 2 ? [on] : [on, off];
    // The kind is the index: 0 is rejected, 3 is shown, 5 and 6 are approved. It is used for past
    // days only, since later ones have no attestation.
    const state = ['REJECTED', 'PENDING', 'PENDING', 'SHOWN', 'PENDING', 'APPROVED', 'APPROVED'][kind]!;
    const labor = { timecode: CODES[0], hourType: HOUR_TYPES[0], department: workOptions['departments']![0] };
    // Work details exist only where both clocks do, so a past day of kind 2 has no minutes and
    // gets the exception about a missing clock. Kind 5 has an extra row of 30 minutes, and a past
    // day of kind 6 has the premium.
    const day: TimesheetDay = {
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
    // The hour in the text may be any and is dropped. The empty defaults only satisfy the types,
    // because a missing or malformed value throws first.
    const [from = '', to = ''] = ['from', 'to'].map((name) => {
      const text = /^(\d{4}-\d\d-\d\d)T\d\d:00:00$/.exec(query.get(name) ?? '')?.[1];
      if (!text) throw problem(400, `${name} must be a day`);
      return text;
    });
    // This index becomes the front part of the day ids.
    const person = everybodyAtSelmo.findIndex(({ name }) => name === empName);
    if (person < 0) throw problem(404, 'Nobody has this name');
    const [first, last] = [Date.parse(from) / DAY, Date.parse(to) / DAY];
    // Both ends count: Monday to Sunday makes seven numbers, of which five remain without the
    // weekend. If to lies before from, the list is empty.
    const all = Array.from({ length: last - first + 1 }, (_, at) => first + at)
      .filter((number) => ![0, 6].includes(new Date(number * DAY).getUTCDay()))
      .map((number) => dayOf(person * 100_000 + number));
    return { from: `${from}T00:00:00.000Z`, to: `${to}T00:00:00.000Z`, days: all };
  };
  return { dayOf, weekOf };
}
export type TimesheetDays = ReturnType<typeof timesheetDays>;

export const timesheetPath = (rest: string) => `/api/v1/selmo/timesheet/${rest}`;
/**
 * Called without texts, it gives the same empty list as accepted.
 */
export const messages = (...texts: string[]) => ({ messages: texts.map((text) => ({ error: true, text })) });
export const accepted = { messages: [] };
/**
 * Since body is typed never, each caller can declare the type its own shape stands for. The shape
 * is all that backs that type at run time, so the two have to be changed together.
 */
export const postTimesheet = (rest: string, shape: Shape, take: (body: never, request: SignedInRequest) => unknown) =>
  onGateway(`POST ${timesheetPath(rest)}`, (request) => {
    ownAtSelmo(request);
    const wrong = wrongWith(request.body, shape);
    if (wrong) throw problem(400, 'Not a change of a timesheet', { detail: wrong });
    // Reached only with a body that fits the shape; what take gives back is the answer.
    return take(request.body as never, request);
  });
