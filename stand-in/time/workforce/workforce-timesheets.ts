import { addDays } from '../../../src/app/core/dates/calendar-day';
import { dayAt } from '../../../src/app/core/dates/instant';
import type { CalendarDay, Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { type Area, onGateway } from '../../frame/area';
import { findEmployee, leads, reportsOf } from '../../workforce';
import {
  CHOICES,
  PUNCH_TYPES,
  companyOf,
  metrics,
  personaFor,
  personaOf,
  refusal,
  usesWorkforceTime,
} from './workforce-time';
import { dayOf, timesheetBook, type TimesheetStatus } from './workforce-timesheet-book';
import {
  type DayPunch,
  type Edit,
  ISSUE_TYPES,
  PAY_TYPES,
  TIME_CODES,
  daysIn,
  issuesOf,
  linesOf,
  periodAround,
} from './workforce-timesheet-days';

const SHIFTS = [
  { id: 'shift-early', name: 'Early shift', startTime: '06:00', endTime: '14:30' },
  { id: 'shift-day', name: 'Day shift', startTime: '08:00', endTime: '16:30' },
  { id: 'shift-late', name: 'Late shift', startTime: '14:00', endTime: '22:30' },
];
const RESOLUTIONS = [
  { code: 'ADD_PUNCH', nameKey: 'addPunch', issueTypes: ['MISSING_CHECK_OUT', 'MISSING_CHECK_IN'] },
  { code: 'ADD_PUNCH_PAIR', nameKey: 'addPunchPair', issueTypes: ['ABSENT'] },
  { code: 'CHANGE_TIME_CODE', nameKey: 'changeTimeCode', issueTypes: ['ABSENT'] },
  { code: 'ACCEPT', nameKey: 'accept', issueTypes: ['LATE', 'ABSENT', 'LEFT_EARLY', 'SHORT_BREAK'] },
].map(({ nameKey, ...rest }) => ({ ...rest, nameKey: `domain.timesheetIssue.resolution.${nameKey}` }));
const CONFIG_GROUPS: Readonly<Record<string, { readonly id: string; readonly name: string }>> = {
  C1: { id: 'rules-plant', name: 'Plant, by the clock' },
  C2: { id: 'rules-office', name: 'Office, by the hour' },
};
const PAY_GROUPS = [{ id: 'pay-biweekly', description: 'Every two weeks' }];

/** Timesheets of the workforce product. What somebody enters changes the hours, the issues and the history. */
export const workforceTimesheets: Area = {
  flags: ({ eeid }) => {
    const hasTeam = usesWorkforceTime(eeid) && reportsOf(eeid).some((report) => usesWorkforceTime(report.eeid));
    return {
      WFM_MYSELF_TIMESHEETS_VIEW: usesWorkforceTime(eeid),
      WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW: hasTeam,
      WFM_TEAM_TIMESHEET_APPROVAL_VIEW: hasTeam,
      WFM_TEAM_TIMESHEET_UNAPPROVE: hasTeam,
    };
  },
  flagsFor: (user, { eeid }) => ({
    WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW: usesWorkforceTime(user.eeid) && usesWorkforceTime(eeid) && leads(user.eeid, eeid),
  }),
  routes: (world) => {
    const book = timesheetBook(world);

    return [
      onGateway('GET /api/v1/wfm/timesheet-config-groups/team-in-range', (request) => {
        book.askedTeams(request);
        return [CONFIG_GROUPS[companyOf(request)]];
      }),
      onGateway('GET /api/v1/wfm/timesheet-config-groups/:persona', (request) => {
        const { coId } = book.personaIn(request).componentCompany;
        dayOf(request.query.get('date'));
        return {
          ...CONFIG_GROUPS[coId],
          // both companies have a clock, even where the hours are typed
          timesheetType: 'TIME_CLOCK',
          punchTypes: PUNCH_TYPES[coId]?.map((punchType) => ({ punchType })),
          laborMetricSettings: metrics.map((laborMetric) => ({ display: true, laborMetric })),
          laborMetricDisplayType: 'NAME',
          timeCodeDisplayType: 'NAME',
          payTypeDisplayType: 'NAME',
          attestationRequired: coId === 'C1',
          attestationMessage: 'I confirm that these hours are complete and correct, and that I had my meal breaks.',
          showHolidays: true,
          timeCodeSettings: TIME_CODES.map(({ code }) => ({
            timeCode: { code },
            timeCodeEntryType: code === 'TRN' ? 'HOURLY' : 'DURATION',
          })),
          payTypeSummaries: [
            { name: 'Regular', payTypes: [PAY_TYPES.regular] },
            { name: 'Time off', payTypes: [PAY_TYPES.timeOff] },
          ],
        };
      }),
      onGateway('GET /api/v1/wfm/ta/companies', (request) => ({
        displayPreferences: { durationDisplayOption: companyOf(request) === 'C1' ? 'HOURS_AND_MINUTES' : 'HOURS' },
      })),
      onGateway('GET /api/v1/wfm/ta/employees/eeid/:eeid/coid/:coid', (request) => {
        const { eeid = '', coid = '' } = request.params;
        return personaFor(request, personaOf(eeid, coid).id).id;
      }),
      onGateway('GET /api/v1/wfm/ta/employees/:persona/status', (request) => {
        const isAway = book.personaIn(request).employee.eeId === '100326';
        return [
          {
            startDate: isAway ? addDays(book.today(), -40) : '2020-01-06',
            status: isAway ? 'LEAVE_OF_ABSENCE' : 'ACTIVE',
          },
        ];
      }),
      onGateway('GET /api/v1/wfm/ta/employees/:persona/labor-metric-choices', (request) => {
        book.personaIn(request);
        return { ...CHOICES, TIME_CODE: TIME_CODES };
      }),
      onGateway('GET /api/v1/wfm/pay-rule-groups/persona/:persona/active-payrule-configurations', (request) => {
        book.personaIn(request);
        const parameterMap = { eligibilityOverrideSelected: { value: 'true' } };
        return [{ payRule: { payRuleType: 'PUBLIC_HOLIDAY', parameterMap } }];
      }),
      onGateway('GET /api/v1/wfm/ta/shifts', (request) => {
        companyOf(request);
        return SHIFTS;
      }),
      onGateway('GET /api/v1/wfm/labor-metric', (request) => {
        companyOf(request);
        return metrics;
      }),

      onGateway('GET /api/v1/wfm/timesheets/:persona', (request) => {
        const persona = book.personaIn(request);
        const period = periodAround(dayOf(request.query.get('date')));
        const status = book.statusOf(persona, period);
        const all = daysIn(period).map((date) => book.dayFor(persona, date));
        return {
          personaId: persona.id,
          ...book.around(period),
          actions: book.actionsOf(status, book.isManagerOf(request, persona)),
          minutes: book.minutesOf(all),
          aggregateDays: all.map(({ date, version }) => ({ date, version })),
          days: all.map(({ date }) => book.toDay(request, persona, date, status)),
        };
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/days/:date/parts/:part/edits', (request) => {
        const persona = book.personaIn(request);
        const date = dayOf(request.params['date']);
        const body = request.body as Partial<Edit>;
        const code = TIME_CODES.find(({ id }) => id === body.timeCode?.id);
        if (!code || !body.timeEditType) throw problem(400, 'An edit has a type and a time code');
        const day = book.change(request, persona, date);
        const known = day.edits.find(({ id }) => id === body.id);
        if (body.id && !known) throw problem(404, 'No such edit on this day');
        const duration =
          body.startTime && body.endTime
            ? Math.round((Date.parse(body.endTime) - Date.parse(body.startTime)) / 60_000)
            : body.duration;
        const edit = {
          ...body,
          timeCode: code,
          duration,
          id: known?.id ?? book.newId('edit'),
          notes: known?.notes ?? [],
          holidayEligible: body.holidayEligible ?? known?.holidayEligible,
        } as Edit;
        day.edits = known ? day.edits.map((one) => (one === known ? edit : one)) : [...day.edits, edit];
        const changes = book.changesBetween(known ?? {}, edit);
        book.remember(request, persona, date, { type: known ? 'UPDATED' : 'ADDED', currentEdit: edit, changes });
      }),
      onGateway('DELETE /api/v1/wfm/timesheets/:persona/days/:date/parts/:part/edits/:edit', (request) => {
        const persona = book.personaIn(request);
        const date = dayOf(request.params['date']);
        const day = book.change(request, persona, date);
        const known = day.edits.find(({ id }) => id === request.params['edit']);
        if (!known) throw problem(404, 'No such edit on this day');
        day.edits = day.edits.filter((one) => one !== known);
        const changes = book.changesBetween(known, {});
        book.remember(request, persona, date, { type: 'DELETED', currentEdit: known, changes });
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/submit', (request) => {
        const persona = book.personaIn(request);
        const body = request.body as { startDate: string; aggregateDays: { date: string; version: number }[] };
        const period = periodAround(dayOf(body.startDate));
        const all = daysIn(period).map((date) => book.dayFor(persona, date));
        if (all.some(({ date, version }) => body.aggregateDays.find((one) => one.date === date)?.version !== version)) {
          throw refusal(409, 'errors.timesheet.changed');
        }
        if (all.some((day) => issuesOf(day, book.today(), book.zoneOf(persona)).some(({ error }) => error))) {
          throw refusal(400, 'errors.timesheet.hasErrors');
        }
        book.statuses.set(`${persona.id}|${period.startDate}`, 'SUBMITTED');
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/status', (request) => {
        const persona = book.personaIn(request);
        const { startDate, status } = request.body as { startDate: string; status: TimesheetStatus };
        if (!book.isManagerOf(request, persona)) throw problem(403, 'Nobody decides on their own hours');
        const period = periodAround(dayOf(startDate));
        const action = { APPROVED: 'APPROVE', REJECTED: 'REJECT', NOT_SUBMITTED: 'UNAPPROVE', SUBMITTED: '' }[status];
        if (!book.actionsOf(book.statusOf(persona, period), true).includes(action))
          throw refusal(400, 'errors.timesheet.closed');
        book.statuses.set(`${persona.id}|${period.startDate}`, status);
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/copy', (request) => {
        const persona = book.personaIn(request);
        const body = request.body as { startDate: string; targetStartDate: string; numDays: number };
        // read first: what is copied to a day isn't copied on from there
        const sources = Array.from(
          { length: body.numDays },
          (_, index) => book.dayFor(persona, addDays(dayOf(body.startDate), index)).edits,
        );
        for (const [index, edits] of sources.entries()) {
          const target = book.change(request, persona, addDays(dayOf(body.targetStartDate), index));
          const copies = edits.map((edit) => ({ ...edit, id: book.newId('edit'), notes: [] }));
          target.edits = [...target.edits, ...copies];
        }
      }),

      book.noteRoutes('day', (day) => day),
      book.noteRoutes('edits', (day, { timesheetEditUuid }) => day.edits.find(({ id }) => id === timesheetEditUuid)),
      book.noteRoutes('punches', (day, { punchUuid }) => day.punches.find(({ id }) => id === punchUuid)),

      onGateway('POST /api/v1/ta/punches/manual', (request) => {
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        const punch = request.body as DayPunch;
        if (!PUNCH_TYPES[persona.componentCompany.coId]?.includes(punch.type))
          throw problem(400, 'Not a punch of this company');
        book.savePunch(request, persona, dayOf(request.query.get('date')), punch);
      }),
      onGateway('GET /api/v1/ta/punches/:persona/hasUnprocessed', (request) => {
        const persona = book.personaIn(request);
        const period = {
          startDate: dayOf(request.query.get('startDate')),
          endDate: dayOf(request.query.get('endDate')),
        };
        return daysIn(period).some((date) => book.dayFor(persona, date).unprocessed.length > 0);
      }),
      onGateway('POST /api/v1/ta/punches/:persona/process', (request) => {
        const persona = book.personaIn(request);
        const period = {
          startDate: dayOf(request.query.get('startDate')),
          endDate: dayOf(request.query.get('endDate')),
        };
        for (const day of daysIn(period).map((date) => book.dayFor(persona, date))) {
          if (day.unprocessed.length === 0) continue;
          day.punches = [...day.punches, ...day.unprocessed];
          day.unprocessed = [];
          day.version++;
        }
      }),

      onGateway('GET /api/v1/wfm/timesheet-issues/issue-types', () => ISSUE_TYPES),
      onGateway('GET /api/v1/wfm/timesheet-issues/issue-resolution-types', () => RESOLUTIONS),
      onGateway('GET /api/v1/wfm/timesheet-issues/unresolved-issue-details', (request) => {
        const teams = book.askedTeams(request);
        const period = periodAround(book.today());
        return book
          .teamOf(request)
          .filter((persona) => book.isInTeam(persona, teams))
          .flatMap((persona) =>
            daysIn(period).flatMap((date) =>
              issuesOf(book.dayFor(persona, date), book.today(), book.zoneOf(persona)).map((issue) => {
                const { firstName, lastName } = persona.employee;
                return { date, persona: { id: persona.id, firstName, lastName }, issue };
              }),
            ),
          );
      }),
      onGateway('PUT /api/v1/wfm/timesheet-issues/:issue/resolve', (request) => {
        const { persona, day } = book.issueOwner(request, request.params['issue']);
        if (!book.isManagerOf(request, persona)) throw problem(403, 'Only managers resolve issues');
        const body = request.body as { resolutionType: string; punchTimes?: string[]; timeCode?: { id: string } };
        const isMissingIn = request.params['issue']?.endsWith('MISSING_CHECK_IN');
        const types = body.punchTimes?.length === 2 || isMissingIn ? ['CHECK_IN', 'CHECK_OUT'] : ['CHECK_OUT'];
        for (const [index, time] of (body.punchTimes ?? []).entries()) {
          if (dayAt(time as Instant, book.zoneOf(persona)) < day.date)
            throw problem(400, 'The punch lies before its day');
          book.savePunch(request, persona, day.date, { type: types[index], timestamp: time, timestampUser: time });
        }
        const code = TIME_CODES.find(({ id }) => id === body.timeCode?.id);
        if (code) {
          const edit = {
            id: book.newId('edit'),
            timeEditType: 'DURATION_EDIT',
            timeCode: code,
            duration: 480,
            notes: [],
          };
          book.change(request, persona, day.date).edits.push(edit);
        }
        if (!body.punchTimes?.length && !code) day.accepted.add(request.params['issue'] ?? '');
      }),

      onGateway('POST /api/v1/wfm/ta/schedules/update', (request) => {
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        const body = request.body as { date: string; startTime?: string; endTime?: string };
        if (!body.startTime || !body.endTime) throw problem(400, 'A shift has a start and an end');
        book.change(request, persona, dayOf(body.date)).shift = { startTime: body.startTime, endTime: body.endTime };
      }),
      onGateway('POST /api/v1/wfm/ta/schedules/unschedule', (request) => {
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        book.change(request, persona, dayOf((request.body as { date: string }).date)).shift = null;
      }),

      onGateway('GET /api/v1/wfm/timesheet-edits/histories/:persona', (request) => {
        const [from, to] = [dayOf(request.query.get('startDate')), dayOf(request.query.get('endDate'))];
        const all = book.historyOf(book.personaIn(request)) as { date: CalendarDay }[];
        return all.filter(({ date }) => from <= date && date <= to);
      }),

      onGateway('GET /api/v1/wfm/teams/myself', book.teamsOf),
      onGateway('GET /api/v1/wfm/pay-groups/info-for-teams', (request) => {
        book.askedTeams(request);
        return PAY_GROUPS;
      }),
      onGateway('GET /api/v1/wfm/team-timesheets', (request) => {
        const { query } = request;
        const teams = book.askedTeams(request);
        const period = periodAround(dayOf(query.get('date')));
        const wanted = book.teamOf(request).filter((persona) => {
          const { status } = findEmployee(persona.employee.eeId) ?? {};
          const employment = query.get('employmentStatus');
          return (
            book.isInTeam(persona, teams) &&
            [null, book.statusOf(persona, period)].includes(query.get('bucket') as TimesheetStatus | null) &&
            [null, status ? 'INACTIVE' : 'ACTIVE'].includes(employment)
          );
        });
        const daysOfAll = wanted.flatMap((persona) => daysIn(period).map((date) => book.dayFor(persona, date)));
        const lines = daysOfAll.flatMap(linesOf);
        const totalsBy = (read: (line: (typeof lines)[number]) => { id: string } | undefined) => {
          const totals = new Map<string, { choice: object; minutes: number }>();
          for (const line of lines) {
            const choice = read(line);
            if (!choice) continue;
            const { minutes = 0 } = totals.get(choice.id) ?? {};
            totals.set(choice.id, { choice, minutes: minutes + (line.duration ?? 0) });
          }
          return [...totals.values()];
        };
        return {
          ...book.around(period),
          minutes: book.minutesOf(daysOfAll),
          bucketSummary: {
            employeeTimesheetSummaryRows: wanted.map((persona) => {
              const own = daysIn(period).map((date) => book.dayFor(persona, date));
              const issues = own.flatMap((day) => issuesOf(day, book.today(), book.zoneOf(persona)));
              const { eeId, firstName, lastName } = persona.employee;
              return {
                personaId: persona.id,
                eeId,
                coId: persona.componentCompany.coId,
                firstName,
                lastName,
                totalMinutes: book.minutesOf(own).paid,
                exceptionTotal: issues.filter(({ error }) => !error).length,
                errorTotal: issues.filter(({ error }) => error).length,
              };
            }),
          },
          timeCodes: totalsBy(({ timeCode }) => timeCode),
          payTypes: totalsBy(({ payType }) => (payType === PAY_TYPES.meal ? undefined : payType)),
          laborMetrics: metrics.slice(0, 2).map((laborMetric) => {
            const field = laborMetric.code.toLowerCase() as 'location' | 'job';
            const choices = totalsBy(
              (line) => (line as { readonly [field in 'location' | 'job']?: { readonly id: string } })[field],
            );
            return { laborMetric, choices };
          }),
        };
      }),
    ];
  },
};
