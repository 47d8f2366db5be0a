import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { toContactFile } from './contact-file';
import { DeviceContactsUtilsService, Person } from './device-contacts-utils.service';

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
