import { addDays, parseDay } from '../../../../core/dates/calendar-day';
import { parseClock } from '../../../../core/dates/clock-time';
import { dayAt, instantAt, parseInstant } from '../../../../core/dates/instant';
import { CalendarDay, Instant } from '../../../../core/dates/time-kinds';
import { named } from '../../shared/domain/named';

/** What they ask for: one time, two times, a time code. All others ask for nothing. */
export const WfmIssueResolution = named('ADD_PUNCH', 'ADD_PUNCH_PAIR', 'CHANGE_TIME_CODE');

interface Issue {
  readonly type: string;
  readonly startTime?: string | null;
  readonly endTime?: string | null;
  readonly timeZone?: string;
}

/** One that names no kinds of issues ends them all. */
export const resolutionsOf = <R extends { readonly issueTypes?: readonly string[] | null }>(
  { type }: Issue,
  resolutions: readonly R[],
): readonly R[] => resolutions.filter(({ issueTypes }) => !issueTypes?.length || issueTypes.includes(type));

/** On which day somebody began. */
export function dayOfIssue({ startTime, endTime, timeZone }: Issue, date?: string | null): CalendarDay | null {
  const known = parseInstant(startTime) ?? parseInstant(endTime);
  return parseDay(date) ?? (known && dayAt(known, timeZone));
}

/** A missing end lies behind the known start, also past midnight; a missing start before the known end. */
export function momentOfMissingPunch(issue: Issue, picked: string | null, date?: string | null): Instant | null {
  const { timeZone } = issue;
  const [start, end, time] = [parseInstant(issue.startTime), parseInstant(issue.endTime), parseClock(picked)];
  const known = start ?? end;
  const day = known ? dayAt(known, timeZone) : parseDay(date);
  if (!time || !day) return null;
  const moment = instantAt(day, time, timeZone);
  if (start) return moment < start ? instantAt(addDays(day, 1), time, timeZone) : moment;
  return end && moment > end ? instantAt(addDays(day, -1), time, timeZone) : moment;
}
