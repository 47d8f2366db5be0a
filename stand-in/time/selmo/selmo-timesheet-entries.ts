/*
 * Answers the posts that change one day of a timesheet: its clocks, elapsed times, work details,
 * premiums, absences and comment. The handlers reach their day through onOpenDay, which looks it
 * up with dayOf, turns locked days away and otherwise lets a callback change the day in place.
 * They answer with accepted or a message, not with the changed day. New entries of all lists draw
 * their ids from one shared counter.
 */
import type { Route } from '../../frame/area';
import {
  ABSENCES,
  accepted,
  CODES,
  type Entry,
  HOUR_TYPES,
  LABOR_SHAPE,
  messages,
  minutesBetween,
  OPTIONAL_NAME,
  postTimesheet,
  type TimesheetDay,
  type TimesheetDays,
  typeOf,
  withNames,
} from './selmo-timesheet-days';

/** What is entered on a day, and taken off it. */
export function dayEntryRoutes({ dayOf }: TimesheetDays): readonly Route[] {
  // Elapsed times, work details and premiums share this counter, so a number given out for one
  // list isn't given out again for another. It is raised before use: the first id is 1, or E1 for
  // an elapsed time.
  let lastId = 0;
  /** Nobody changes what is closed. */
  const onOpenDay = (id: number, change: (day: TimesheetDay) => void) => {
    const day = dayOf(id);
    // Returning before the callback runs leaves a locked day exactly as it was.
    if (day.readOnly) return messages(`Date: ${day.workDate.slice(0, 10)} Message: This day is locked.`);
    change(day);
    return accepted;
  };

  return [
    postTimesheet('clocks', { workSummaryId: 'number', clocks: 'list' }, (body: TimesheetDay['clocks']) =>
      onOpenDay(body.workSummaryId, (day) => {
        const clocks = body.clocks.map((one) => ({ ...one, type: typeOf(one.type.name) }));
        // The posted list replaces the old one whole. Times are compared as text, which gives time
        // order as long as the stamps share one ISO form. The map above made a new array, so
        // sorting doesn't reorder the body.
        day.clocks = { ...body, clocks: clocks.sort((a, b) => a.time.localeCompare(b.time)) };
        // Because the list is sorted, find takes the earliest of each type. If either is missing,
        // the work details stay untouched.
        const [on, off] = ['ON', 'OFF'].map((name) => day.clocks.clocks.find(({ type }) => type.name === name));
        const [first] = day.workDetails;
        if (on && off) {
          const period = { startTime: on.time, endTime: off.time, minutes: minutesBetween(on.time, off.time) };
          // Object.assign writes just start, end and minutes, so the id, rate and labor of an
          // existing first entry survive new clocks.
          if (first) Object.assign(first, period);
          else {
            const labor = { timecode: CODES[0], hourType: HOUR_TYPES[0] };
            day.workDetails.push({ id: ++lastId, workSummaryId: day.id, rate: null, ...labor, ...period });
          }
        }
      }),
    ),
    postTimesheet(
      'work-summaries/:id/elapsed-times',
      { empId: 'string', worksDate: 'string', elapsedtimes: 'list' },
      ({ elapsedtimes }: { elapsedtimes: TimesheetDay['elapsedTimes'] }, { params }) =>
        onOpenDay(Number(params['id']), (day) => {
          for (const sent of elapsedtimes) {
            // what came from here comes back as it was
            const isOwn = typeof sent['timecode'] === 'object';
            if (isOwn) continue;
            // Names from withNames are spread last and win over what was sent. With lastId at 4,
            // an entry without ovrId becomes E5.
            const entry = { ...sent, ...withNames(sent), ovrId: sent.ovrId ?? `E${++lastId}` };
            // A known ovrId is replaced at its place and an unknown one is appended. Entries that
            // weren't sent stay, so removing one takes the delete route.
            const at = day.elapsedTimes.findIndex(({ ovrId }) => ovrId === entry.ovrId);
            if (at < 0) day.elapsedTimes.push(entry);
            else day.elapsedTimes[at] = entry;
          }
        }),
    ),
    postTimesheet(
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
          // The shape lets only D and P through, so whatever isn't D is a premium.
          const list = workType === 'D' ? day.workDetails : day.premiums;
          // Start and end arrive as milliseconds and are kept as ISO text; a missing one adds no
          // key at all. Minutes are taken as sent, or 0, and not worked out from the times.
          const entry: Entry = {
            ...rest,
            ...withNames(rest),
            minutes,
            id: body.id ?? ++lastId,
            ...(startTime && { startTime: new Date(startTime).toISOString() }),
            ...(endTime && { endTime: new Date(endTime).toISOString() }),
          };
          // An edit replaces the whole entry instead of merging, so fields that aren't sent again
          // are gone.
          const at = list.findIndex(({ id }) => id === entry.id);
          if (at < 0) list.push(entry);
          else list[at] = entry;
        }),
    ),
    postTimesheet(
      ':kind/delete',
      { workSummaryId: 'number', id: (id) => typeof id === 'number' || typeof id === 'string' },
      ({ workSummaryId, id }: { workSummaryId: number; id: unknown }) =>
        onOpenDay(workSummaryId, (day) => {
          // All three lists are searched, whatever kind the path names. The comparison is strict:
          // 'E3' can match an elapsed time but not the work detail with the number 3. An unknown
          // id removes nothing.
          day.elapsedTimes = day.elapsedTimes.filter(({ ovrId }) => ovrId !== id);
          day.workDetails = day.workDetails.filter((entry) => entry.id !== id);
          day.premiums = day.premiums.filter((entry) => entry.id !== id);
        }),
    ),
    postTimesheet(
      'absent',
      { workSummaryId: 'number', timecodeName: 'string' },
      ({ workSummaryId, timecodeName }: { workSummaryId: number; timecodeName: string }) =>
        onOpenDay(workSummaryId, (day) => {
          // A name that isn't among the absences sets null, which clears the absence of the day.
          day.absentTimeCode = ABSENCES.find(({ name }) => name === timecodeName) ?? null;
        }),
    ),
    postTimesheet(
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
          // Null stands for a time that wasn't given and becomes undefined; 0 would still be a
          // real time here.
          const [startTime, endTime] = [body.startTime, body.endTime].map((time) =>
            time === null ? undefined : new Date(time).toISOString(),
          );
          // This adds an entry on every post and never replaces one. Without both times it counts
          // 480 minutes, which is eight hours.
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
    postTimesheet(
      'work-summary-comments',
      { workSummaryId: 'number', comments: 'string' },
      ({ workSummaryId, comments }: { workSummaryId: number; comments: string }) =>
        onOpenDay(workSummaryId, (day) => {
          // An empty text is stored as null, so clearing the comment and never having had one look
          // the same.
          day.comments = comments || null;
        }),
    ),
  ];
}
