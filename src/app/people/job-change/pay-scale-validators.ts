import { AbstractControl, ValidatorFn } from '@angular/forms';
import { parseDay } from '../../core/dates/calendar-day';
import { CalendarDay } from '../../core/dates/time-kinds';
import { PayStep } from '../../core/employee-data/people/employment.model';
import { Job, PayScale } from '../employment/job-data/job-data.model';

/** What the steps of a scale pay on a day: by the newest table that was in force before it. */
export const stepsBefore = (scale: PayScale, day: CalendarDay): readonly PayStep[] | undefined =>
  scale.stepInfos?.find(({ effectiveDate }) => {
    const start = parseDay(effectiveDate);
    return start !== null && start < day;
  })?.paySteps;

/** Steps are paid only once their table is in force. */
export const PayScaleValidators = {
  /** On the day of the change. */
  effectiveDate:
    (scale: PayScale | null): ValidatorFn =>
    ({ value }: AbstractControl<CalendarDay | null>) =>
      value && scale && !stepsBefore(scale, value) ? { effectiveDate: true } : null,

  /** On the pay scale. */
  payScaleDate:
    (day: CalendarDay | null): ValidatorFn =>
    ({ value }: AbstractControl<PayScale | null>) =>
      day && value?.stepInfos && !stepsBefore(value, day) ? { payScaleDate: true } : null,

  /** On the job. */
  jobPayScale: (({ value }: AbstractControl<Job | null>) =>
    value?.usePayScales && value.payScalesCodes?.length === 0 ? { payScaleEmpty: true } : null) satisfies ValidatorFn,
};
