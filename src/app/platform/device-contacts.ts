import { InjectionToken } from '@angular/core';

export interface ContactField {
  readonly type: string;
  readonly value: string;
  readonly pref: boolean;
}
export interface ContactAddress {
  readonly type: string;
  readonly streetAddress: string;
  readonly locality: string;
  readonly region: string;
  readonly postalCode: string;
  readonly country: string;
}
/** An entry of the device's address book. */
export interface DeviceContact {
  /** Absent until it was saved. */
  readonly id?: string;
  readonly name?: { readonly formatted: string; readonly familyName: string; readonly givenName: string } | null;
  readonly emails?: readonly ContactField[] | null;
  readonly phoneNumbers?: readonly ContactField[] | null;
  readonly addresses?: readonly ContactAddress[] | null;
}

export interface DeviceContacts {
  /** A browser has no address book that a page could write to. */
  isAvailable(): boolean;
  requestContactsAuthorization(): Promise<'GRANTED' | 'DENIED'>;
  save(contact: DeviceContact): Promise<DeviceContact>;
  /** Where entries can be changed, too. Fails when the user leaves the picker. */
  pick?(): Promise<DeviceContact>;
}

/** It comes with the pages of people. */
export const DEVICE_CONTACTS = new InjectionToken<DeviceContacts>('DEVICE_CONTACTS', {
  providedIn: 'root',
  factory: () => ({
    isAvailable: () => false,
    requestContactsAuthorization: () => Promise.resolve('DENIED'),
    save: () => Promise.reject(new Error('A browser has no address book.')),
  }),
});
