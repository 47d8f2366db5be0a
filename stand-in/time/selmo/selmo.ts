/*
 * Plays the time product for its one user, a manager: clocking on and off, the state of the staff,
 * the rights per form and the lookup of employees. Handlers that deal with people first pass
 * ownAtSelmo, which throws for any other user. The only state that changes is the list of clocks
 * inside clockRoutes, kept newest first; posting adds to its front, and status, transactions and
 * pending transactions are read from it. The rest is worked out from fixed tables and the clock of
 * the world.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../../frame/area';
import { isRecord, wrongWith } from '../../frame/shape';
import type { World } from '../../frame/world';
import { isAtPlant } from '../work-place';
import { SELMO_MANAGER, everybodyAtSelmo, lookupOf, selmoManager, selmoStaff, shiftHoursOf } from './selmo-people';

/**
 * One clocking. It holds two kinds of time: a local wall time for display and a true instant for
 * processing, which mustn't be compared with each other.
 */
interface Clocked {
  readonly id: string;
  /** What the clock on the wall showed, stamped as if Greenwich had told it. */
  readonly time: string;
  readonly type: { readonly name: string; readonly locName: string };
  /** In milliseconds: until then it waits to be worked into the hours. */
  readonly processedAt: number;
}

/**
 * The order matters: clockRoutes and staffRoutes pick ON by index 0 and OFF by index 1.
 */
export const transactionTypes = [
  { id: 1, name: 'ON', locName: 'Clock on' },
  { id: 2, name: 'OFF', locName: 'Clock off' },
  { id: 3, name: 'JOB', locName: 'Job' },
  { id: 4, name: 'DEPARTMENT', locName: 'Department' },
  { id: 5, name: 'PROJECT', locName: 'Project' },
];
/**
 * Builds a numbered list from 1 to count: prefix J, word Job and count 43 give J01 with 'Job 01'
 * up to J43 with 'Job 43'.
 */
const numbered = (prefix: string, word: string, count: number) =>
  Array.from({ length: count }, (_, at) => {
    const number = String(at + 1).padStart(2, '0');
    return { name: `${prefix}${number}`, locName: `${word} ${number}` };
  });
/** What somebody can be booked to, by the path that lists it. */
export const workOptions: Readonly<Record<string, readonly { name: string; locName: string }[]>> = {
  jobs: numbered('J', 'Job', 43),
  departments: numbered('D', 'Department', 6),
  dockets: [],
  projects: numbered('P', 'Project', 12),
  'time-codes': [],
};
/**
 * For each change of work, the field of the posted body that carries the choice, and the key in
 * workOptions that lists what may be chosen. ON and OFF are left out on purpose of the lookup in
 * take: without an entry they need no choice.
 */
const fields: Readonly<Record<string, readonly [string, string]>> = {
  JOB: ['job', 'jobs'],
  DEPARTMENT: ['department', 'departments'],
  PROJECT: ['project', 'projects'],
};

/** All but the rate of plain work, and dockets, which nobody here has. */
function timesheetRights(): Readonly<Record<string, boolean>> {
  // Shared by work details, premiums and elapsed times, so a name added here appears in all three
  // families.
  const labor = ['TIMECODE', 'HOURTYPE', 'JOB', 'PROJECT', 'TEAM', 'DEPARTMENT'];
  // Key and name are joined further down: WORKDETAILS and HOURS become
  // FIELD_TIMESHEET_DETAILS_WORKDETAILS_HOURS.
  const fields = {
    WORKDETAILS: ['STARTTIME', 'ENDTIME', 'HOURS', ...labor],
    PREMIUMS: ['HOURS', 'RATE', ...labor],
    ELAPSEDTS_ELAPSEDTIMES: ['HOURS', ...labor],
    CLOCKS: ['DATE', 'TIME', 'TYPE', 'DATA'],
    HEADER: ['COMMENTS', 'LTA'],
  };
  // Four lists times three verbs give twelve names, such as
  // ACTION_TIMESHEET_DETAILS_CLOCKS_ALLOW_ADD.
  const actions = ['CLOCKS', 'ELAPSEDTS', 'WORKDETAILS', 'PREMIUMS'].flatMap((list) =>
    ['ADD', 'EDIT', 'DELETE'].map((what) => `ACTION_TIMESHEET_DETAILS_${list}_ALLOW_${what}`),
  );
  const all = [
    ...Object.entries(fields).flatMap(([family, names]) =>
      names.map((name) => `FIELD_TIMESHEET_DETAILS_${family}_${name}`),
    ),
    ...actions,
    'ACTION_TIMESHEET_DETAILS_WORKDETAILS_ALLOW_ADDLTA',
    'ACTION_TIMESHEET_DETAILS_HEADER_ALLOW_AUTHUNAUTH',
    'ACTION_TIMESHEET_SUMMARY_ALLOW_AUTHUNAUTHALL',
    'ACTION_TIMESHEET_SUMMARY_ALLOW_SUBMITFORAPPROVAL',
  ];
  // Each listed element is true. What isn't granted is absent from the map, not false.
  return Object.fromEntries(all.map((element) => [element, true]));
}

/** All but dockets, which nobody here has. */
function scheduleRights(): Readonly<Record<string, boolean>> {
  // Used for both schedule tabs and for the team schedule, so one more field here adds three
  // elements.
  const fields = ['JOB', 'TEAM', 'DEPARTMENT', 'PROJECT', 'ACTIVITY'];
  const all = [
    ...['MYSCHEDULE', 'COWORKERS_SCHEDULES'].flatMap((tab) =>
      fields.map((field) => `FIELD_MYSCHEDULE_TAB_${tab}_${field}`),
    ),
    ...fields.map((field) => `FIELD_TEAMSCHEDULE_${field}`),
    ...['TEAM', 'DEPT', 'PROJ'].map((field) => `FIELD_MYSCHEDULE_SWAPSHIFT_FILTER_${field}`),
    'FIELD_MYSCHEDULE_TAB_COWORKERS_SCHEDULES',
    'FIELD_MYSCHEDULE_TAB_COWORKERS_SCHEDULES_DATE',
    'FIELD_MYSCHEDULE_TAB_COWORKERS_SCHEDULES_TIME',
    'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_SHARE_BTN',
    'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_SWAP_SHIFT',
    'ACTION_MYSCHEDULE_TAB_MYSCHEDULE_OPEN_SHIFTS',
  ];
  return Object.fromEntries(all.map((element) => [element, true]));
}

/** True may be used, false only be seen. */
const forms: Readonly<Record<string, Readonly<Record<string, boolean>>>> = {
  MOB_HOME_CLOCKS: {
    ACTION_CLOCKSTATUS_CHANGE_JOB: true,
    ACTION_CLOCKSTATUS_CHANGE_DOCKET: false,
    ACTION_CLOCKSTATUS_CHANGE_PROJECT: true,
    ACTION_CLOCKSTATUS_CHANGE_DEPARTMENT: true,
    ACTION_CLOCKSTATUS_ALLOW_CLOCKONOFF: true,
  },
  MOB_TIME_OFF_CALENDAR: { FIELD_TIMEOFF_BALANCES_CURRENT_BALANCE: false },
  MOB_HOME_STAFF: {
    FIELD_MYSTAFF_ABSENT: true,
    FIELD_MYSTAFF_ATWORK: true,
    FIELD_MYSTAFF_SCHEDULED: false,
    FIELD_MYSTAFF_EMP_LASTCLOCK: false,
    FIELD_MYSTAFF_EMP_SCHEDULE: false,
  },
  MOB_TIMESHEET: timesheetRights(),
  MOB_SCHEDULE: scheduleRights(),
};

/**
 * Milliseconds in a day of 24 hours.
 */
const DAY = 86_400_000;
/**
 * A date without a time is parsed as UTC and written back as UTC, so days of fixed length can't
 * slip at a change to summer time. A negative count goes forward: -1 gives the next day.
 */
const daysBefore = (day: string, days: number): string =>
  new Date(Date.parse(day) - days * DAY).toISOString().slice(0, 10);

/** Refuses everybody whom the product doesn't know. */
export function ownAtSelmo({ user }: SignedInRequest): typeof selmoManager {
  // Serves as guard and lookup in one: callers either ignore the result or go on with the manager
  // it returns.
  if (user.eeid !== SELMO_MANAGER) throw problem(403, 'Not a user of this time product');
  return selmoManager;
}

/** Rows from `index` on, at most `max`. */
export function rowsOf<T>(all: readonly T[], query: URLSearchParams) {
  // Number(null) is 0, so a missing index would pass for the first row; that is why has() is asked
  // as well. A missing max becomes 0 and fails the range, and so does NaN, because the comparison
  // is negated as a whole.
  const [index, max] = [Number(query.get('index')), Number(query.get('max'))];
  if (!query.has('index') || !Number.isInteger(index) || index < 0 || !(max >= 1 && max <= 100))
    throw problem(400, 'index and max must name rows');
  // With index 10 and max 5 these are rows 10 to 14, counted from 0. An index past the end gives
  // an empty list, not an error.
  return { entities: all.slice(index, index + max) };
}

function clockRoutes({ clock }: World) {
  const wall = (day: string, time: string): string => `${day}T${time}:00.000Z`;
  // Starts with two finished working days, yesterday first. Within a day OFF stands before ON,
  // because the list must run from newest to oldest for status() to work.
  const clocked: Clocked[] = [1, 2].flatMap((days): Clocked[] => {
    const day = daysBefore(clock.today(), days);
    const at = (time: string, type: number, id: number) => ({
      id: `C${id}`,
      time: wall(day, time),
      type: transactionTypes[type]!,
      processedAt: 0,
    });
    // Yesterday gets C4 and C3, the day before C2 and C1, so the first clock posted becomes C5.
    return [at('16:30', 1, 6 - days * 2), at('08:00', 0, 5 - days * 2)];
  });
  // Since the newest comes first, this finds the latest ON or OFF. Changes of job, department or
  // project are skipped: they don't end being at work.
  const status = () => clocked.find(({ type: { name } }) => name === 'ON' || name === 'OFF');
  const refuse = (text: string) => ({ messages: [{ error: true, text }] });

  // Checks a posted clock step by step and records it only if all checks pass. A malformed body is
  // thrown as a 400, while a well-formed one that can't be accepted gets a message the user can
  // read.
  const take = (body: unknown) => {
    // A question mark at the end of a key makes the field optional. The nested check counts as
    // passed when wrongWith finds nothing and gives undefined.
    const wrong = wrongWith(body, {
      timeZone: (zone) =>
        wrongWith(zone, {
          tzOffset: 'number',
          rightNowInDST: 'string',
          tzDSTObserved: 'string',
          rawOffset: 'number',
        }) === undefined,
      type: (type) => isRecord(type) && transactionTypes.some(({ name }) => name === type['name']),
      'location?': (place) => typeof place === 'string' && /^-?[\d.]+,-?[\d.]+$/.test(place),
      'job?': 'string',
      'department?': 'string',
      'project?': 'string',
    });
    if (wrong) throw problem(400, 'Not a clock', { detail: wrong });
    // What remains in transfer is the possible job, department or project, to be looked up by
    // field name below.
    const { timeZone, type, location, ...transfer } = body as {
      timeZone: { tzOffset: number };
      type: { name: string };
      location?: string;
    } & Record<string, string>;
    // The shape leaves location optional so that its absence ends in this message and not in a
    // 400.
    if (!location) return refuse('Your location is needed to clock.');
    const [latitude = 0, longitude = 0] = location.split(',').map(Number);
    if (!isAtPlant(latitude, longitude)) return refuse('You are too far from the plant to clock.');

    // Has to be read before the new clock is put in front; afterwards status() could return the
    // new clock itself, and each ON or OFF would look like a repetition.
    const before = status();
    const isAtWork = before?.type.name === 'ON';
    // For ON and OFF there is no entry, so field is undefined and the next two checks are passed
    // over.
    const [field, list] = fields[type.name] ?? [];
    if (field && !isAtWork) return refuse('Clock on before you change where you work.');
    // A choice that wasn't sent is undefined and matches no name, so it is refused just like J44
    // in a list that ends at J43.
    if (field && !workOptions[list!]!.some(({ name }) => name === transfer[field]))
      return refuse('Nobody can work there.');
    // Putting it in front keeps the order. Nothing is ever removed from the list, so its length
    // plus one is a fresh id. The offset is added in milliseconds: with -18,000,000, five hours,
    // 13:00 UTC is stored as 08:00. processedAt leaves the offset out because it is compared with
    // the real time, one minute later.
    clocked.unshift({
      id: `C${clocked.length + 1}`,
      time: new Date(clock.now().getTime() + timeZone.tzOffset).toISOString(),
      type: transactionTypes.find(({ name }) => name === type.name)!,
      processedAt: clock.now().getTime() + 60_000,
    });
    // A repeated ON or OFF is still recorded; the user merely gets a note with the time of the
    // earlier one, cut from its stamp as in 08:00. Other types can't match, since before is only
    // ever ON or OFF.
    const isTwice = type.name === before?.type.name;
    return {
      messages: isTwice ? [{ error: false, text: `You did the same at ${before.time.slice(11, 16)}.` }] : [],
    };
  };

  const mine = (request: SignedInRequest, parameter: string) => {
    // ownAtSelmo runs first, so a stranger is refused for not being a user before the name is
    // compared.
    if (request.query.get(parameter) !== ownAtSelmo(request).name) throw problem(403, 'Only for oneself');
  };
  // Worked out anew on each request, so a clock moves from the pending list to the transactions by
  // itself once its minute is over. At any moment it is in exactly one of them.
  const isProcessed = ({ processedAt }: Clocked) => processedAt <= clock.now().getTime();
  return [
    onGateway('GET /api/v1/selmo/clock/status', (request) => {
      ownAtSelmo(request);
      const last = status();
      return { status: last?.type.name ?? 'OFF', time: last?.time ?? null };
    }),
    onGateway('GET /api/v1/selmo/clock/transaction-types', () => ({ entities: transactionTypes })),
    onGateway('GET /api/v1/selmo/clock/enforce-geolocation', () => ({ enforceGeolocation: true })),
    onGateway('POST /api/v1/selmo/clock/pending-transaction', (request) => {
      ownAtSelmo(request);
      return take(request.body);
    }),
    onGateway('GET /api/v1/selmo/clock/transactions', (request) => {
      mine(request, 'employeeName');
      const date = request.query.get('date') ?? '';
      if (!/^\d{4}-\d\d-\d\dT\d\d:00:00$/.test(date)) throw problem(400, 'date must be a day and an hour');
      // the week that ends on that day
      const first = daysBefore(date.slice(0, 10), 6);
      // The comparison is between texts: a bare date sorts before every stamp of that day, so
      // clocks of the first day are included from midnight on.
      return { entities: clocked.filter((one) => isProcessed(one) && one.time >= first) };
    }),
    onGateway('GET /api/v1/selmo/clock/pending-transactions', (request) => {
      mine(request, 'employeeName');
      return { entities: clocked.filter((one) => !isProcessed(one)) };
    }),
    ...Object.entries(workOptions).map(([path, all]) =>
      onGateway(`GET /api/v1/selmo/clock/${path}`, (request) => {
        // The same handler serves every key of workOptions. The empty lists have their routes too
        // and answer with no rows.
        mine(request, 'empName');
        const { query } = request;
        // The question must be about the manager's own id, and workDate must be eight digits, a
        // space and six zeros.
        if (query.get('empId') !== selmoManager.id || !/^\d{8} 000000$/.test(query.get('workDate') ?? ''))
          throw problem(400, 'empId and workDate belong to the question');
        const words = (query.get('searchTerm') ?? '').toLowerCase();
        return rowsOf(
          all.filter(({ locName }) => locName.toLowerCase().includes(words)),
          query,
        );
      }),
    ),
  ];
}

function staffRoutes({ clock }: World) {
  // Finds the person asked about among the manager's staff. An unknown or missing name gets a 403,
  // so the answer doesn't tell whether such a person exists elsewhere.
  const member = (request: SignedInRequest) => {
    ownAtSelmo(request);
    const found = selmoStaff.find(({ name }) => name === request.query.get('empName'));
    if (!found) throw problem(403, 'Only for one’s own staff');
    return found;
  };
  // Everybody counts as scheduled, whatever their status; other values must equal the status of
  // the person.
  const withStatus = (status: string | null) =>
    selmoStaff.filter((person) => status === 'scheduled' || person.status === status);
  return [
    onGateway('GET /api/v1/selmo/staff/summary', (request) => {
      ownAtSelmo(request);
      const count = (status: string) => withStatus(status).length;
      return { absent: count('absent'), present: count('present'), scheduled: count('scheduled') };
    }),
    onGateway('GET /api/v1/selmo/staff/employees', (request) => {
      ownAtSelmo(request);
      // The person is taken apart so that team, phone and mail can be added to what lookupOf
      // returns. Paging comes after the filter, so index counts within the chosen status.
      return rowsOf(
        withStatus(request.query.get('status')).map(({ homeTeam, workPhone, primaryEmail, ...person }) => ({
          ...lookupOf({ homeTeam, workPhone, primaryEmail, ...person }),
          homeTeam,
          workPhone,
          primaryEmail,
        })),
        request.query,
      );
    }),
    onGateway('GET /api/v1/selmo/staff/last-clock', (request) => {
      const person = member(request);
      const isPresent = person.status === 'present';
      const [start, end] = shiftHoursOf(person);
      // Whoever is present clocked on today at the start of the shift; anybody else clocked off
      // three days ago at its end.
      const day = isPresent ? clock.today() : daysBefore(clock.today(), 3);
      return {
        lastClock: { time: `${day}T${isPresent ? start : end}:00.000Z`, type: transactionTypes[isPresent ? 0 : 1] },
      };
    }),
    onGateway('GET /api/v1/selmo/staff/schedules', (request) => {
      const person = member(request);
      const [start, end] = shiftHoursOf(person);
      // Today and tomorrow, as daysBefore goes forward for -1.
      return {
        entities: [0, -1].map((days) => {
          const day = daysBefore(clock.today(), days);
          return {
            workDate: `${day}T00:00:00.000Z`,
            startTime: `${day}T${start}:00.000Z`,
            endTime: `${day}T${end}:00.000Z`,
            shiftLabel: days === 0 ? (start < end && start === '06:00' ? 'Early' : 'Late') : 'null',
          };
        }),
      };
    }),
  ];
}

/** The in-house time product "Selmo". Refusals of what was posted come with status 200 and messages. */
export const selmo: Area = {
  flags: ({ eeid }) => ({
    SELMO_MYSELF_MOBILE_CLOCK_VIEW: eeid === SELMO_MANAGER,
    SELMO_TEAM_STAFF_VIEW: eeid === SELMO_MANAGER,
  }),
  // Called with a world, this starts a new list of clocks, so the clocks posted in one world don't
  // show in another.
  routes: (world) => [
    onGateway('GET /api/v1/selmo/user/current', (request) => ({ employee: lookupOf(ownAtSelmo(request)) })),
    onGateway('GET /api/v1/selmo/i18n/user-locale', (request) => {
      ownAtSelmo(request);
      return {
        time12h: true,
        firstDayOfTheWeekName: 'Monday',
        currencySymbol: '$',
        currencyThousandsSeparator: ',',
        currencyDecimalsSeparator: '.',
      };
    }),
    onGateway('GET /api/v1/selmo/form/accessible-elements', (request) => {
      ownAtSelmo(request);
      const names = request.query.getAll('formNames');
      // formNames may be repeated, and each name gets its own map. An unknown form gets an empty
      // map instead of an error.
      return { mapOfAccessibleFormElements: Object.fromEntries(names.map((name) => [name, forms[name] ?? {}])) };
    }),
    onGateway('GET /api/v1/selmo/employee/lookup', (request) => {
      ownAtSelmo(request);
      const names = request.query.getAll('empNames');
      // Names that nobody has are left out of the answer, which is keyed by name.
      const found = everybodyAtSelmo.filter(({ name }) => names.includes(name));
      return Object.fromEntries(found.map((person) => [person.name, lookupOf(person)]));
    }),
    onGateway('GET /api/v1/selmo/employee/eeids', (request) => {
      ownAtSelmo(request);
      const ids = request.query.getAll('ids');
      // People without an eeid are left out even if their id was asked for.
      return everybodyAtSelmo
        .filter(({ id, eeid }) => eeid && ids.includes(id))
        .map(({ id, eeid, coid }) => ({ id, eeid, coid }));
    }),
    onGateway('GET /api/v1/selmo/employee/companies/:coid/employees/:eeid', (request) => {
      ownAtSelmo(request);
      const { coid, eeid } = request.params;
      // Both parts must match: a known eeid under another coid is a 404.
      const found = everybodyAtSelmo.find((person) => person.eeid === eeid && person.coid === coid);
      if (!found) throw problem(404, 'Not known here');
      return lookupOf(found);
    }),
    ...clockRoutes(world),
    ...staffRoutes(world),
  ],
};
