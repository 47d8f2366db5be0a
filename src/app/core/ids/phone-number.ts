export interface PhoneNumber {
  readonly type?: string;
  readonly number: string;
  readonly countryCode?: string | null;
  readonly extension?: string | null;
}

export const digitsOnly = (text: string | null | undefined): string => (text ?? '').replace(/\D/g, '');

const NORTH_AMERICA = ['USA', 'CAN'];

/** As people of that country write it; other numbers, and incomplete ones, stay as they are stored. */
export function displayPhoneNumber(number: string | null | undefined, countryCode?: string | null): string {
  const digits = digitsOnly(number).replace(/^1(?=\d{10}$)/, '');
  const isComplete = digits.length === 10 && NORTH_AMERICA.includes(countryCode ?? 'USA');
  return isComplete ? `(${digits.slice(0, 3)}) ${digits.slice(3, 6)}-${digits.slice(6)}` : (number ?? '');
}

/** The same list with its numbers fit for display. */
export const displayPhoneNumbers = <T extends PhoneNumber>(numbers: readonly T[]): T[] =>
  numbers.map((phone) => ({ ...phone, number: displayPhoneNumber(phone.number, phone.countryCode) }));
