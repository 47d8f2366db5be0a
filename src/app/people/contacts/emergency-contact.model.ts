import { digitsOnly, displayPhoneNumber } from '../../core/ids/phone-number';
import { PeopleConstants, PhoneTypeCode } from '../people-constants';

export interface Code {
  readonly code: string;
  readonly description?: string;
}
export interface ContactPhone {
  readonly number: string;
  readonly country?: Code;
  readonly extension?: string;
  readonly type?: Code;
  readonly label?: string;
}

interface ContactFacts {
  /** Absent as long as the server doesn't know the contact. */
  readonly contactId?: string;
  readonly firstName: string;
  readonly middleName?: string | null;
  readonly lastName: string;
  readonly suffix?: string | null;
  readonly relationship: string;
  readonly relationshipDescription?: string;
  readonly gender?: string | null;
  readonly phonePreference: string;
  readonly cellPhoneDescription?: string | null;
}

/** As version 2 of the server keeps it, and the app everywhere. */
export interface EmergencyContact extends ContactFacts {
  readonly homePhone?: ContactPhone;
  readonly workPhone?: ContactPhone;
  readonly cellPhone?: ContactPhone;
}
/** Version 1 knows no countries: all its phones are American. */
export interface EmergencyContactV1 extends ContactFacts {
  readonly homePhone?: string | null;
  readonly workPhone?: string | null;
  readonly workExtension?: string | null;
  readonly cellPhone?: string | null;
  readonly cellPhoneType?: string | null;
}

export interface PhoneEntry {
  /** The key of a text; for the other phone the server's own word. */
  readonly label: string;
  readonly type: Code;
  /** As it is shown, with its extension. */
  readonly number: string;
  readonly country?: Code;
  readonly extension: '';
}
export type EmergencyContactView = EmergencyContact & {
  readonly contactId: string;
  readonly fullName: string;
  /** The preferred phone first. */
  readonly phoneList: readonly PhoneEntry[];
};

/** The lists that the form offers, by field. */
export type EmergencyContactFormData = Readonly<Partial<Record<string, readonly Code[]>>>;

const usa: Code = { code: PeopleConstants.USA };

export function getPhoneList(contact: EmergencyContact): readonly PhoneEntry[] {
  const { homePhone, workPhone, cellPhone, phonePreference, cellPhoneDescription } = contact;
  const list: PhoneEntry[] = [];
  const add = (phone: ContactPhone | undefined, code: string, label: string, extension = ''): void => {
    if (!phone?.number) return;
    const number = displayPhoneNumber(phone.number, phone.country?.code) + extension;
    const entry: PhoneEntry = { label, type: { code }, number, country: phone.country, extension: '' };
    if (phonePreference === code) list.unshift(entry);
    else list.push(entry);
  };
  const extension = digitsOnly(workPhone?.extension);
  add(homePhone, PhoneTypeCode.HOME, 'pellix.HomePhoneShort');
  add(workPhone, PhoneTypeCode.WORK, 'pellix.WorkPhoneShort', extension ? ` ; ${extension}` : ' ');
  add(cellPhone, PhoneTypeCode.OTHER, cellPhoneDescription ?? '');
  return list;
}

export const toView = (contact: EmergencyContact): EmergencyContactView => ({
  ...contact,
  contactId: contact.contactId ?? '',
  fullName: [contact.firstName, contact.middleName ?? '', contact.lastName].join(' '),
  phoneList: getPhoneList(contact),
});

export function fromV1(contact: EmergencyContactV1): EmergencyContact {
  const phone = (number?: string | null, rest: Partial<ContactPhone> = {}): ContactPhone => ({
    number: number ?? '',
    country: usa,
    label: '',
    extension: '',
    type: { code: '' },
    ...rest,
  });
  const { cellPhoneType, cellPhoneDescription } = contact;
  return {
    ...contact,
    homePhone: phone(contact.homePhone),
    workPhone: phone(contact.workPhone, { extension: contact.workExtension ?? '' }),
    cellPhone: phone(contact.cellPhone, {
      type: { code: cellPhoneType ?? '', description: cellPhoneDescription ?? '' },
    }),
  };
}

export const toV1 = (contact: EmergencyContact): EmergencyContactV1 => ({
  ...contact,
  homePhone: contact.homePhone?.number,
  workPhone: contact.workPhone?.number,
  workExtension: contact.workPhone?.extension,
  cellPhone: contact.cellPhone?.number,
  cellPhoneType: contact.cellPhone?.type?.code,
  cellPhoneDescription: contact.cellPhone?.type?.description,
});

/** What nearly everybody chooses stands first. */
export const withUsualFirst = (data: EmergencyContactFormData): EmergencyContactFormData =>
  Object.fromEntries(
    Object.entries(data).map(([name, codes = []]) => {
      const usual = codes.find(({ code }) => code === 'Z');
      return [name, usual ? [usual, ...codes.filter((one) => one !== usual)] : codes];
    }),
  );
