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

/** The limits of a field that names none. */
export const USUAL_LIMITS = { minDate: '1900-01-01', maxDate: '2100-12-31' } as const;

export const DateRangeValidationCode = { EndDateBeforeStartDate: 'end_date_before_start_date' } as const;

export const DateInputValidationCode = { ...InputValidationCode, ...DateValidationCode, ...DateRangeValidationCode };

type ValueOf<T> = T[keyof T];
export type DateValidationCode = ValueOf<typeof DateValidationCode>;
export type DateInputValidationCode = ValueOf<typeof DateInputValidationCode>;
