import { Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { roundHalfToEven } from '../../core/numbers/rounding';

/** Rounds what the user has entered, half to even, once they go on or send the form. */
@Directive({ selector: '[orvoGaussianRound]', host: { '(change)': 'round()', '(focusout)': 'round()' } })
export class GaussianRoundDirective {
  readonly decimalPlaces = input.required<number>();
  private readonly field = inject(NgControl, { self: true });

  protected round(): void {
    const value = this.field.control?.value as unknown;
    if (value === null || value === '' || !Number.isFinite(Number(value))) return;
    const rounded = roundHalfToEven(Number(value), this.decimalPlaces());
    if (rounded !== Number(value)) this.field.control!.setValue(rounded);
  }
}
