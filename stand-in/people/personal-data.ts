import { findCompany } from '../companies';
import type { Employee } from '../workforce';

export interface Phone {
  type: string;
  number: string;
  countryCode: string | null;
  country?: string | null;
  extension: string | null;
  primary: boolean;
  private: boolean | null;
}
export interface Email {
  type: string;
  address: string;
}
export interface Address {
  type: string;
  /** What a place of work is called. */
  description?: string;
  addressLine1: string;
  addressLine2: string | null;
  city: string;
  county: string | null;
  stateCode: string | null;
  zip: string | null;
  country: string;
  countryCode: string;
}
export interface NamePronunciation {
  phoneticFirstOrPreferredName: string;
  phoneticLastName: string;
}

/** What people tell of themselves at one company, and can change. */
export interface PersonalData {
  firstName: string;
  middleName: string | null;
  lastName: string;
  preferredName: string | null;
  phoneNumbers: Phone[];
  emails: Email[];
  addresses: Address[];
  namePronunciation: NamePronunciation | null;
}

export const withoutAccents = (text: string): string => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

const phone = (type: string, number: string, rest: Partial<Phone> = {}): Phone => ({
  type,
  number,
  countryCode: 'USA',
  country: 'United States',
  extension: null,
  primary: false,
  private: false,
  ...rest,
});

const plant: Address = {
  type: 'Work',
  description: 'Tacoma plant',
  addressLine1: '1200 Port Road',
  addressLine2: null,
  city: 'Tacoma',
  county: 'Pierce',
  stateCode: 'WA',
  zip: '98421',
  country: 'United States',
  countryCode: 'USA',
};

/** Those who have more to tell than everybody. */
const own: Readonly<Record<string, (last4: string) => Partial<PersonalData>>> = {
  '100245': (last4) => ({
    middleName: 'Ingrid',
    emails: [
      { type: 'Primary', address: 'maya.lindqvist@northlake.example' },
      { type: 'Alternate', address: 'maya@lindqvist.example' },
    ],
    phoneNumbers: [
      phone('Work', `206555${last4}`, { extension: '245', primary: true }),
      phone('Home', '2535550177', { primary: true, private: true }),
      // as old records are: one has no country
      phone('Mobile', `253555${last4}`, { countryCode: null, country: null }),
      phone('Mobile', '5145550162', { countryCode: 'CAN', country: 'Canada' }),
      phone('Fax', '2065550190'),
      phone('Pager', '2065550118', { private: true }),
    ],
  }),
  '100311': () => ({
    namePronunciation: { phoneticFirstOrPreferredName: 'PREE-yuh', phoneticLastName: 'NIGH-er' },
  }),
};

function firstRecord({ eeid, firstName, lastName, preferredName }: Employee, coid: string): PersonalData {
  const last4 = eeid.slice(-4);
  const isCanadian = findCompany(coid)?.country === 'CAN';
  return {
    firstName,
    middleName: null,
    lastName,
    preferredName: preferredName ?? null,
    emails: [
      {
        type: 'Primary',
        address: `${withoutAccents(`${firstName}.${lastName}`).replace(/[^a-z.-]/g, '')}@northlake.example`,
      },
    ],
    phoneNumbers: [
      phone('Work', `206555${last4}`, { extension: eeid.slice(-3), primary: true }),
      phone('Mobile', `253555${last4}`, { countryCode: null, country: null }),
      // a number that was taken out
      phone('Home', '', { countryCode: null, country: null, primary: true }),
    ],
    addresses: [
      isCanadian
        ? {
            type: 'Home',
            addressLine1: `${last4} rue Saint-Denis`,
            addressLine2: null,
            city: 'Montréal',
            county: null,
            stateCode: 'QC',
            zip: 'H2J 2L3',
            country: 'Canada',
            countryCode: 'CAN',
          }
        : {
            type: 'Home',
            addressLine1: `${last4} Alder Street`,
            addressLine2: null,
            city: 'Tacoma',
            county: 'Pierce',
            stateCode: 'WA',
            zip: '98402',
            country: 'United States',
            countryCode: 'USA',
          },
      isCanadian ? null : plant,
    ].filter((address) => address !== null),
    namePronunciation: null,
    ...own[eeid]?.(last4),
  };
}

/** Kept for the whole process, so that every area can tell people's names: it runs one world at a time. */
const records = new Map<string, PersonalData>();
export const forgetPersonalData = (): void => records.clear();

/** The record itself: what is changed in it, all areas see. */
export function personalDataOf(employee: Employee, coid: string = employee.coids[0]): PersonalData {
  const key = `${employee.eeid}|${coid}`;
  const known = records.get(key) ?? firstRecord(employee, coid);
  records.set(key, known);
  return known;
}
