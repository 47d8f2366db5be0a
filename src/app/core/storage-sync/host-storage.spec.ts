import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { LoggerService } from '../logging/logger.service';
import { QuillonDataService } from '../quillon/quillon-data.service';
import { QuillonPersistService } from '../quillon/quillon-persist.service';
import { runningInQuillon } from '../session/session';
import { StateStorage, syncStorageKey } from './state-storage';

const STORED = { time: { product: 'WFM' }, quicklinks: { order: ['pay'] } };
const STATE = {
  currentTenant: { tenant: { id: 'acme' }, accessCode: 'ACME' },
  auth: { tokens: { accessToken: 'a' }, codeVerifier: null },
  featureFlags: { values: { PAY: true } },
  quicklinks: { order: [] },
};

let data: Map<string, unknown>;
let failingReads: number;
let failingWrites: number;
const handleFatalError = vi.fn();

function start(): StateStorage {
  TestBed.configureTestingModule({
    providers: [
      { provide: runningInQuillon, useValue: true },
      { provide: syncStorageKey, useValue: 'state' },
      { provide: LoggerService, useValue: { error: vi.fn() } },
      { provide: QuillonPersistService, useValue: { handleFatalError } },
      {
        provide: QuillonDataService,
        useValue: {
          getUserData: (key: string) =>
            failingReads-- > 0 ? Promise.reject(new Error('no answer')) : Promise.resolve(data.get(key)),
          getTokens: () => Promise.resolve('renewed'),
          setTokens: (tokens: unknown) =>
            failingWrites-- > 0 ? Promise.reject(new Error('busy')) : Promise.resolve(void data.set('tokens', tokens)),
          setUserData: (key: string, value: unknown) => Promise.resolve(void data.set(key, value)),
        },
      },
    ],
  });
  const storage = TestBed.inject(StateStorage);
  storage.register({
    persist: [
      'currentTenant.tenant',
      'currentTenant.accessCode',
      'featureFlags.values',
      'quicklinks.order',
      'time.product',
    ],
    secure: ['auth.tokens.accessToken', 'auth.codeVerifier'],
  });
  return storage;
}

beforeEach(() => {
  handleFatalError.mockReset();
  failingReads = failingWrites = 0;
  data = new Map([['state--nonsecure', STORED]]);
});

it('keeps in the host what the host doesn’t give itself, and what nobody has opened yet', async () => {
  const storage = start();
  expect(await storage.restore()).toEqual(STORED);
  storage.write(STATE);
  await storage.flush();
  expect(Object.fromEntries(data)).toEqual({
    'state--nonsecure': { currentTenant: { accessCode: 'ACME' }, quicklinks: { order: [] }, time: { product: 'WFM' } },
    'state--secure': { auth: { codeVerifier: null } },
    tokens: { accessToken: 'a' },
  });
  expect(await storage.readSecured('auth.tokens')).toBe('renewed');
});

it('doesn’t lose the host’s copy over a failed read, until the user leaves', async () => {
  failingReads = 4;
  const storage = start();
  expect(await storage.restore()).toEqual({});
  await vi.waitFor(() => expect(handleFatalError).toHaveBeenCalledTimes(2));
  storage.write(STATE);
  await storage.flush();
  expect(Object.fromEntries(data)).toEqual({ 'state--nonsecure': STORED, tokens: { accessToken: 'a' } });

  storage.forgetUser();
  await storage.flush();
  await vi.waitFor(() => expect(data.get('state--nonsecure')).toMatchObject({ quicklinks: { order: [] } }));
});

it('hands the host a sign-out until it is kept, and tells when', async () => {
  const storage = start();
  const signedOut = { ...STATE, auth: { tokens: null, codeVerifier: null } };
  // what couldn't be read at the start isn't gone
  storage.write(signedOut);
  await storage.flush();
  expect(data.has('tokens')).toBe(false);

  storage.write(STATE);
  await storage.flush();
  failingWrites = 1;
  vi.useFakeTimers();
  storage.write(signedOut);
  storage.forgetUser();
  const stored = storage.flush();
  await vi.runAllTimersAsync();
  await stored;
  vi.useRealTimers();
  expect(data.get('tokens')).toEqual({ accessToken: undefined });
});
