import { AbstractControl, ValidationErrors } from '@angular/forms';

/** For amounts of time. An empty field is no amount, and none of their business. */
export class TavroTimeOffValidators {
  static isNegative({ value }: AbstractControl<unknown>): ValidationErrors | null {
    return value !== null && Number(value) < 0 ? { isNegative: true } : null;
  }

  /** Only the number: a text is still being typed. */
  static isZero({ value }: AbstractControl<unknown>): ValidationErrors | null {
    return value === 0 ? { isZero: true } : null;
  }
}
