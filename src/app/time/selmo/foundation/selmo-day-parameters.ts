import { CalendarDay } from '../../../core/dates/time-kinds';

/** A day as the server takes it: as a moment of that day, or as its date alone. */
export const toApiDate = (day: CalendarDay): string => `${day}T00:00:00`;
export const toDateParam = (day: CalendarDay): string => `${day.replaceAll('-', '')} 000000`;
