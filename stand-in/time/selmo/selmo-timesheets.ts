/*
 * Serves the timesheets of a week and takes the decisions made on them: submitting, authorizing,
 * approving attestations and sending messages. One store of days is made per world and shared by
 * the reading routes, the posts here and the entry routes of the other module. Reads get their
 * days from weekOf by employee name, while posts reach single days by id through dayOf. Submitting
 * locks days, after which they can be neither edited nor authorized differently.
 */
import { problem } from '../../frame/answer';
import { type Area, onGateway } from '../../frame/area';
import { ownAtSelmo, rowsOf } from './selmo';
import { lookupOf, SELMO_MANAGER, selmoStaff, TEAMS } from './selmo-people';
import {
  ABSENCES,
  accepted,
  CODES,
  type Entry,
  exceptionsOf,
  HOUR_TYPES,
  LISTS,
  messages,
  type Named,
  postTimesheet,
  sum,
  timesheetDays,
  timesheetPath,
  toListed,
  toSummary,
} from './selmo-timesheet-days';
import { dayEntryRoutes } from './selmo-timesheet-entries';

/** Timesheets of the in-house time product "Selmo". Days come into being when somebody looks at them. */
export const selmoTimesheets: Area = {
  // Both views are switched on for the one manager whom the product knows, and off for everybody
  // else.
  flags: ({ eeid }) => ({
    SELMO_MYSELF_TIMESHEET_VIEW: eeid === SELMO_MANAGER,
    SELMO_TEAM_TIMESHEET_VIEW: eeid === SELMO_MANAGER,
  }),
  routes: (world) => {
    const { clock } = world;
    // Called once for all routes: a second store would keep what is posted apart from what is
    // read.
    const days = timesheetDays(world);
    const { dayOf, weekOf } = days;
    return [
      onGateway(`GET ${timesheetPath('work-summaries')}`, (request) => {
        // Throws for anybody but the manager, so it has to come before any data is gathered.
        ownAtSelmo(request);
        const { from, to, days: all } = weekOf(request.query.get('empName') ?? '', request);
        return { from, to, workSummaries: all.map(toSummary) };
      }),
      onGateway(`GET ${timesheetPath('team-work-summaries')}`, (request) => {
        ownAtSelmo(request);
        // The query names a team by its name, but staff carry the locName of their team in
        // homeTeam, hence the two different comparisons here and below.
        const team = TEAMS.find(({ name }) => name === request.query.get('teamName'));
        if (!team) throw problem(403, 'Not a team of this manager');
        const status = request.query.get('authStatus');
        const members = selmoStaff.filter(({ homeTeam }) => homeTeam === team.locName);
        const found = members.map((person) => {
          const { from, to, days: all } = weekOf(person.name, request);
          // authStatus comes as text, so the boolean is turned into text too: 'false' keeps the
          // days not yet authorized. A missing or empty status keeps all days. An employee with no
          // matching day is still listed, with empty lists.
          const wanted = all.filter(({ authorized }) => !status || String(authorized) === status);
          return {
            employee: lookupOf(person),
            timesheet: { from, to, workSummaries: wanted.map(toListed) },
            timeAttestations: wanted.flatMap(({ timeAttestation }) => timeAttestation ?? []),
          };
        });
        // Paging counts employees, not days.
        return rowsOf(found, request.query);
      }),
      onGateway(`GET ${timesheetPath('managed-teams')}`, (request) => {
        ownAtSelmo(request);
        // Only the form is checked: eight digits, a space and six zeros.
        if (!/^\d{8} 000000$/.test(request.query.get('date') ?? '')) throw problem(400, 'date must be a day');
        // An empty term is part of every name, so leaving it out lists all teams.
        const term = (request.query.get('searchTerm') ?? '').toLowerCase();
        const found = TEAMS.filter(({ locName }) => locName.toLowerCase().includes(term));
        return rowsOf(found, request.query);
      }),
      onGateway(`GET ${timesheetPath('code-summary')}`, (request) => {
        ownAtSelmo(request);
        const { from, to, days: all } = weekOf(request.query.get('empName') ?? '', request);
        // Work details and premiums are added up together; elapsed times don't enter the summary.
        const entries = all.flatMap(({ workDetails, premiums }) => [...workDetails, ...premiums]);
        // The field may be null or absent on an entry; the result is then undefined instead of an
        // error.
        const nameOf = (entry: Entry, field: string) => (entry[field] as Named | null)?.name;
        // One row per code and one cell per hour type, in the same order as rows and cols below,
        // so matrix[1].row[0] belongs to rows[1] and cols[0]. An entry without a timecode counts
        // as REG, but one without an hour type falls into no cell. A sum of 0 becomes null.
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
      onGateway(`GET ${timesheetPath('lookups/:kind/:list')}`, (request) => {
        ownAtSelmo(request);
        const { query, params } = request;
        // wrksId and empId must be there but don't influence which rows are found.
        if (!query.get('fieldName')?.startsWith('FIELD_TIMESHEET_') || !query.get('wrksId') || !query.get('empId'))
          throw problem(400, 'fieldName, wrksId and empId belong to the question');
        // For absences the last part of the path is ignored. Otherwise it picks the list, and an
        // unknown name gives undefined, which the next line turns into a 404.
        const all = params['kind'] === 'absence' ? ABSENCES : LISTS[params['list']!];
        if (!all) throw problem(404, 'No such list');
        const term = (query.get('searchTerm') ?? '').toLowerCase();
        return rowsOf(
          all.filter(({ locName }) => locName.toLowerCase().includes(term)),
          query,
        );
      }),

      ...dayEntryRoutes(days),
      postTimesheet(
        'weekly-timesheet',
        {
          'comment?': 'string',
          empName: 'string',
          submitted: 'boolean',
          // String() lets the pattern test whatever value was sent; the time must be a full hour.
          weekStartsFrom: (day) => /^\d{4}-\d\d-\d\dT\d\d:00:00$/.test(String(day)),
          workSummaryIds: 'list',
        },
        ({ workSummaryIds }: { workSummaryIds: number[] }) => {
          // All days are checked before the first is locked, so one day with exceptions leaves the
          // whole week open. The message names the first such day in the order sent.
          const wrong = workSummaryIds.map(dayOf).find((day) => exceptionsOf(day).length > 0);
          if (wrong) return messages(`Date: ${wrong.workDate.slice(0, 10)} Message: Please correct this day first.`);
          // This is the flag that makes the entry routes refuse further changes.
          for (const id of workSummaryIds) dayOf(id).readOnly = true;
          return accepted;
        },
      ),
      postTimesheet(
        'work-summary-authorized',
        { workSummaryIds: 'list', authorized: 'boolean' },
        ({ workSummaryIds, authorized }: { workSummaryIds: number[]; authorized: boolean }) => {
          // Locked days are passed over silently: the answer is accepted even if some or all of
          // them kept their old value.
          for (const id of workSummaryIds) if (!dayOf(id).readOnly) dayOf(id).authorized = authorized;
          return accepted;
        },
      ),
      postTimesheet(
        'time-approvals',
        { timeApprovals: 'list' },
        ({ timeApprovals }: { timeApprovals: { id: number; state: string; comment: string }[] }) => {
          // The id is that of the day, since dayOf looks it up. Approvals are applied one after
          // another in the order sent.
          for (const { id, state, comment } of timeApprovals) {
            const { timeAttestation } = dayOf(id);
            if (!timeAttestation) return messages('There is nothing to approve.');
            // Changes the attestation object of the day in place, so the team list shows the new
            // state. The time comes from the clock of the world, not from the system.
            Object.assign(timeAttestation, { state: { name: state }, comment, lastUpdated: clock.now().toISOString() });
          }
          return accepted;
        },
      ),
      postTimesheet(
        'workmail',
        { timeAttestationId: 'number', message: 'string' },
        ({ timeAttestationId, message }: { timeAttestationId: number; message: string }) => {
          // Here too the attestation is addressed by the id of its day. Messages are appended, so
          // the oldest comes first.
          dayOf(timeAttestationId).attestMessage.push({ replyDate: clock.now().toISOString(), message });
          return accepted;
        },
      ),
    ];
  },
};
