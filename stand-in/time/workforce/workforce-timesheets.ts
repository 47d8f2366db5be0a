/*
 * Serves the timesheets themselves: reading a period, typing and deleting hours, submitting and
 * deciding, copying, punching and planning shifts. All routes work on one book, made when the
 * routes are built, which hands out the days and keeps statuses and history. A reader gets the
 * version of each day and has to send them back on submitting, so hours that changed in between
 * are noticed. Issues with an error block submitting; after that a manager decides, as far as the
 * present status allows.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import type { CalendarDay } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { type Area, onGateway } from '../../frame/area';
import { leads, reportsOf } from '../../workforce';
import { teamTimesheetRoutes } from './workforce-team-timesheets';
import { PUNCH_TYPES, refusal, usesWorkforceTime } from './workforce-time';
import { dayOf, timesheetBook, type TimesheetStatus } from './workforce-timesheet-book';
import { type DayPunch, daysIn, type Edit, issuesOf, periodAround, TIME_CODES } from './workforce-timesheet-days';
import { timesheetIssueRoutes } from './workforce-timesheet-issues';
import { timesheetSettingRoutes } from './workforce-timesheet-settings';

/** Timesheets of the workforce product. What somebody enters changes the hours, the issues and the history. */
export const workforceTimesheets: Area = {
  flags: ({ eeid }) => {
    // Looks at direct reports only, and at least one of them must use this product too.
    const hasTeam = usesWorkforceTime(eeid) && reportsOf(eeid).some((report) => usesWorkforceTime(report.eeid));
    return {
      WFM_MYSELF_TIMESHEETS_VIEW: usesWorkforceTime(eeid),
      WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW: hasTeam,
      WFM_TEAM_TIMESHEET_APPROVAL_VIEW: hasTeam,
      WFM_TEAM_TIMESHEET_UNAPPROVE: hasTeam,
    };
  },
  // Unlike the flag above, this one concerns a single employee, and leads follows the managers all
  // the way up, so indirect reports count as well.
  flagsFor: (user, { eeid }) => ({
    WFM_TEAM_EMPLOYEE_TIMESHEET_VIEW: usesWorkforceTime(user.eeid) && usesWorkforceTime(eeid) && leads(user.eeid, eeid),
  }),
  routes: (world) => {
    // The settings, issue and team routes get this same book. With one of their own they would
    // miss what is changed here.
    const book = timesheetBook(world);

    return [
      ...timesheetSettingRoutes(book),
      onGateway('GET /api/v1/wfm/timesheets/:persona', (request) => {
        const persona = book.personaIn(request);
        // Any day of the two weeks leads to the same sheet: 2024-01-10 gives 2024-01-01 to
        // 2024-01-14.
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
        // Without an id in the body nothing is found and the edit is new. An id that isn't on this
        // day is refused below instead of being added.
        const known = day.edits.find(({ id }) => id === body.id);
        if (body.id && !known) throw problem(404, 'No such edit on this day');
        // Start and end win over a duration sent along: 08:00 to 09:30 gives 5,400,000
        // milliseconds, or 90 minutes.
        const duration =
          body.startTime && body.endTime
            ? Math.round((Date.parse(body.endTime) - Date.parse(body.startTime)) / 60_000)
            : body.duration;
        // The fields after the body replace what was sent. The time code comes from the own list,
        // and an existing edit keeps its id and its notes, so notes in the body have no effect.
        const edit = {
          ...body,
          timeCode: code,
          duration,
          // it comes as a text, with all its decimals
          numeric: body.numeric ? Number(body.numeric) : null,
          id: known?.id ?? book.newId('edit'),
          notes: known?.notes ?? [],
          holidayEligible: body.holidayEligible ?? known?.holidayEligible,
        } as Edit;
        // Puts the new edit in the old one's place, so the order stays. The old object isn't
        // altered, which the comparison on the next line relies on.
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
        // Filters by the object just found, and known stays at hand for the history.
        day.edits = day.edits.filter((one) => one !== known);
        const changes = book.changesBetween(known, {});
        book.remember(request, persona, date, { type: 'DELETED', currentEdit: known, changes });
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/submit', (request) => {
        const persona = book.personaIn(request);
        const body = request.body as { startDate: string; aggregateDays: { date: string; version: number }[] };
        const period = periodAround(dayOf(body.startDate));
        const all = daysIn(period).map((date) => book.dayFor(persona, date));
        // Each day of the period must come with its present version. A day left out of the body
        // compares as undefined and is refused in the same way.
        if (all.some(({ date, version }) => body.aggregateDays.find((one) => one.date === date)?.version !== version)) {
          throw refusal(409, 'errors.timesheet.changed');
        }
        // Only a missing check-in or check-out is an error. Being late, absent or short of a break
        // doesn't stop the sheet.
        if (all.some((day) => issuesOf(day, book.today(), book.zoneOf(persona)).some(({ error }) => error))) {
          throw refusal(400, 'errors.timesheet.hasErrors');
        }
        // The key uses the start of the period, not the date sent, so each day in it leads to one
        // status. The status route below must build it alike.
        book.statuses.set(`${persona.id}|${period.startDate}`, 'SUBMITTED');
      }),
      onGateway('POST /api/v1/wfm/timesheets/:persona/status', (request) => {
        const persona = book.personaIn(request);
        const { startDate, status } = request.body as { startDate: string; status: TimesheetStatus };
        if (!book.isManagerOf(request, persona)) throw problem(403, 'Nobody decides on their own hours');
        const period = periodAround(dayOf(startDate));
        // Turns the wanted status into the action that leads to it: APPROVED is possible only if
        // APPROVE is among the actions of the present status.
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
        // The first source day goes to the target start, the next to the day after, and so on.
        for (const [index, edits] of sources.entries()) {
          const target = book.change(request, persona, addDays(dayOf(body.targetStartDate), index));
          // Each copy needs an id of its own, since edits are found and deleted by id. Notes stay
          // with the original.
          const copies = edits.map((edit) => ({ ...edit, id: book.newId('edit'), notes: [] }));
          // Adds to what is there, so copying twice doubles the hours. Punches and shifts aren't
          // copied.
          target.edits = [...target.edits, ...copies];
        }
      }),

      book.noteRoutes('day', (day) => day),
      book.noteRoutes('edits', (day, { timesheetEditUuid }) => day.edits.find(({ id }) => id === timesheetEditUuid)),
      book.noteRoutes('punches', (day, { punchUuid }) => day.punches.find(({ id }) => id === punchUuid)),

      onGateway('POST /api/v1/ta/punches/manual', (request) => {
        // The persona is named in the query here, not in the path.
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        const punch = request.body as DayPunch;
        // A company without a list of punch types refuses them all.
        if (!PUNCH_TYPES[persona.componentCompany.coId]?.includes(punch.type))
          throw problem(400, 'Not a punch of this company');
        book.savePunch(request, persona, dayOf(request.query.get('date')), punch);
      }),
      onGateway('GET /api/v1/ta/punches/:persona/hasUnprocessed', (request) => {
        const persona = book.personaIn(request);
        // Takes the two dates as they are, without widening them to a whole period.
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
          // Days with nothing waiting keep their version, so a sheet without late punches can
          // still be submitted as loaded.
          if (day.unprocessed.length === 0) continue;
          day.punches = [...day.punches, ...day.unprocessed];
          // Emptied once moved, or a second run would add the same punches again.
          day.unprocessed = [];
          // The minutes and issues of the day may have changed, so a sheet read before this is
          // refused on submitting and must be loaded again.
          day.version++;
        }
      }),

      onGateway('POST /api/v1/wfm/ta/schedules/update', (request) => {
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        const body = request.body as { date: string; startTime?: string; endTime?: string };
        if (!body.startTime || !body.endTime) throw problem(400, 'A shift has a start and an end');
        book.change(request, persona, dayOf(body.date)).shift = { startTime: body.startTime, endTime: body.endTime };
      }),
      onGateway('POST /api/v1/wfm/ta/schedules/unschedule', (request) => {
        const persona = book.personaIn(request, request.query.get('personaId') ?? '');
        // Without a shift the day can't be late, left early or absent any more.
        book.change(request, persona, dayOf((request.body as { date: string }).date)).shift = null;
      }),

      onGateway('GET /api/v1/wfm/timesheet-edits/histories/:persona', (request) => {
        const [from, to] = [dayOf(request.query.get('startDate')), dayOf(request.query.get('endDate'))];
        const all = book.historyOf(book.personaIn(request)) as { date: CalendarDay }[];
        // Both ends are included; calendar days sort as text.
        return all.filter(({ date }) => from <= date && date <= to);
      }),

      ...timesheetIssueRoutes(book),
      ...teamTimesheetRoutes(book),
    ];
  },
};
