import { clockAt, toLocalText } from './clock-time';
import { readIsoText } from './iso-text';
import { CalendarDay, ClockTime, Instant } from './time-kinds';

// A time zone is a name like "America/New_York"; without one, the device's own counts.

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

const fromMillis = (millis: number): Instant | null =>
  Number.isFinite(millis) && Math.abs(millis) < 8.64e15 ? (new Date(millis).toISOString() as Instant) : null;

/** A text must say where its time was told ("Z" or an offset); one that doesn't is a day and a clock time: `instantAt`. */
export function parseInstant(value: string | number | Date | null | undefined): Instant | null {
  if (typeof value === 'number') return fromMillis(value);
  if (value instanceof Date) return fromMillis(value.getTime());
  const iso = readIsoText(value ?? '');
  return iso && iso.offset !== null ? fromMillis(iso.written - iso.offset) : null;
}

/** Since the first moment of 1970. */
export const toMillis = (instant: Instant): number => Date.parse(instant);
export const now = (): Instant => new Date().toISOString() as Instant;
/** Negative when the end comes first. */
export const minutesBetween = (start: Instant, end: Instant): number => (toMillis(end) - toMillis(start)) / MINUTE;

const clocks = new Map<string, Intl.DateTimeFormat | null>();

/**
 * Null for a zone that the device doesn't know: its tables are as old as its system. Its own clock then has to do, for
 * showing as for sending.
 */
function clockIn(zone: string): Intl.DateTimeFormat | null {
  const known = clocks.get(zone);
  if (known !== undefined) return known;
  let clock: Intl.DateTimeFormat | null = null;
  try {
    const [numeric, hourCycle] = ['numeric', 'h23'] as const;
    const fields = { year: numeric, month: numeric, day: numeric, hour: numeric, minute: numeric, second: numeric };
    clock = new Intl.DateTimeFormat('en-US', { ...fields, hourCycle, timeZone: zone });
  } catch {
    // stays null
  }
  clocks.set(zone, clock);
  return clock;
}

/** How far the clocks of the zone are ahead of Greenwich at that moment, in milliseconds. */
export function offsetAt(millis: number, zone?: string): number {
  const clock = zone ? clockIn(zone) : null;
  // asked anew each time: the user may travel while the app is open
  if (!clock) return -new Date(millis).getTimezoneOffset() * MINUTE;
  const shown = Object.fromEntries(clock.formatToParts(millis).map(({ type, value }) => [type, Number(value)]));
  const { year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0 } = shown;
  return Date.UTC(year, month - 1, day, hour, minute, second) - Math.floor(millis / 1000) * 1000;
}

const written = (instant: Instant, zone?: string): number => {
  const millis = toMillis(instant);
  return millis + offsetAt(millis, zone);
};

/** The day that the moment falls on there. */
export const dayAt = (instant: Instant, zone?: string): CalendarDay =>
  new Date(written(instant, zone)).toISOString().slice(0, 10) as CalendarDay;
/** What the clocks show there at that moment. */
export const clockTimeAt = (instant: Instant, zone?: string): ClockTime => clockAt(written(instant, zone) / 1000);
export const today = (zone?: string): CalendarDay => dayAt(now(), zone);

/**
 * When the clocks there show this. Where they are put back, the first of the two moments; where they are put forward
 * past it, as much later.
 */
export function instantAt(day: CalendarDay, time: ClockTime, zone?: string): Instant {
  const wanted = Date.parse(`${toLocalText(day, time)}Z`);
  const [before, after] = [offsetAt(wanted - DAY, zone), offsetAt(wanted + DAY, zone)];
  const offset = [before, after].find((one) => offsetAt(wanted - one, zone) === one) ?? before;
  return new Date(wanted - offset).toISOString() as Instant;
}

/** "2024-05-01T09:30:00-04:00": the moment, and what the clocks there show. */
export function toOffsetText(instant: Instant, zone?: string): string {
  const minutes = Math.round(offsetAt(toMillis(instant), zone) / MINUTE);
  const offset = clockAt(Math.abs(minutes) * 60);
  return `${toLocalText(dayAt(instant, zone), clockTimeAt(instant, zone))}${minutes < 0 ? '-' : '+'}${offset}`;
}
