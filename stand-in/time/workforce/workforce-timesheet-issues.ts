/*
 * Lists the open issues of a manager's team and settles them one at a time. Issues aren't stored:
 * the list is worked out from the days in the book on each request, so settling one means changing
 * its day until issuesOf no longer finds it. That happens by adding punches, by adding a typed
 * edit, or by putting the issue's id among the accepted ones.
 */
import { dayAt } from '../../../src/app/core/dates/instant';
import type { Instant } from '../../../src/app/core/dates/time-kinds';
import { problem } from '../../frame/answer';
import { onGateway, type Route } from '../../frame/area';
import type { TimesheetBook } from './workforce-timesheet-book';
import { daysIn, ISSUE_TYPES, issuesOf, periodAround, TIME_CODES } from './workforce-timesheet-days';

/**
 * Missing punches can't be accepted in this list, only filled in. The map puts the common prefix
 * before each key, as in domain.timesheetIssue.resolution.addPunch.
 */
const RESOLUTIONS = [
  { code: 'ADD_PUNCH', nameKey: 'addPunch', issueTypes: ['MISSING_CHECK_OUT', 'MISSING_CHECK_IN'] },
  { code: 'ADD_PUNCH_PAIR', nameKey: 'addPunchPair', issueTypes: ['ABSENT'] },
  { code: 'CHANGE_TIME_CODE', nameKey: 'changeTimeCode', issueTypes: ['ABSENT'] },
  { code: 'ACCEPT', nameKey: 'accept', issueTypes: ['LATE', 'ABSENT', 'LEFT_EARLY', 'SHORT_BREAK'] },
].map(({ nameKey, ...rest }) => ({ ...rest, nameKey: `domain.timesheetIssue.resolution.${nameKey}` }));

/** What is wrong with the hours of a team, and how its manager settles it. */
export const timesheetIssueRoutes = (book: TimesheetBook): readonly Route[] => [
  onGateway('GET /api/v1/wfm/timesheet-issues/issue-types', () => ISSUE_TYPES),
  onGateway('GET /api/v1/wfm/timesheet-issues/issue-resolution-types', () => RESOLUTIONS),
  onGateway('GET /api/v1/wfm/timesheet-issues/unresolved-issue-details', (request) => {
    const teams = book.askedTeams(request);
    // Only the current period is searched, and issuesOf yields nothing from today on.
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
    // Comes before the first change, so a refused request leaves the day as it was.
    if (!book.isManagerOf(request, persona)) throw problem(403, 'Only managers resolve issues');
    const body = request.body as { resolutionType: string; punchTimes?: string[]; timeCode?: { id: string } };
    const isMissingIn = request.params['issue']?.endsWith('MISSING_CHECK_IN');
    // Two times are a check-in and a check-out, in that order. A single time is the check-in if
    // that is what's missing, and otherwise the check-out.
    const types = body.punchTimes?.length === 2 || isMissingIn ? ['CHECK_IN', 'CHECK_OUT'] : ['CHECK_OUT'];
    for (const [index, time] of (body.punchTimes ?? []).entries()) {
      // The day is taken in the employee's zone. A later day is allowed, so a shift may end after
      // midnight.
      if (dayAt(time as Instant, book.zoneOf(persona)) < day.date) throw problem(400, 'The punch lies before its day');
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
      // With an edit on it the day is no longer absent, so that issue goes away by itself.
      book.change(request, persona, day.date).edits.push(edit);
    }
    // A body with neither times nor a known time code accepts the issue. The id must match the one
    // issuesOf builds, or the filter there won't drop it.
    if (!body.punchTimes?.length && !code) day.accepted.add(request.params['issue'] ?? '');
  }),
];
