/*
 * Checks the state that `HostState` builds from different host data, and how often it reports a
 * failure. Each row gives a tenant, the user's records by key, the expected state and the expected
 * number of reports; the fakes answer from these.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { QuillonCommon } from '../../platform/quillon';
import { HostState } from './host-state.service';

const TMS_TENANT = { id: 'acme' };
/**
 * Encoded as text, so these rows go through the branch that decodes base64.
 */
const attributes = QuillonCommon.UTIL.b64EncodeJSON({ halvo: { tmsTenant: TMS_TENANT, companyAccessCode: 'ACME' } });
const HALVO = { products: ['halvo', 'meridane'], attributes };
const COMPANY = { currentTenant: { tenant: TMS_TENANT, accessCode: 'ACME' } };
const SUPPORT = { app: { supportCode: 'q-1', isDiagnosticMode: true } };
const TOKENS = { accessToken: { value: 'a' }, refreshToken: { value: 'r' }, idToken: { value: 'i' } };
/**
 * `DAMAGED` isn't a boolean and must be missing from the expected flags.
 */
const USER = {
  'halvo.auth.tokens': TOKENS,
  'halvo.featureFlags': { PAY: true, TIME: false, DAMAGED: 'yes' },
  'common.i18n': { isoCultureCode: 'fr-CA', halvo: { legacyPellixLanguageCode: '3084' } },
};
const PREFERENCES = { isoCultureCode: 'fr-CA', legacyPellixLanguageCode: '3084' };
/**
 * Still a record, so reading it succeeds; with access and refresh token both null, just the
 * preferences are left of the session.
 */
const NO_TOKENS = { accessToken: null, refreshToken: null, idToken: null };

// In the row without user data three records are missing, yet one report is expected, since the
// first rejection settles the whole session. Where there is no tenant, the user's records aren't
// read at all.
it.each([
  [
    'a signed-in user',
    HALVO,
    USER,
    {
      ...COMPANY,
      ...SUPPORT,
      auth: { tokens: TOKENS, isAuthCodeFlowComplete: true, preferences: PREFERENCES },
      featureFlags: { values: { PAY: true, TIME: false }, preloginLoaded: true, postloginLoaded: true },
    },
    0,
  ],
  // whoever signed out stays signed out
  [
    'a record without tokens',
    HALVO,
    { ...USER, 'halvo.auth.tokens': NO_TOKENS },
    { ...COMPANY, ...SUPPORT, auth: { preferences: PREFERENCES } },
    0,
  ],
  // a sign-in on its way needs the company when the page comes back
  ['a company without a session', HALVO, {}, { ...COMPANY, ...SUPPORT }, 1],
  [
    'a company without this product',
    { products: ['meridane'] },
    {},
    {
      ...SUPPORT,
      auth: { isLoggedIn: true, isAuthCodeFlowComplete: true },
      featureFlags: { preloginLoaded: true, postloginLoaded: true },
    },
    0,
  ],
  ['no company', undefined, USER, {}, 1],
])('%s gives the state, and the host hears what is missing', async (_, tenant, userData, state, complaints) => {
  const handleFatalError = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: LoggerService, useValue: { error: vi.fn() } },
      { provide: QuillonPersistService, useValue: { handleFatalError } },
      {
        provide: QuillonDataService,
        useValue: {
          getCurrentTenant: () => Promise.resolve(tenant),
          getGlobalData: () => Promise.resolve({ supportCode: 'q-1', isDiagnosticMode: true }),
          // A key that the row doesn't list resolves to undefined, which `given` turns into an
          // error.
          getUserData: (key: string) => Promise.resolve((userData as Record<string, unknown>)[key]),
        },
      },
    ],
  });
  // `toEqual` ignores properties that are undefined, so fields without a value needn't be listed.
  expect(await TestBed.inject(HostState).getQuillonStateOverrides()).toEqual(state);
  expect(handleFatalError).toHaveBeenCalledTimes(complaints);
});
