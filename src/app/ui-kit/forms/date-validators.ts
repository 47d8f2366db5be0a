import { AbstractControl, AsyncValidatorFn, ValidationErrors, ValidatorFn } from '@angular/forms';
import dayjs from 'dayjs';
import { of } from 'rxjs';

type DateLike = Date | string | number | null | undefined;
type Unit = 'day' | 'month' | 'year' | 'hour' | 'minute';

const error = (key: string): ValidationErrors => ({ [key]: true });

/** What can't be read as a date passes: it lies neither before nor after the bound. */
const check =
  (key: string, bound: DateLike, isWrong: (value: dayjs.Dayjs, bound: dayjs.Dayjs) => boolean): ValidatorFn =>
  ({ value }: AbstractControl<DateLike>) =>
    value != null && bound != null && isWrong(dayjs(value), dayjs(bound)) ? error(key) : null;

export const DateValidators = {
  minDate: (bound: DateLike, unit?: Unit): ValidatorFn =>
    check('minDate', bound, (value, earliest) => value.isBefore(earliest, unit)),
  maxDate: (bound: DateLike, unit?: Unit): ValidatorFn =>
    check('maxDate', bound, (value, latest) => value.isAfter(latest, unit)),
  /** The value must not lie on that day. */
  sameDay: (day: DateLike): ValidatorFn => check('sameDay', day, (value, other) => value.isSame(other, 'day')),
};

export interface DateRange {
  readonly startDate?: DateLike;
  readonly endDate?: DateLike;
}

export const requiresStartAndEndDate: ValidatorFn = ({ value }: AbstractControl<DateRange | null>) =>
  value?.startDate && value.endDate ? null : error('required');

/** The range must begin after the given date. */
export const startAfter =
  (date: DateLike): ValidatorFn =>
  ({ value }: AbstractControl<DateRange | null>) =>
    value?.startDate && date != null && !dayjs(value.startDate).isAfter(dayjs(date)) ? error('startAfter') : null;

export const requiresStartAndEndDateAsync: AsyncValidatorFn = (control) => of(requiresStartAndEndDate(control));
export const startAfterAsync =
  (date: DateLike): AsyncValidatorFn =>
  (control) =>
    of(startAfter(date)(control));
