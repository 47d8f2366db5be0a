import { addDays, addMonths } from '../../../core/dates/calendar-day';
import { MIDNIGHT } from '../../../core/dates/clock-time';
import { instantAt, now, today } from '../../../core/dates/instant';
import { CalendarDay, Instant } from '../../../core/dates/time-kinds';
import { FeedbackDateOptionType } from '../shared/feedback.codes';

/** What gives people more time, or less. */
export const CHANGES_DUE_DATE = 'Feedback: due date';

export interface FeedbackDateOption {
  readonly type: FeedbackDateOptionType;
  /** Absent while the user has picked none. */
  readonly date: CalendarDay | null;
  readonly label?: string;
}

// made at each use: an app that stays open overnight mustn't ask from yesterday on
export const defaultStartDateOption = (): FeedbackDateOption => startOption(FeedbackDateOptionType.NOW, null);
export const defaultDueDateOption = (): FeedbackDateOption =>
  dueOption(FeedbackDateOptionType.IN_A_WEEK, today(), null);

export const START_TYPES = [FeedbackDateOptionType.NOW, FeedbackDateOptionType.PICK_A_DATE] as const;
export const DUE_TYPES = [
  FeedbackDateOptionType.IN_A_WEEK,
  FeedbackDateOptionType.IN_TWO_WEEKS,
  FeedbackDateOptionType.IN_A_MONTH,
  FeedbackDateOptionType.PICK_A_DATE,
] as const;

export const startOption = (type: FeedbackDateOptionType, picked: CalendarDay | null): FeedbackDateOption => ({
  type,
  date: type === FeedbackDateOptionType.NOW ? today() : picked,
});

/** Counted from the start. */
export function dueOption(
  type: FeedbackDateOptionType,
  start: CalendarDay | null,
  picked: CalendarDay | null,
): FeedbackDateOption {
  if (type === FeedbackDateOptionType.PICK_A_DATE) return { type, date: picked };
  if (!start) return { type, date: null };
  if (type === FeedbackDateOptionType.IN_A_MONTH) return { type, date: addMonths(start, 1) };
  return { type, date: addDays(start, type === FeedbackDateOptionType.IN_TWO_WEEKS ? 14 : 7) };
}

/** Both are there, nothing starts in the past, and a due day, which ends it as it begins, comes after the start. */
export const areValidDates = (start: FeedbackDateOption, due: FeedbackDateOption): boolean =>
  !!start.date && !!due.date && start.date >= today() && due.date > start.date;

/** By the user's own clock: at once, or when the day begins. */
export const startInstant = ({ date }: FeedbackDateOption): Instant =>
  !date || date <= today() ? now() : instantAt(date, MIDNIGHT);
export const dueInstant = (day: CalendarDay): Instant => instantAt(day, MIDNIGHT);
