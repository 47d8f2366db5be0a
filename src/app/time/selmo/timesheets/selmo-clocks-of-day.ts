import { SelmoClockChange, SelmoTimesheetClock } from './selmo-timesheet.model';

type Clocks = readonly SelmoTimesheetClock[];

/** They have no id. */
export const isSameClock = (a: SelmoTimesheetClock, b: SelmoTimesheetClock): boolean =>
  a.type.name === b.type.name && a.time === b.time && a.data === b.data;

/**
 * The server takes the clocks of a day all together: a change is laid over those that it has now. Null when somebody has
 * changed or deleted the clock meanwhile.
 */
export function clocksAfter(clocks: Clocks, { before, after }: Omit<SelmoClockChange, 'workSummaryId'>): Clocks | null {
  if (!before) return after ? [...clocks, { ...after, index: clocks.length }] : clocks;
  const found = clocks.filter((clock) => isSameClock(clock, before));
  // two that say the same are told apart by their place, which others may have moved
  const clock = found.find(({ index }) => index === before.index) ?? found[0];
  if (!clock) return null;
  if (after) return clocks.map((one) => (one === clock ? { ...one, ...after } : one));
  return clocks.filter((one) => one !== clock).map((one, index) => ({ ...one, index }));
}
