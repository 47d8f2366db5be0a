import { addDays } from './iso-date';

/** Days as ISO texts. An end without a start comes from a field that was typed into first. */
export interface IsoDateRange {
  start?: string;
  end?: string;
}

/** What a range becomes when its owner chooses one more day. */
export function extendRange({ start, end }: IsoDateRange, day: string): IsoDateRange {
  if (!start) return end && end >= day ? { start: day, end } : { start: day };
  return end || day < start ? { start: day } : { start, end: day };
}

/** The ends that are set, the start first. */
export const endsOf = ({ start, end }: IsoDateRange): string[] => [start, end].filter((day) => day !== undefined);

/** From the start up to, not including, the end. */
export function daysBeforeEnd({ start, end }: IsoDateRange): string[] {
  const days: string[] = [];
  if (!start || !end) return days;
  for (let day = start; day < end; day = addDays(day, 1)) days.push(day);
  return days;
}
