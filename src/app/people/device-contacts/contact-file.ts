import { DeviceContact } from '../../platform/device-contacts';

const written = (text: string): string => text.replace(/[\\;,]/g, '\\$&').replace(/\r?\n/g, '\\n');
const line = (name: string, type: string, pref: boolean, value: string): string => {
  // what a server calls a phone must not end up as another line
  const kind = type.replace(/[^\w-]/g, '').toUpperCase();
  return `${name}${kind && `;TYPE=${kind}`}${pref ? ';TYPE=PREF' : ''}:${value}`;
};

/** The contact as a file that every address book can read. */
export function toContactFile({ name, emails, phoneNumbers, addresses }: DeviceContact): Blob {
  const [family, given] = [written(name?.familyName ?? ''), written(name?.givenName ?? '')];
  const lines = [
    'BEGIN:VCARD',
    'VERSION:3.0',
    `N:${family};${given};;;`,
    `FN:${[given, family].filter(Boolean).join(' ')}`,
    ...(emails ?? []).map(({ value, pref }) => line('EMAIL', '', pref, written(value))),
    ...(phoneNumbers ?? []).map(({ type, value, pref }) => line('TEL', type, pref, written(value))),
    ...(addresses ?? []).map(({ type, streetAddress, locality, region, postalCode, country }) =>
      line('ADR', type, false, `;;${[streetAddress, locality, region, postalCode, country].map(written).join(';')}`),
    ),
    'END:VCARD',
  ];
  return new Blob([lines.join('\r\n')], { type: 'text/vcard' });
}
