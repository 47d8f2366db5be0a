/*
 * Reads the first and last day that a request asks for, from its body or its query, and refuses a
 * range that isn't seven days long.
 */
import { addDays } from '../../../src/app/core/dates/calendar-day';
import { problem } from '../../frame/answer';
import type { SignedInRequest } from '../../frame/area';
import { dayOf } from './workforce-timesheet-book';

export interface Days {
  readonly startDate: string;
  readonly endDate: string;
}
/** Last day of a request's range; it covers a week. */
export const rangeOf = ({ startDate, endDate }: Days) => {
  const [first, last] = [dayOf(startDate), dayOf(endDate)];
  // 2024-01-01 to 2024-01-07 passes; the weekday it begins on doesn't matter here.
  if (addDays(first, 6) !== last) throw problem(400, 'A week has seven days');
  return { first, last };
};
export const asked = ({ query }: SignedInRequest) =>
  rangeOf({ startDate: query.get('startDate') ?? '', endDate: query.get('endDate') ?? '' });
