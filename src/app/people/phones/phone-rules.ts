import { AbstractControl, Validators } from '@angular/forms';
import { Observable, debounceTime, distinctUntilChanged, filter, merge, skip, startWith, tap } from 'rxjs';
import { dialledNumber, formatPhoneNumber, phoneNumberValidatorForCountryField } from '../../core/ids/phone-number';

type Field = AbstractControl<string | null>;

/** The fields of one phone in a form. */
export interface PhoneFields {
  readonly number: Field;
  readonly countryCode: Field;
  readonly extension?: Field;
}

/** Who has emptied a number may be about to type another one for the same country. */
const NUMBER_IS_GONE = 500;

/**
 * What the fields of a phone ask of each other: a country for a number, a number for an extension. They look at each
 * other whenever they are checked, so a quick submit finds the same as a slow one.
 */
export function addPhoneRules(
  { number, countryCode, extension }: PhoneFields,
  /** Further reasons of the form for wanting the number, and whether it asks for countries at all. */
  { isRequired, hasCountry = () => true }: { isRequired?: () => boolean; hasCountry?: () => boolean } = {},
): void {
  number.addValidators([
    (control) => (isRequired?.() || extension?.value ? Validators.required(control) : null),
    phoneNumberValidatorForCountryField(countryCode),
  ]);
  countryCode.addValidators((control) => (hasCountry() && number.value ? Validators.required(control) : null));
  number.updateValueAndValidity();
  countryCode.updateValueAndValidity();
}

/** While somebody listens: checks the other fields when one changes, and writes the number as its country does. */
export function followPhone({ number, countryCode, extension }: PhoneFields): Observable<unknown> {
  // a field that is only checked again gives its old value once more: that is no change
  const changes = (field: Field) => field.valueChanges.pipe(startWith(field.value), distinctUntilChanged(), skip(1));
  return merge(
    changes(number).pipe(tap(() => countryCode.updateValueAndValidity())),
    changes(number).pipe(
      debounceTime(NUMBER_IS_GONE),
      filter((text) => !text && !!countryCode.value),
      tap(() => countryCode.setValue('')),
    ),
    changes(countryCode).pipe(
      tap((code) => {
        if (code && number.value) number.setValue(formatPhoneNumber(dialledNumber(number.value), code));
        else number.updateValueAndValidity();
      }),
    ),
    ...(extension ? [changes(extension).pipe(tap(() => number.updateValueAndValidity()))] : []),
  );
}
