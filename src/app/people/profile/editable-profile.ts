import { Address, EmailAddressType, PxProfile } from '../../core/employee-data/people/employee.model';
import { PhoneNumber } from '../../core/ids/phone-number';
import { PeopleConstants } from '../people-constants';
import { isOfType } from './contact-groups';

const { PRIMARY, ALTERNATE } = EmailAddressType;

/** The user's e-mail addresses, with a place for each kind that is missing. */
export function restrictEditableEmails({ emails }: PxProfile): { readonly type?: string; readonly address?: string }[] {
  if (!emails) return [];
  const known = emails.filter((email) => email !== null);
  const missing = [PRIMARY, ALTERNATE].filter((type) => !known.some((email) => email.type === type));
  return [...known, ...missing.map((type) => ({ type, address: '' }))];
}

/** The main phones only, with a place for each kind that is missing. Alternate numbers have a page of their own. */
export function restrictEditablePhoneNumbers({ phoneNumbers }: PxProfile): PhoneNumber[] {
  if (!phoneNumbers) return [];
  const known = phoneNumbers.filter(({ primary }) => primary);
  const missing = ['Work', 'Home'].filter((type) => !known.some((phone) => isOfType(phone.type, type.toLowerCase())));
  const empty = { primary: true, private: null, number: '', extension: '', countryCode: '' };
  return [...known, ...missing.map((type) => ({ ...empty, type }))];
}

/** What an address is called. */
export function addressLabel(type: string | undefined): string {
  if (isOfType(type, PeopleConstants.Work)) return 'pellix.WorkAddress';
  return isOfType(type, 'mailing') ? 'pellix.MailingAddress' : 'pellix.HomeAddress';
}

/** The only address that is edited with the profile. */
export const homeAddressOf = ({ addresses }: PxProfile): Address | undefined =>
  addresses?.find(({ type }) => isOfType(type, PeopleConstants.Home)) ??
  addresses?.find(({ type }) => addressLabel(type) === 'pellix.HomeAddress');
