import { createAction, props } from '@ngrx/store';
import { PhoneNumber } from '../../core/ids/phone-number';

/** What the form of one number gives. */
export interface AltPhoneNumberValue {
  readonly type: string | null;
  readonly number: string;
  readonly countryCode: string | null;
  readonly private: boolean;
}

export interface AltPhoneNumberRequest {
  readonly employeeId: string;
  /** Both are absent for a new number. */
  readonly altPhoneNumber?: PhoneNumber;
  readonly type?: string;
}

export const TappedEditAlternatePhoneNumbers = createAction(
  '[Alternate Phone Number] Tapped Edit Alternate Phone Numbers',
  props<{ payload: AltPhoneNumberRequest }>(),
);

export const isAlternate = ({ primary }: PhoneNumber): boolean => !primary;

/** Without those that a record holds twice. */
export function distinctPhones(phones: readonly PhoneNumber[]): readonly PhoneNumber[] {
  const keyOf = ({ number, type, countryCode }: PhoneNumber) => [number, type, countryCode].join('|');
  return [...new Map(phones.map((phone) => [keyOf(phone), phone])).values()];
}
