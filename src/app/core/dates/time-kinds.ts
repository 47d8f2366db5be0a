declare const kind: unique symbol;

// All three are texts, so that the store and a server can hold them, and each sorts as it stands: `a < b` is earlier.

/** "2024-05-01": a day on the calendar, the same wherever it is read. */
export type CalendarDay = string & { readonly [kind]: 'day' };

/** "09:30", with seconds only where they count ("09:30:15"): what a clock on the wall shows. */
export type ClockTime = string & { readonly [kind]: 'clock' };

/** "2024-05-01T13:30:00.000Z": one moment for everybody, whatever their clocks show. */
export type Instant = string & { readonly [kind]: 'instant' };

/** A text that may hold a date: one of the two kinds that do, or what a server sent. */
export type DateText = string & { readonly [kind]?: 'day' | 'instant' };

/** A text that may hold a time of day. */
export type TimeText = string & { readonly [kind]?: 'clock' | 'instant' };

/** For `sort`. */
export const earlierFirst = <T extends CalendarDay | ClockTime | Instant>(a: T, b: T): number =>
  a === b ? 0 : a < b ? -1 : 1;
