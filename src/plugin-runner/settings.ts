/** Whom the page pretends to be, and where. */
export interface TestServer {
  readonly url: string;
  readonly path: string;
  readonly id: string;
}
export const SERVERS: Readonly<Record<string, TestServer | undefined>> = {
  S1: { url: 'https://server01.meridane.example', path: 'mobile/one', id: 'Server01' },
  S2: { url: 'https://server02.meridane.example', path: 'mobile/two', id: 'Server02' },
  '99': { url: 'https://nowhere.meridane.example', path: 'bogus/path-fail', id: 'Server99' },
};
export const USERS = {
  S1: ['Ada One', 'Ben One', 'Cleo One', 'Dan One'],
  S2: ['Ada Two', 'Ben Two', 'Cleo Two', 'Dan Two'],
} as const;

export const PLACES = [
  { name: 'Plant', latitude: 47.25, longitude: -122.44, radius: 150 },
  { name: 'Head office', latitude: 47.61, longitude: -122.33, radius: 80 },
];
export const TIMECARDS = [
  { name: 'Ada One', punches: [{ dateTime: '2024-03-18T08:00:00', latitude: 47.25, longitude: -122.44 }] },
];
export const GLOBAL_PROPERTIES = {
  GLOBAL_LOCALE: 'en_us',
  GLOBAL_SERVER_URL: 'https://server01.meridane.example',
  GLOBAL_TENANT_ID: 'tenant-1',
} as const;
