import { Injectable, inject } from '@angular/core';
import { Address, EmailAddressType, PxProfile } from '../../core/employee-data/people/employee.model';
import { PhoneNumber } from '../../core/ids/phone-number';
import { ContactAddress, ContactField, DEVICE_CONTACTS, DeviceContact } from '../../platform/device-contacts';

/** Whom to save: the profile record. */
export type Person = Pick<
  PxProfile,
  'firstName' | 'lastName' | 'preferredName' | 'emails' | 'phoneNumbers' | 'addresses'
>;

/** What the profile calls mobile, in lower case; devices have a word of their own for it. */
const MOBILE_TYPES = ['mobile', 'cell'];
const DEVICE_MOBILE = 'mobile';

/** Makes entries of the device's address book out of people. */
@Injectable({ providedIn: 'root' })
export class DeviceContactsUtilsService {
  private readonly contacts = inject(DEVICE_CONTACTS);

  createContactObject(person: Person): DeviceContact {
    const { firstName = '', lastName = '', preferredName } = person;
    return {
      name: { formatted: '', familyName: lastName, givenName: preferredName || firstName },
      emails: this.emailsOf(person),
      phoneNumbers: this.phonesOf(person),
      addresses: (person.addresses ?? []).map((address) => this.createContactAddress(address)),
    };
  }

  /** Adds what the contact lacks; nothing of it is changed. */
  editContactObject(contact: DeviceContact, person: Person): DeviceContact {
    const lacking = <T, K>(known: readonly T[] | null | undefined, added: readonly T[], key: (one: T) => K) => [
      ...(known ?? []),
      ...added.filter((one) => !known?.some((other) => key(other) === key(one))),
    ];
    const value = (field: ContactField) => field.value;
    const addresses = (person.addresses ?? []).map((address) => this.createContactAddress(address));
    return {
      ...contact,
      emails: lacking(contact.emails, this.emailsOf(person), value),
      phoneNumbers: lacking(contact.phoneNumbers, this.phonesOf(person), value),
      addresses: lacking(contact.addresses, addresses, ({ streetAddress }) => streetAddress),
    };
  }

  /** Null where the address book lets nobody change its entries. */
  pickContact(): Promise<DeviceContact | null> {
    return this.contacts.pick?.() ?? Promise.resolve(null);
  }

  createContactEmail(value: string, pref: boolean): ContactField {
    return { type: 'Email', value, pref };
  }
  createContactPhoneNumber(type: string | undefined, value: string, pref: boolean): ContactField {
    const lower = (type ?? '').toLowerCase();
    return { type: MOBILE_TYPES.includes(lower) ? DEVICE_MOBILE : lower, value, pref };
  }
  createContactAddress(address: Address): ContactAddress {
    return {
      type: address.type ?? '',
      streetAddress: address.addressLine1 ?? '',
      locality: address.city ?? '',
      region: address.stateCode ?? '',
      postalCode: address.zip ?? '',
      country: address.country ?? '',
    };
  }

  private emailsOf({ emails }: Person): ContactField[] {
    return (emails ?? []).flatMap((email) =>
      email?.address ? this.createContactEmail(email.address, email.type === (EmailAddressType.PRIMARY as string)) : [],
    );
  }
  /** What somebody keeps private isn't passed on. */
  private phonesOf({ phoneNumbers }: Person): ContactField[] {
    return (phoneNumbers ?? [])
      .filter((phone: PhoneNumber) => phone.number && !phone.private)
      .map(({ type, number, primary }) => this.createContactPhoneNumber(type, number, !!primary));
  }
}
