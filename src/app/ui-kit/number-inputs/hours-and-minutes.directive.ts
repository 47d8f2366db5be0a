import { Directive, input } from '@angular/core';
import { AbstractControl } from '@angular/forms';

/**
 * Around two fields for whole numbers that are one duration. An hour and a half, typed as hours, becomes 1 and 30 once the
 * user goes on: else the fields would show two hours, and another duration would be saved.
 */
@Directive({ selector: '[pxaHoursAndMinutes]', host: { '(focusout)': 'spread()' } })
export class HoursAndMinutesDirective {
  readonly pxaHoursAndMinutes = input.required<readonly [hours: AbstractControl, minutes: AbstractControl]>();

  protected spread(): void {
    const [hours, minutes] = this.pxaHoursAndMinutes();
    const [asHours, asMinutes] = [hours, minutes].map(({ value }) => Number(value));
    if (asHours > 0 && !Number.isInteger(asHours)) {
      const total = Math.round(asHours * 60);
      hours.setValue(Math.floor(total / 60));
      minutes.setValue(total % 60);
    } else if (!Number.isInteger(asMinutes)) minutes.setValue(Math.round(asMinutes));
  }
}
