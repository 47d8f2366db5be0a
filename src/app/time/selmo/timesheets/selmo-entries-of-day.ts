import { SELMO_LOOKUP_FIELDS } from './selmo-lookup-fields';
import {
  SelmoElapsedTime,
  SelmoElapsedTimeChange,
  SelmoElapsedTimesBody,
  SelmoWorkDetail,
} from './selmo-timesheet.model';

type Entry = Partial<SelmoElapsedTime & SelmoWorkDetail>;

const said = (entry: Entry): string => {
  const { ovrId, id, startTime, endTime, minutes, rate } = entry;
  const labor = SELMO_LOOKUP_FIELDS.map(({ record }) => entry[record]?.name);
  // what is missing reads as null
  return JSON.stringify([ovrId, id, startTime, endTime, minutes, rate, ...labor]);
};

/** Whether an entry still says what the user saw: a change replaces the whole of it. */
export const isUnchanged = (before: Entry, now: readonly Entry[]): boolean =>
  now.some((entry) => said(entry) === said(before));

/** What goes out for one elapsed time. Null when somebody has changed or deleted it meanwhile. */
export function elapsedTimesToSend(
  now: readonly SelmoElapsedTime[],
  { before, after }: Pick<SelmoElapsedTimeChange, 'before' | 'after'>,
): SelmoElapsedTimesBody['elapsedtimes'] | null {
  if (before) return isUnchanged(before, now) ? [after] : null;
  // what the day has by itself would go with the first time that is written down
  const [primaryElapsedTime, ...others] = now;
  return primaryElapsedTime && others.length === 0 && !primaryElapsedTime.ovrId ? [primaryElapsedTime, after] : [after];
}
