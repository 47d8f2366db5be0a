import { createAction, props } from '@ngrx/store';
import { PhoneNumber, digitsOnly, displayPhoneNumber } from '../../core/ids/phone-number';

/** What the form of one number gives. */
export interface AltPhoneNumberValue {
  readonly type: string | null;
  readonly number: string;
  readonly countryCode: string | null;
  readonly private: boolean;
  /** Only for a number that is stored with one. */
  readonly extension?: string | null;
}

export interface AltPhoneNumberRequest {
  readonly employeeId: string;
  /** Both are absent for a new number. */
  readonly altPhoneNumber?: PhoneNumber;
  readonly type?: string;
}

/** The name under which they wait for each other. */
export const CHANGES_ALTERNATE_PHONES = 'Alternate phone number';

export const TappedEditAlternatePhoneNumbers = createAction(
  '[Alternate Phone Number] Tapped Edit Alternate Phone Numbers',
  props<{ payload: AltPhoneNumberRequest }>(),
);

export const isAlternate = ({ primary }: PhoneNumber): boolean => !primary;
/** They have no id: the kind and the number name one. */
export function isAlternateOf({ type, number }: PhoneNumber, phone: PhoneNumber): boolean {
  // the one on show may lack the "1" with which a number is stored
  const digitsOf = (text: string) => digitsOnly(displayPhoneNumber(text, phone.countryCode));
  return isAlternate(phone) && phone.type === type && digitsOf(phone.number) === digitsOf(number);
}

/** Without those that a record holds twice. */
export function distinctPhones(phones: readonly PhoneNumber[]): readonly PhoneNumber[] {
  const keyOf = ({ number, type, countryCode }: PhoneNumber) => [number, type, countryCode].join('|');
  return [...new Map(phones.map((phone) => [keyOf(phone), phone])).values()];
}
