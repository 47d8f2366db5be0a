/*
 * Tests the plug-in code from its time arithmetic up to the session service. The device is
 * replaced by `exec`, a database in memory over `stored`, and the workforce page by
 * `serverBehind`, whose window answers a request with a message or leaves it open for the test to
 * answer through `hear`. An upload test begins the session, puts punches into `stored`,
 * subscribes, waits for the request, answers it and looks at what is left. `stored`, `isOffline`
 * and `window.cordova` are shared, and are set up anew before each test.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, firstValueFrom, of } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { NativeExec } from '../../platform/plugins/native-call';
import { FakeFlags, ORIGIN, fakeFrame, fakeLogger, hear, provideFakes } from '../embedded.fixtures';
import { QarnUrlProvider } from '../navigation/qarn-url-provider';
import { EmbeddedAppStrings } from '../strings/embedded-app-strings';
import { AccurateLocation } from './accurate-location';
import { OfflinePunchUpload } from './offline-punch-upload';
import { punchMarker } from './punch-marker';
import { TimeZoneTransition, asMoments, punchDateTime } from './punch-time';
import { QarnPluginService } from './qarn-plugin.service';
import { UniversalLinks } from './universal-links';
import { WindowRelay } from './window-relay';

/**
 * Seconds to add to UTC: -18000 in winter and -14400 in summer.
 */
const [WINTER, SUMMER] = [-5 * 3600, -4 * 3600];
const seconds = (instant: string) => Date.parse(instant) / 1_000;
/**
 * Both readings are one moment: 02:00 at -5 hours and 03:00 at -4 hours are 07:00 UTC.
 */
const SPRING: TimeZoneTransition = {
  dateTimeBefore: '2024-03-10T02:00:00',
  dateTimeAfter: '2024-03-10T03:00:00',
  offsetBefore: { totalSeconds: WINTER },
  offsetAfter: { totalSeconds: SUMMER },
};
/**
 * Here both are 06:00 UTC: 02:00 at -4 hours and 01:00 at -5 hours. The wall shows the hour from
 * 01:00 twice.
 */
const AUTUMN: TimeZoneTransition = {
  dateTimeBefore: '2024-11-03T02:00:00',
  dateTimeAfter: '2024-11-03T01:00:00',
  offsetBefore: { totalSeconds: SUMMER },
  offsetAfter: { totalSeconds: WINTER },
};

test.each([
  ['the evening before summer time', '2024-03-10T02:30:00Z', '2024-03-09t21:30:00.000'],
  ['a minute before it', '2024-03-10T06:59:00Z', '2024-03-10t01:59:00.000'],
  ['a minute after it', '2024-03-10T07:01:00Z', '2024-03-10t03:01:00.000'],
  ['the last hour of summer time', '2024-11-03T05:30:00Z', '2024-11-03t01:30:00.000'],
  ['the same hour once more', '2024-11-03T06:30:00Z', '2024-11-03t01:30:00.000'],
  ['winter', '2024-12-01T17:00:00Z', '2024-12-01t12:00:00.000'],
])('a punch at %s has the time of the clock on the wall', (_name, instant, expected) => {
  // At 07:01 UTC the spring change is over and the autumn one is next, so its offset before, -4
  // hours, gives 03:01. From 06:00 UTC on 3 November no change is left, and the default of -5
  // hours turns 06:30 into 01:30.
  expect(punchDateTime(asMoments([SPRING, AUTUMN]), WINTER, seconds(instant))).toBe(expected);
});

test('without changes of the clock the usual offset holds', () => {
  // The moment is 22:13:20 UTC, five hours later than the text.
  expect(punchDateTime([], -18_000, 1_700_000_000)).toBe('2023-11-14t17:13:20.000');
});

test('a timecard’s time without a zone is one of UTC', () => {
  const at = (dateTime: string) => punchMarker({ dateTime }).dateMilliseconds;
  expect(at('2024-03-18T08:00:00')).toBe(Date.parse('2024-03-18T08:00:00Z'));
  // An offset in the text is respected: 08:00 at +02:00 is 06:00 UTC, with no Z added.
  expect(at('2024-03-18T08:00:00+02:00')).toBe(Date.parse('2024-03-18T06:00:00Z'));
});

test('strings are found by their exact code', () => {
  expect(EmbeddedAppStrings.getLanguageValues('nl_nl').INJECT_ERROR).toBe('Fout');
  // "constructor" is a name that plain objects inherit, so a simple lookup would find a function
  // instead of strings. "NL_NL" shows that case counts.
  for (const code of ['nl', 'NL_NL', 'constructor', undefined])
    expect(EmbeddedAppStrings.getLanguageValues(code).INJECT_ERROR).toBe('Error');
});

const logger = fakeLogger();
const openInSystemBrowser = vi.fn<(url: string) => void>();
/**
 * Keyed by command, such as OFFLINE_PUNCHES, or by the name of a global property. Tests fill and
 * read it directly, as values rather than JSON.
 */
const stored = new Map<string, unknown>();
/**
 * An empty `punchValid` is what the upload sends as `unverifiedPunchTime: true`.
 */
const punch = (id: string, punchValid = 'true') => ({
  id,
  punchTime: 1_710_000_000,
  punchValid,
  punchXferJson: '{"transferString":"a/b"}',
});
/** The database of the device: answers what was stored. */
const exec: NativeExec = (ok, _failed, _service, action, [command, value, text]) => {
  // A global property has its name in the second argument and its text in the third, and is
  // answered as it is; other commands are answered as JSON.
  if (command === 'GLOBAL_PROPERTY') {
    if (action.startsWith('set')) stored.set(String(value), text);
    return ok?.({ status: true, value: stored.get(String(value)) ?? '' });
  }
  // A value with a `deleted` list takes these ids out of the stored punches instead of replacing
  // them. That needs a list to be there already.
  const deleted = (value as { deleted?: readonly string[] } | undefined)?.deleted;
  if (deleted) {
    const kept = (stored.get('OFFLINE_PUNCHES') as { id: string }[]).filter(({ id }) => !deleted.includes(id));
    stored.set('OFFLINE_PUNCHES', kept);
  } else if (action.startsWith('set')) stored.set(String(command), value);
  // What was never stored is answered as the text "null"; without the fallback `JSON.stringify`
  // would give undefined, which is no text.
  ok?.({ status: true, value: JSON.stringify(stored.get(String(command)) ?? null) });
};

/**
 * Whatever the store is asked to select, it answers with this subject, so `next(true)` is the loss
 * of the connection.
 */
const isOffline = new BehaviorSubject(false);

beforeEach(() => {
  // The logger and the opener live as long as the module; calls of an earlier test would otherwise
  // count in the next.
  vi.clearAllMocks();
  isOffline.next(false);
  stored.clear();
  sessionStorage.clear();
  Object.assign(window, { cordova: { exec } });
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      ...provideFakes(new FakeFlags(), logger),
      { provide: Store, useValue: { select: () => isOffline } },
      { provide: UrlOpenerService, useValue: { openInSystemBrowser } },
      { provide: QarnUrlProvider, useValue: { getQarnVanityUrl: () => of(ORIGIN) } },
    ],
  });
});
afterEach(() => {
  // Undone here even when a test fails halfway, so that no later one meets a foreign device, a
  // stubbed request class or a stopped clock.
  delete (window as { cordova?: unknown }).cordova;
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * The right together with `hasPunchTile` is what offline punching needs. The text in `xsrf` is a
 * marker that can be searched for in logs and in the database.
 */
const USER = {
  userDetails: { userId: 7, firstName: 'Ann', lastName: 'Lee' },
  logonProfile: { configuredForMobileExtendedAuthentication: false, localAuthenticationTypeForPunch: 'notrequired' },
  facps: [{ name: 'EMPLOYEE_OFFLINE_MOBILE_PUNCH', actions: ['ALLOWED'] }],
  serverTime: '',
  userName: 'ann',
  mobileExtras: { xsrf: 'very-secret', hasPunchTile: true },
};

/** The page of the workforce application passes requests on; what it isn't told to answer it leaves open. */
function serverBehind(answers: Readonly<Record<string, unknown>>) {
  const { frame, postMessage } = fakeFrame();
  // Worked out anew at each call from the messages posted so far, with the id needed to answer
  // each of them.
  const asked = () =>
    postMessage.mock.calls.map(([{ requestId, apiPayload }]) => ({
      requestId,
      ...(apiPayload as { endpoint: string; bodyData?: string }),
    }));
  postMessage.mockImplementation(({ requestId, apiPayload }) => {
    const { endpoint } = apiPayload as { endpoint: string };
    const payload = answers[endpoint];
    // The microtask lets `postMessage` return before its answer is heard, as with a real window.
    // An endpoint without an answer stays open.
    if (payload !== undefined) queueMicrotask(() => hear({ requestId, result: { status: true, payload } }));
  });
  return { frame, asked };
}

test('an upload that takes long is waited for, never begun twice; the session’s token is in no log', async () => {
  const { frame, asked } = serverBehind({
    'mobileapp/userdata': USER,
    'mobileapp/time': { serverTime: '', defaultOffset: 0, transitions: [] },
  });
  const plugin = TestBed.inject(QarnPluginService);
  const failed = vi.fn();
  plugin.uploadOfflinePunches().subscribe({ error: failed });
  // Without a session the error arrives during `subscribe`, hence no waiting.
  expect(failed).toHaveBeenCalledWith(new Error('Iframe not available'));

  await plugin.initSession(frame);
  expect(JSON.stringify(logger.info.mock.calls)).toContain('Init Session Success!');
  expect(JSON.stringify(logger.info.mock.calls)).not.toContain('very-secret');
  // Spread into an array, because a Map itself turns into "{}" as JSON.
  expect(JSON.stringify([...stored])).not.toContain('very-secret');

  stored.set('OFFLINE_PUNCHES', [punch('1'), punch('2', '')]);
  const [first, second] = [vi.fn(), vi.fn()];
  const uploads = () => asked().filter(({ endpoint }) => endpoint === 'mobileapp/offlinesync');
  plugin.uploadOfflinePunches().subscribe(first);
  // The request has to be out before the second subscriber comes, or the test wouldn't show one
  // joining an upload under way.
  await vi.waitFor(() => expect(uploads()).toHaveLength(1));
  plugin.uploadOfflinePunches().subscribe(second);
  const [{ requestId, bodyData }] = uploads() as unknown as [{ requestId: string; bodyData: string }];
  expect(JSON.parse(bodyData)).toMatchObject({
    punches: [{ transferString: 'a/b' }, { unverifiedPunchTime: true }],
    functionArea: 'OFFLINE_DATA',
  });
  // `rejected` holds positions counted from 0: 1 is the second punch, the one with id 2.
  hear({
    requestId,
    result: { status: true, payload: { offlineSyncResult: { errorCode: 'X', rejected: [1] } } },
  });
  // The second subscriber gets the sum of two rounds: 2 punches with a refusal, then 0 because the
  // one left was refused and isn't sent again.
  await vi.waitFor(() => expect(second).toHaveBeenCalledWith({ partialResult: true, count: 2 }));
  expect(first).toHaveBeenCalledOnce();
  expect(uploads()).toHaveLength(1);
  // The punch that was taken is gone from the device; the refused one is still there unchanged.
  expect(stored.get('OFFLINE_PUNCHES')).toEqual([punch('2', '')]);

  // what was refused for good stays as a proof, and doesn't go out again
  expect(await plugin.getOfflinePunches()).toMatchObject([{ punches: [{ id: '2', isRefused: true }] }]);
  // With nothing but a refused punch left, an upload succeeds with a count of 0 and posts no
  // request.
  const third = vi.fn();
  plugin.uploadOfflinePunches().subscribe(third);
  await vi.waitFor(() => expect(third).toHaveBeenCalledWith({ partialResult: false, count: 0 }));
  expect(uploads()).toHaveLength(1);
});

test('a punch that was made during an upload goes up after it, for whoever has asked meanwhile', async () => {
  const { frame, asked } = serverBehind({
    'mobileapp/userdata': USER,
    'mobileapp/time': { serverTime: '', defaultOffset: 0, transitions: [] },
  });
  const plugin = TestBed.inject(QarnPluginService);
  await plugin.initSession(frame);
  stored.set('OFFLINE_PUNCHES', [punch('1')]);
  const uploads = () => asked().filter(({ endpoint }) => endpoint === 'mobileapp/offlinesync');
  // Waits until that many uploads have gone out and answers the latest of them, with no refusals.
  const take = async (count: number) => {
    await vi.waitFor(() => expect(uploads()).toHaveLength(count));
    hear({ requestId: uploads()[count - 1].requestId, result: { status: true, payload: {} } });
  };
  const [first, second] = [vi.fn(), vi.fn()];
  plugin.uploadOfflinePunches().subscribe(first);
  await vi.waitFor(() => expect(uploads()).toHaveLength(1));
  // The device now lists both, while the open request carries the first alone.
  stored.set('OFFLINE_PUNCHES', [punch('1'), punch('2')]);
  plugin.uploadOfflinePunches().subscribe(second);
  await take(1);
  await take(2);
  // 1 punch of the upload it joined and 1 of its own make 2; the first subscriber learns of its
  // own 1.
  await vi.waitFor(() => expect(second).toHaveBeenCalledWith({ partialResult: false, count: 2 }));
  expect(first).toHaveBeenCalledWith({ partialResult: false, count: 1 });
  // One punch in each request: the first was deleted before the second request was put together.
  expect(uploads().map(({ bodyData }) => (JSON.parse(bodyData!) as { punches: [] }).punches.length)).toEqual([1, 1]);
  expect(stored.get('OFFLINE_PUNCHES')).toEqual([]);
});

test.each([
  ['own', '2024-03-17T17:02:00', '2024-03-18T09:00:00.000'],
  ['server’s', '2024-03-18T17:02:00', '2024-03-18T17:02:00'],
  ['own, where the server knows none', null, '2024-03-18T09:00:00.000'],
])('the last punch is the later one: the device’s %s', async (_name, ofServer, expected) => {
  const { frame } = serverBehind({
    'mobileapp/userdata': { ...USER, lastPunch: ofServer && { punchDtm: ofServer } },
  });
  // Stored before the session begins, as that is when the two are compared. 09:00 on the 18th is
  // later than 17:02 on the 17th, but earlier than 17:02 on the 18th.
  stored.set('LAST_PUNCH_TS', { punchDtm: '2024-03-18T09:00:00.000' });
  await TestBed.inject(QarnPluginService).initSession(frame);
  expect(stored.get('LAST_PUNCH_TS')).toEqual({ punchDtm: expected });
});

// The first answer has an error code but no list of positions; the second is a failure as a whole.
// Both mark each of the two punches as refused instead of deleting it.
test.each([
  ['which punch it has refused', { status: true, payload: { offlineSyncResult: { errorCode: 'X' } } }],
  ['more than that it takes none', { status: false, payload: { body: { errorCode: 'OFFLINE_PUNCHES_REJECTED' } } }],
])('where the server doesn’t say %s, none is lost, and its user learns of it', async (_name, result) => {
  const { frame, asked } = serverBehind({
    'mobileapp/userdata': USER,
    'mobileapp/time': { serverTime: '', defaultOffset: 0, transitions: [] },
  });
  const plugin = TestBed.inject(QarnPluginService);
  await plugin.initSession(frame);
  stored.set('OFFLINE_PUNCHES', [punch('1'), punch('2')]);
  // `firstValueFrom` subscribes at once, so the upload starts here, and its result is awaited
  // after the answer below.
  const uploaded = firstValueFrom(plugin.uploadOfflinePunches());
  await vi.waitFor(() => expect(asked().at(-1)?.endpoint).toBe('mobileapp/offlinesync'));
  hear({ requestId: asked().at(-1)!.requestId, result });
  expect(await uploaded).toEqual({ partialResult: true, count: 2 });
  const isRefused = true;
  expect(await plugin.getOfflinePunches()).toMatchObject([{ punches: [{ isRefused }, { isRefused }] }]);
});

test.each([
  ['two minutes', () => vi.advanceTimersByTimeAsync(120_000)],
  ['the connection is lost', () => Promise.resolve(isOffline.next(true))],
])(
  'a page that leaves an upload without an answer is given up after %s, and with it the upload',
  async (_name, pass) => {
    const { frame, asked } = serverBehind({
      'mobileapp/userdata': USER,
      'mobileapp/time': { serverTime: '', defaultOffset: 0, transitions: [] },
    });
    const plugin = TestBed.inject(QarnPluginService);
    expect(await plugin.initSession(frame)).toBe(true);
    await plugin.createOfflinePunch(false);
    // Creating a punch stores a single object; an upload reads a list. So its `punchXferJson` is
    // moved into a list entry made by hand.
    const { punchXferJson } = stored.get('OFFLINE_PUNCHES') as { punchXferJson: string };
    stored.set('OFFLINE_PUNCHES', [{ ...punch('1'), punchXferJson }]);
    const given = vi.fn<(window: Window) => void>();
    TestBed.inject(WindowRelay).silent$.subscribe(given);

    const sent = () =>
      asked()
        .filter(({ endpoint }) => endpoint === 'mobileapp/offlinesync')
        .map(({ bodyData }) => (JSON.parse(bodyData!) as { punches: { id: string }[] }).punches[0].id);
    // The session was begun on the real clock; from here on the two minutes pass at once.
    vi.useFakeTimers();
    // The service gives up after 30 seconds, well within the two minutes; without a handler that
    // error would be reported as unhandled.
    plugin.uploadOfflinePunches().subscribe({ error: vi.fn() });
    await vi.waitFor(() => expect(sent()).toHaveLength(1));
    await pass();
    expect(given).toHaveBeenCalledExactlyOnceWith(frame);
    // Ending and beginning again gives a new session over the same window, so the second upload
    // isn't tied to the first one's silence.
    plugin.clearSession();
    await plugin.initSession(frame);
    plugin.uploadOfflinePunches().subscribe({ error: vi.fn() });
    await vi.waitFor(() => expect(sent()).toHaveLength(2));
    // by which the server knows it again
    expect(sent()[0]).toMatch(/^[\w-]{36}$/);
    // The id sent is 36 characters long, not the "1" of the entry, and has to be the same at both
    // tries.
    expect(sent()[1]).toBe(sent()[0]);
  },
);

test('a session that was ended while the device stored it doesn’t come back', async () => {
  const { frame } = serverBehind({ 'mobileapp/userdata': USER });
  const waiting: (() => void)[] = [];
  // Calls to the device are collected instead of run, so the test decides when storing finishes.
  const slow: NativeExec = (ok, ...call) => void waiting.push(() => exec(ok, ...call));
  Object.assign(window, { cordova: { exec: slow } });
  const plugin = TestBed.inject(QarnPluginService);
  const sessions = vi.fn();
  plugin.currentQarnSession$.subscribe(sessions);
  const started = plugin.initSession(frame);
  await vi.waitFor(() => expect(waiting).not.toEqual([]));
  // Ended while the first call is still held back; the held calls are then let through to the
  // quick database.
  plugin.clearSession();
  Object.assign(window, { cordova: { exec } });
  waiting.forEach((store) => store());
  await started;
  // The one null is the subject's first value. The null of `clearSession` is equal to it and isn't
  // repeated.
  expect(sessions.mock.calls).toEqual([[null]]);
  // what follows would be kept for the next user
  expect([...stored.keys()]).toEqual(['CURRENT_SESSION']);
});

test('a browser keeps no punches, which is no failure; a device that can’t read them has one', async () => {
  const plugin = TestBed.inject(QarnPluginService);
  const failing: NativeExec = (_ok, failed) => failed?.('locked');
  // A device is there but answers through its failure callback. Once `cordova` is deleted there is
  // none, and the list is empty.
  Object.assign(window, { cordova: { exec: failing } });
  await expect(plugin.getOfflinePunches()).rejects.toThrow();
  delete (window as { cordova?: unknown }).cordova;
  expect(await plugin.getOfflinePunches()).toEqual([]);
});

test('a server that doesn’t know the newer way gets the punches the older way, once', async () => {
  const urls: string[] = [];
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 404;
      responseText = '';
      onloadend = () => undefined;
      open = (_method: string, url: string) => urls.push(url);
      setRequestHeader = () => undefined;
      /**
       * Ends in a microtask, since `onloadend` is called only after `send` has returned, and each
       * request gets status 404.
       */
      send = () => queueMicrotask(() => this.onloadend());
    },
  );
  stored.set('OFFLINE_PUNCHES', [punch('1')]);
  const upload = new OfflinePunchUpload(TestBed.inject(WindowRelay), null, vi.fn());
  const clock = { serverTime: '', defaultOffset: 0, transitions: [] };
  await expect(upload.saveOfflinePunches(clock, null, ORIGIN, {})).rejects.toMatchObject({ status: 404 });
  // One try at each address and no third; the 404 of the second reaches the caller.
  expect(urls).toEqual([`${ORIGIN}/mobileapp/offlinesync`, `${ORIGIN}/mobileapp/punchimport`]);
  // Neither address took the punch, so it has to remain on the device.
  expect(stored.get('OFFLINE_PUNCHES')).toHaveLength(1);
});

test.each([
  [
    { launchedBy: 'CHATWELL', status: 'SUCCESS' },
    { launchedBy: 'KOVR', status: 'ERROR' },
  ],
  [
    { launchedBy: 'CHATWELL', status: 'REQUEST' },
    { launchedBy: 'KOVR', status: 'SUCCESS', userId: '7' },
  ],
  [
    { launchedBy: 'CHATWELL_TESSEL', status: 'REQUEST' },
    { launchedBy: 'DAYBOOK', status: 'SUCCESS', userId: '9' },
  ],
])('the messaging application asks %j and learns %j', (request, reply) => {
  // The remembered user is 9 and the one passed in below is 7, so the reply shows which was used:
  // 7 for CHATWELL, 9 for CHATWELL_TESSEL.
  sessionStorage.setItem('chatwellCriteria', '{"userId":"9","tenantId":"t","vanityUrl":"v"}');
  const links = TestBed.inject(UniversalLinks);
  links.answerAuthentication({ feature: 'AUTH', ...request }, 't', 'v', 'KOVR' as never, '7');
  const url = new URL(openInSystemBrowser.mock.calls[0][0]);
  expect(url.pathname).toBe(reply.launchedBy === 'DAYBOOK' ? '/tesselchatwell/' : '/chatwell/');
  // The reply travels in the link as JSON in base64.
  expect(JSON.parse(atob(url.searchParams.get('payload')!))).toMatchObject(reply);
});

test.each([
  ['a fine position at once', [20], 0, { accuracy: 20, locationType: 'FINE' }],
  ['a usable one after a while', [90, 80], 5_000, { accuracy: 80, locationType: 'COARSE' }],
  ['a poor one at the end', [500], 15_000, { accuracy: 500, locationType: 'COARSE' }],
  ['none', [], 15_000, undefined],
])('of the positions it takes %s', async (_name, accuracies, after, expected) => {
  vi.useFakeTimers();
  const location = TestBed.inject(AccurateLocation);
  // Each reading comes from a timer of its own, so nothing is reported until the fake clock moves.
  location.watcher = {
    watchPosition: (success) => {
      for (const accuracy of accuracies)
        setTimeout(() => success({ coords: { latitude: 1, longitude: 2, accuracy }, timestamp: 1 } as never));
    },
    clearWatch: vi.fn(),
  };
  const [found, failed] = [vi.fn(), vi.fn()];
  await location.getAccurateLocation(found, failed);
  // Stops one millisecond short of the expected moment, to show that the answer comes neither
  // earlier nor later. At 0 there is nothing to wait for.
  if (after > 0) await vi.advanceTimersByTimeAsync(after - 1);
  expect(found).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  if (expected) expect(found).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(expected));
  else expect(failed).toHaveBeenCalledExactlyOnceWith();
});
