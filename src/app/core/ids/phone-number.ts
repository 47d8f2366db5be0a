import { AbstractControl, ValidatorFn } from '@angular/forms';

export interface PhoneNumber {
  readonly type?: string;
  readonly number: string;
  readonly countryCode?: string | null;
  readonly extension?: string | null;
  /** All others are alternate numbers. */
  readonly primary?: boolean;
  readonly private?: boolean | null;
}

export const digitsOnly = (text: string | null | undefined): string => (text ?? '').replace(/\D/g, '');

/** As it is dialled: a "+" says that the country's own number follows. Without it somebody else would be called. */
export function dialledNumber(text: string | null | undefined): string {
  const digits = digitsOnly(text);
  return digits && text?.trim().startsWith('+') ? `+${digits}` : digits;
}

const NORTH_AMERICA = ['USA', 'CAN'];

/** As people of that country write it; other numbers, and incomplete ones, stay as they are stored. */
export function displayPhoneNumber(number: string | null | undefined, countryCode?: string | null): string {
  // with the "+" of another country it is none of theirs, however long it is
  const digits = dialledNumber(number).replace(/^\+?1(?=\d{10}$)/, '');
  const isComplete = /^\d{10}$/.test(digits) && NORTH_AMERICA.includes(countryCode ?? 'USA');
  return isComplete ? `(${digits.slice(0, 3)}) ${digits.slice(3, 6)}-${digits.slice(6)}` : (number ?? '');
}

/** The same list with its numbers fit for display. */
export const displayPhoneNumbers = <T extends PhoneNumber>(numbers: readonly T[]): T[] =>
  numbers.map((phone) => ({ ...phone, number: displayPhoneNumber(phone.number, phone.countryCode) }));

/** A number that is being typed has digits only, until there are more of them than this. */
export const phoneNumberFormatThreshold = 9;
/** No number in the world is longer. */
export const phoneNumberMaxDigits = 15;

/** Without a country nobody knows how the number is written. */
export const formatPhoneNumber = (digits: string, countryCode: string | null | undefined): string =>
  displayPhoneNumber(digits, countryCode ?? '');

/** What a field shows of a number while it is typed. */
export function normalizeNumberInput(text: string, countryCode: string | null | undefined): string {
  const digits = digitsOnly(text);
  return digits.length > phoneNumberFormatThreshold
    ? formatPhoneNumber(digits.slice(0, phoneNumberMaxDigits), countryCode)
    : digits;
}

function isPhoneNumber(text: string, countryCode: string | null | undefined): boolean {
  const digits = digitsOnly(text);
  if (/[^\d\s()+./-]/.test(text)) return false;
  if (NORTH_AMERICA.includes(countryCode ?? '')) return /^1?\d{10}$/.test(digits);
  return digits.length >= 4 && digits.length <= phoneNumberMaxDigits;
}

/** An empty number passes: whether one is needed is the form's business. */
export const phoneNumberValidators =
  (countryCode: string | null | undefined): ValidatorFn =>
  ({ value }: AbstractControl<string | null>) =>
    !value || isPhoneNumber(value, countryCode) ? null : { phoneNumber: true };

/** The same for the country that is chosen in another field by then. */
export const phoneNumberValidatorForCountryField =
  (country: AbstractControl<string | null>): ValidatorFn =>
  (number) =>
    phoneNumberValidators(country.value)(number);

/** The phones of a form as a server takes them: without what only makes them readable, and nothing left of one that was taken out. */
export const normalizePhoneNumbers = <T extends PhoneNumber>(phones: readonly T[]): T[] =>
  phones.map((phone) => {
    const number = dialledNumber(phone.number);
    return number
      ? { ...phone, number, extension: digitsOnly(phone.extension) }
      : { ...phone, number, extension: '', countryCode: '' };
  });
