import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ValidatorFn } from '@angular/forms';
import { parseClock } from '../../../../core/dates/clock-time';
import { ShownTexts } from '../../../../core/text/shown-texts';

/** What is asked for at the other end of a time: 8:00 to 8:00 is no work. */
export function endOf(
  start: FormControl<string | null>,
  ...others: readonly ValidatorFn[]
): FormControl<string | null> {
  const hasLength: ValidatorFn = ({ value }) => {
    const from = parseClock(start.value);
    return from && from === parseClock(value as string | null) ? { noLength: true } : null;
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
