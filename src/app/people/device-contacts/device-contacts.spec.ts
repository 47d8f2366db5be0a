import { TestBed } from '@angular/core/testing';
import { provideMockActions } from '@ngrx/effects/testing';
import { lastValueFrom, of, toArray } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { DeviceFiles } from '../../platform';
import { DEVICE_CONTACTS } from '../../platform/device-contacts';
import { toContactFile } from './contact-file';
import { DeviceContactsUtilsService, Person } from './device-contacts-utils.service';
import { contactsEditActions } from './device-contacts.actions';
import { DeviceContactsEffects } from './device-contacts.effects';

const person: Person = {
  firstName: 'Tomás',
  preferredName: 'Tom',
  lastName: 'Rivera',
  emails: [{ type: 'Primary', address: 'tom@northlake.example' }],
  phoneNumbers: [
    { type: 'Mobile', number: '2535550318', primary: true },
    { type: 'Home', number: '2535550000', private: true },
    { type: 'Work', number: '' },
  ],
  addresses: [{ type: 'Home', addressLine1: '318 Alder Street', city: 'Tacoma', stateCode: 'WA', zip: '98402' }],
};
const utils = () => TestBed.inject(DeviceContactsUtilsService);

test('a contact has the name that its owner prefers, and no private phone', () => {
  expect(utils().createContactObject(person)).toMatchObject({
    name: { formatted: '', givenName: 'Tom', familyName: 'Rivera' },
    phoneNumbers: [{ type: 'mobile', value: '2535550318', pref: true }],
    addresses: [{ streetAddress: '318 Alder Street', region: 'WA' }],
  });
  expect(utils().createContactObject({ ...person, preferredName: null }).name?.givenName).toBe('Tomás');
});

test('a contact that is there gets what it lacks, once, and keeps its name', () => {
  const known = {
    name: { formatted: '', givenName: 'T.', familyName: 'R.' },
    phoneNumbers: [{ type: 'mobile', value: '(253) 555-0318', pref: false }],
  };
  const merged = utils().editContactObject(known, person);
  expect(merged.name).toEqual(known.name);
  expect([merged.emails?.length, merged.phoneNumbers?.length, merged.addresses?.length]).toEqual([1, 2, 1]);
  expect(utils().editContactObject(merged, person)).toEqual(merged);
});

test('nothing in a name or a kind of phone begins another line of the file', async () => {
  const contact = utils().createContactObject({
    firstName: "O'Neil\nTEL:1; <b>",
    lastName: 'A,B',
    phoneNumbers: [{ type: 'Fax:\r\nTEL', number: '5' }],
  });
  expect((await toContactFile(contact).text()).split('\r\n')).toEqual([
    'BEGIN:VCARD',
    'VERSION:3.0',
    "N:A\\,B;O'Neil\\nTEL:1\\; <b>;;;",
    "FN:O'Neil\\nTEL:1\\; <b> A\\,B",
    'TEL;TYPE=FAXTEL:5',
    'END:VCARD',
  ]);
});

test('nobody hears that a contact was changed when only its file was handed over', async () => {
  const save = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      DeviceContactsEffects,
      provideMockActions(() => of(contactsEditActions.editExistingContact({ payload: person }))),
      { provide: DEVICE_CONTACTS, useValue: { isAvailable: () => true } },
      { provide: DeviceFiles, useValue: { save } },
      { provide: LoggerService, useValue: {} },
    ],
  });
  const { editExistingContact$ } = TestBed.inject(DeviceContactsEffects);
  expect(await lastValueFrom(editExistingContact$.pipe(toArray()))).toEqual([]);
  expect(save).toHaveBeenCalledExactlyOnceWith('Tom Rivera.vcf', expect.any(Blob));
});
