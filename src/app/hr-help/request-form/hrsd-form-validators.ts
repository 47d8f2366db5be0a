import { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import { addMonths } from '../../core/dates/calendar-day';
import { DateLike, toDay } from '../../core/dates/date-format';
import { today } from '../../core/dates/instant';
import { CalendarDay } from '../../core/dates/time-kinds';

/** An empty field is the business of `required`. 0 and an empty tick count as empty, too. */
const unlessEmpty =
  (errorKey: string, isWrong: (value: unknown) => boolean): ValidatorFn =>
  ({ value }: AbstractControl<unknown>): ValidationErrors | null =>
    value && isWrong(value) ? { [errorKey]: true } : null;

/** Days are compared as days: a field holds no time of day. */
const comparedTo = (errorKey: string, isWrong: (day: CalendarDay, limit: CalendarDay) => boolean) => {
  return (limit: DateLike): ValidatorFn =>
    unlessEmpty(errorKey, (value) => {
      const [day, limitDay] = [toDay(value as DateLike), toDay(limit)];
      return !!day && !!limitDay && isWrong(day, limitDay);
    });
};
const bornAgainst = (errorKey: string, isWrong: (day: CalendarDay, latest: CalendarDay) => boolean) => {
  return (years: number): ValidatorFn =>
    unlessEmpty(errorKey, (value) => {
      const day = toDay(value as DateLike);
      return !!day && isWrong(day, addMonths(today(), -12 * Number(years)));
    });
};

export const HrsdFormValidators = {
  greaterThan: (limit: number) => unlessEmpty('invalidGreaterThan', (value) => Number(value) <= Number(limit)),
  lessThan: (limit: number) => unlessEmpty('invalidLessThan', (value) => Number(value) >= Number(limit)),
  equals: (wanted: unknown) => unlessEmpty('invalidEquals', (value) => value !== wanted),
  notEquals: (unwanted: unknown) => unlessEmpty('invalidNotEquals', (value) => value === unwanted),
  dateAfter: comparedTo('invalidDateAfter', (day, limit) => day <= limit),
  dateAfterOrEquals: comparedTo('invalidDateAfterOrEquals', (day, limit) => day < limit),
  dateBefore: comparedTo('invalidDateBefore', (day, limit) => day >= limit),
  dateBeforeOrEqual: comparedTo('invalidDateBeforeOrEqual', (day, limit) => day > limit),
  dateEquals: comparedTo('invalidDateEquals', (day, limit) => day !== limit),
  dateNotEquals: comparedTo('invalidDateNotEquals', (day, limit) => day === limit),
  belowAge: bornAgainst('invalidBelowAge', (day, latest) => day <= latest),
  aboveAge: bornAgainst('invalidAboveAge', (day, latest) => day > latest),
  /** "true": a day to come; anything else: a day that has passed. */
  futureDate: (isFuture: unknown) =>
    unlessEmpty('inValidFutureDate', (value) => {
      const day = toDay(value as DateLike);
      if (!day) return false;
      return isFuture === 'true' ? day <= today() : day >= today();
    }),
  noWhitespace: ({ value }: AbstractControl<unknown>): ValidationErrors | null =>
    // eslint-disable-next-line @typescript-eslint/no-base-to-string -- such a rule stands at fields of text
    String(value || '').trim() ? null : { whitespace: true },
};
