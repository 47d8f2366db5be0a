/*
 * Tests how the app and its host application share a company, with the host replaced by mocks and
 * in-memory data. `setUp` builds the app around what the host knows, then adds the effects under
 * test. The tests dispatch an action or answer a lookup, wait for the last visible result, and
 * then check what reached the host, which addresses were opened and which actions ran.
 */
import { TestBed } from '@angular/core/testing';
import { EffectSources } from '@ngrx/effects';
import { of, throwError } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { HostTenant, QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { runningInQuillon } from '../../core/session/session';
import { syncStorageKey } from '../../core/storage-sync/state-storage';
import { QuillonCommon } from '../../platform/quillon';
import { GATEWAY, authForTests, tenant } from '../auth.fixtures';
import { HostTenantEffects } from './host-tenant.effects';
import { ClearTenant, LoadQuillonTenant, LoadTenantByAccessCode } from './tenant.actions';

const VANITY_URL = 'https://time.example';
const encode = QuillonCommon.UTIL.b64EncodeStr;

/** The whole room inside a host application that the test plays. */
function setUp(known: HostTenant | Error | null = null, userData: Record<string, unknown> = {}, marks = '') {
  // An empty `marks` stays empty instead of being encoded, as on a device where nobody has signed
  // out.
  const global = new Map([['clearMRDNTokens', marks && encode(marks)]]);
  // These mocks serve both host services. Deleting `state--secure` is made to fail so that a test
  // can see whether the other deletions still happen.
  const host = {
    upsertTenant: vi.fn(),
    handleFatalError: vi.fn(),
    setUserData: vi.fn((_key: string, _value: unknown) => Promise.resolve()),
    deleteUserData: vi.fn((key: string) =>
      key === 'state--secure' ? Promise.reject(new Error('locked')) : Promise.resolve(),
    ),
  };
  // Catches the addresses that would take the user out of the app, in order.
  const left: string[] = [];
  const alert = vi.fn(() => Promise.resolve(false));
  const app = authForTests({ tmsUrls: { default: 'https://tms.example' } }, [
    { provide: runningInQuillon, useValue: true },
    { provide: syncStorageKey, useValue: 'state' },
    { provide: AlertsService, useValue: { ask: alert } },
    { provide: OpenUrlWindowService, useValue: { open: (url: string) => left.push(url) } },
    {
      provide: QuillonPersistService,
      useValue: {
        ...host,
        getCurrentTenant: () =>
          known instanceof Error ? throwError(() => known) : of(known ?? { name: '', products: [], attributes: {} }),
      },
    },
    {
      provide: QuillonDataService,
      useValue: {
        ...host,
        getUserData: (key: string) => Promise.resolve(userData[key]),
        // A missing key reads as an empty string rather than undefined, because the code decodes
        // whatever it gets.
        getGlobalText: (key: string) => Promise.resolve(global.get(key) ?? ''),
        setGlobalText: (key: string, text: string) => Promise.resolve(void global.set(key, text)),
        deleteGlobalData: (key: string) => Promise.resolve(void global.delete(key)),
      },
    },
  ]);
  app.restore({});
  // These effects aren't started by hand anywhere else in this set-up; without this line the host
  // would hear of nothing.
  TestBed.inject(EffectSources).addEffects(TestBed.inject(HostTenantEffects));
  // The prefix is cut off so that the tests can name actions briefly, such as `Load Success`.
  const types = () => app.actions.map(({ type }) => type.replace('[Current Tenant] ', ''));
  // Answers the two requests of a lookup by access code in their order. The settings are asked for
  // only once the company is found, and they carry the company's consent to being used in the
  // host.
  const answerLookup = (quillonMobileAppEnabled: boolean) => {
    app.store.dispatch(LoadTenantByAccessCode({ payload: { companyAccessCode: 'ACME' } }));
    const chat = { serviceCode: 'chatwell.vanity.url', url: 'https://chat.example' };
    app.http.expectOne(({ url }) => url.includes('activation')).flush(tenant({ activationCode: 'ACME' }, chat));
    const settings = app.http.expectOne(`${GATEWAY}/api/v1/companies/master/settings/pre-login`);
    settings.flush({ mobileAppEnabled: true, realmClientId: 'c', quillonMobileAppEnabled });
  };
  return { ...app, host, left, alert, types, global, answerLookup };
}

it('a company that has agreed to it is registered with the host', async () => {
  const { host, answerLookup } = setUp();
  answerLookup(true);
  // The registration follows asynchronous address lookups, so it can't be expected right after the
  // answers.
  await vi.waitFor(() => expect(host.upsertTenant).toHaveBeenCalledOnce());
  // The tenant has a chat address but none for the workforce product, so just two products are
  // listed. The `tenantId` is the id of the current tenant.
  expect(host.upsertTenant.mock.calls[0][0]).toMatchObject({
    name: 'ACME',
    products: ['halvo', 'chatwell'],
    attributes: { halvo: { companyAccessCode: 'ACME', prod: true }, chatwell: { tenantId: 'tenant-1' } },
  });
});

// Without consent the user gets one alert and the company is cleared. It must not have been loaded
// in between.
it('one that hasn’t is refused, with a word', async () => {
  const { answerLookup, alert, types } = setUp();
  answerLookup(false);
  expect(alert).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(types()).toContain('Clear'));
  expect(types()).not.toContain('Load Success');
});

const halvo = { tmsTenant: tenant(), companyAccessCode: 'ACME' };
// The number is how often the host gets a complaint. A damaged tenant and a failed request count
// as errors; a host that simply knows no company doesn't.
it.each([
  [{ name: '', products: ['halvo', 'meridane'], attributes: { halvo } }, 'Load Success', 0],
  [{ name: '', products: ['halvo'], attributes: { halvo: { tmsTenant: 'damaged' } } }, 'Load Cancelled', 1],
  [{ name: '', products: [], attributes: {} }, 'Load Cancelled', 0],
  [new Error('no answer'), 'Load Cancelled', 1],
])('the host’s company %o ends in %s', async (known, outcome, complaints) => {
  const { store, types, host } = setUp(known);
  store.dispatch(LoadQuillonTenant());
  await vi.waitFor(() => expect(types()).toContain(outcome));
  expect(host.handleFatalError).toHaveBeenCalledTimes(complaints);
});

// The columns after the name are the user's setting, the sign-out mark, the plug-in's answer and
// the status that must be stored. With `{}` the setting isn't on, so the plug-in isn't asked and
// no status is written. `{ status: false }` counts as refused without its value being read.
it.each([
  ['off', {}, '', undefined, undefined],
  ['on, and signed in', { enabled: true }, '', { status: true, value: '{"value":"true"}' }, 'EA_SUCCESS'],
  ['on, and refused', { enabled: true }, '', { status: true, value: 'false' }, 'FORCE_LOGON'],
  ['on after a sign-out', { enabled: true }, 'clearMRDNTokens', { status: false }, 'FORCE_LOGON'],
])('with the workforce product alone (%s) the user is led there', async (_, setting, mark, answer, status) => {
  const commands: string[] = [];
  // Records the action of each command and gives every one the same answer at once, the clearing
  // of tokens included.
  const performCommand = (command: string, ok: (value: unknown) => void) => {
    commands.push((JSON.parse(command) as { action: string }).action);
    ok(answer);
  };
  Object.assign(window, { taldorUtilities: { performCommand } });
  const known = { name: '', products: ['meridane'], attributes: { meridane: { vanityUrl: VANITY_URL } } };
  const { store, left, global } = setUp(known, { 'is.mobile.extended.auth.enabled': setting }, mark);
  store.dispatch(LoadQuillonTenant());
  // Leaving is the last step on this path, so commands and stored values can be checked as soon as
  // the address is there.
  await vi.waitFor(() => expect(left).toEqual([`${VANITY_URL}/mobileapp/authdone`]));
  // The order matters: tokens have to be cleared before the check, or the check could use them.
  expect(commands).toEqual([...(mark ? ['CLEAR_ALL_TOKENS'] : []), ...(status ? ['EXTENDED_AUTH_CHECK'] : [])]);
  expect(global.get('GLOBAL_EA_STATUS')).toBe(status && encode(status));
  // The mark has to go once it has been obeyed, or every later start would clear the tokens again.
  if (mark) expect(global.has('clearMRDNTokens')).toBe(false);
});

it('a company that is forgotten leaves nothing of its user in the host, whatever fails', async () => {
  const { store, host, logger } = setUp();
  const removed: string[] = [];
  // Each entry offers both ways of removal and records which was used, so a folder removed like a
  // file would show up as `file news`.
  const file = (name: string, isDirectory: boolean) => {
    const remove = (how: string) => (done: () => void) => {
      removed.push(`${how} ${name}`);
      done();
    };
    return { isDirectory, remove: remove('file'), removeRecursively: remove('folder') };
  };
  // A directory reader hands out its entries in batches, and an empty batch means the end. Here
  // two, one and none are given, so `late.pdf` is removed only if the code reads on after the
  // first batch.
  const parts = [[file('pay.pdf', false), file('news', true)], [file('late.pdf', false)], []];
  const reader = { readEntries: (found: (entries: unknown) => void) => found(parts.shift()) };
  const [cacheDirectory, folder] = ['file:///cache', { createReader: () => reader }];
  vi.stubGlobal('cordova', { file: { cacheDirectory } });
  // Only the cache directory is resolved; a request for any other address gets no answer.
  vi.stubGlobal('resolveLocalFileSystemURL', (url: string, found: (folder: unknown) => void) =>
    url === cacheDirectory ? found(folder) : undefined,
  );
  store.dispatch(ClearTenant());
  // The log entry is written after all the calls have settled, so everything below has happened by
  // then. It is caused by the deletion that `setUp` makes fail.
  await vi.waitFor(() =>
    expect(logger.lines()).toContain('error [tenant-association-effects] clearTenant$ error during delete user data'),
  );
  expect(host.setUserData.mock.calls).toContainEqual([
    'halvo.auth.tokens',
    { refreshToken: null, accessToken: null, idToken: null },
  ]);
  // `state--nonsecure` comes after the failing key and must still be deleted.
  expect(host.deleteUserData.mock.calls.flat()).toEqual(['halvo.featureFlags', 'state--secure', 'state--nonsecure']);
  expect(removed).toEqual(['file pay.pdf', 'folder news', 'file late.pdf']);
  vi.unstubAllGlobals();
});
