import { writeDay } from '../../foundation/date-reading';
import { text } from '../../foundation/translation';

/** What can be wrong with a date, as fields report it and forms carry it. */
export const InputValidationCode = { MissingValue: 'missing_value' } as const;

export const DateValidationCode = {
  InvalidDate: 'invalid_date',
  InvalidYearLength: 'invalid_year_length',
  MissingDay: 'day_missing',
  MissingMonth: 'month_missing',
  MissingYear: 'year_missing',
  MissingDayMonth: 'day_and_month_missing',
  MissingDayYear: 'day_and_year_missing',
  MissingMonthYear: 'month_and_year_missing',
  DisabledDate: 'disabled_date',
  PriorToMinDate: 'prior_to_min_date',
  PosteriorToMaxDate: 'posterior_to_max_date',
} as const;

export const DateRangeValidationCode = { EndDateBeforeStartDate: 'end_date_before_start_date' } as const;

export const DateInputValidationCode = { ...InputValidationCode, ...DateValidationCode, ...DateRangeValidationCode };

type ValueOf<T> = T[keyof T];
export type DateValidationCode = ValueOf<typeof DateValidationCode>;
export type DateInputValidationCode = ValueOf<typeof DateInputValidationCode>;

interface Bounds {
  minDate?: string;
  maxDate?: string;
  startDate?: string;
}

/** The code in words. The two ends of a range have texts of their own. */
export function dateMessage(code: string, bounds: Bounds, end?: 'start' | 'end'): string {
  const entry = end ? `DATE_RANGE_PICKER.${end}_${code}` : `DATE_PICKER.${code}`;
  return text(`${entry.toUpperCase()}.message`, `${end ? `${end} ` : ''}date: ${code}`, {
    min_date: writeDay(bounds.minDate, 'L'),
    max_date: writeDay(bounds.maxDate, 'L'),
    start_date: writeDay(bounds.startDate, 'L'),
  });
}
