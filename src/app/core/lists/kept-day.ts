import { today } from '../dates/instant';
import { CalendarDay } from '../dates/time-kinds';

/** Everything that the store keeps of a server's data knows the day on which it came. */
export interface KeptOnDay {
  /** By the device's own calendar; null before anything has come. */
  readonly day: CalendarDay | null;
  /** When it came, in milliseconds. */
  readonly since?: number;
}

/**
 * An app can stay open for weeks. What came on another day stays on the screen, and is asked for again as soon as its
 * page is opened: filter `navigatedToPage` by this. A page that is there when the app comes to the front on another day
 * counts as opened anew.
 */
export const isOfToday = ({ day = null }: Partial<KeptOnDay>): boolean => day === today();

/** The user asks for all of it anew: the next visit loads it, as on another day. */
export const withoutDays = <E extends Partial<KeptOnDay>>(entries: Readonly<Record<string, E>>): Record<string, E> =>
  Object.fromEntries(Object.entries(entries).map(([id, entry]) => [id, { ...entry, day: null }]));
