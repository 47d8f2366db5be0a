import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ValidatorFn } from '@angular/forms';
import { parseClock } from '../../../../core/dates/clock-time';
import { today } from '../../../../core/dates/instant';
import { CalendarDay } from '../../../../core/dates/time-kinds';
import { ShownTexts } from '../../../../core/text/shown-texts';
import { hoursOn } from '../domain/time-entry';

/** What is asked for at the other end of a time of that day: 8:00 to 8:00 is no work. */
export function endOf(
  start: FormControl<string | null>,
  dayOf: () => { readonly date?: CalendarDay | null; readonly timeZone?: string | null } | null,
  ...others: readonly ValidatorFn[]
): FormControl<string | null> {
  const hasLength: ValidatorFn = ({ value }) => {
    const [from, to] = [parseClock(start.value), parseClock(value as string | null)];
    if (!from || !to) return null;
    const { date, timeZone } = dayOf() ?? {};
    return hoursOn(date ?? today(), from, to, timeZone) ? null : { noLength: true };
  };
  const end = new FormControl<string | null>(null, { validators: [...others, hasLength], updateOn: 'change' });
  start.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => end.updateValueAndValidity());
  return end;
}

/** What the field says then. */
export function noLengthMessage(): () => { readonly noLength: string } {
  const texts = inject(ShownTexts);
  return () => ({ noLength: texts.translate('wfm.ta.page.employee.timesheet.noLength') });
}
