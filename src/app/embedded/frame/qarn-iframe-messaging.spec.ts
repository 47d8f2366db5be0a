/*
 * Checks the messaging service against a fake frame, and the two helpers that judge addresses and
 * file names. The tests play the application: `hear` brings in its messages, and the calls of the
 * frame's postMessage show what was sent to it. Time is faked, because requests leave in a timer
 * and fail after a minute.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeFlags, ORIGIN, fakeFrame, fakeLogger, hear, provideFakes } from '../embedded.fixtures';
import { exportedFileName, frameTarget } from './frame-target';
import { QarnIframeMessagingService } from './qarn-iframe-messaging.service';

const logger = fakeLogger();
let flags: FakeFlags;
let messaging: QarnIframeMessagingService;
beforeEach(() => {
  vi.useFakeTimers();
  // The logger is made once for all tests, so its calls have to be cleared before each of them.
  vi.clearAllMocks();
  flags = new FakeFlags();
  TestBed.configureTestingModule({ providers: provideFakes(flags, logger) });
  // A new service for each test starts its counter afresh, which is why tests below can count on
  // requestId 1.
  messaging = TestBed.inject(QarnIframeMessagingService);
});
afterEach(() => vi.useRealTimers());

test('each request gets its own answer, and only from the trusted origin', () => {
  const { frame, postMessage } = fakeFrame();
  const [first, second] = [vi.fn(), vi.fn()];
  messaging.getMenuItems(frame, ORIGIN).subscribe(first);
  messaging.getAllMenuItems(frame, ORIGIN).subscribe(second);
  // Requests wait in a timer; until the clock moves, postMessage has no calls to read the ids
  // from.
  vi.advanceTimersByTime(1);
  const [one, two] = postMessage.mock.calls.map(([{ requestId }]) => requestId as number);
  expect(two).toBe(one + 1);
  // The right id from the wrong origin, and before the real answer: if it were let in, `second`
  // would receive 'stolen'.
  hear({ requestId: two, result: 'stolen' }, 'https://elsewhere.example');
  hear({ requestId: two, result: 'b' });
  // Answered in reverse order, which shows that the id decides and not the sequence.
  hear({ requestId: one, result: 'a' });
  expect(first).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ result: 'a' }));
  expect(second).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ result: 'b' }));
});

test('an answer that comes too late is none', () => {
  const [answered, failed] = [vi.fn(), vi.fn()];
  messaging.doUnload(fakeFrame().frame, ORIGIN).subscribe({ next: answered, error: failed });
  // Exactly the patience of a request, so the answer on the next line comes after it has failed.
  vi.advanceTimersByTime(60_000);
  hear({ requestId: 1, result: {} });
  expect(answered).not.toHaveBeenCalled();
  expect(failed).toHaveBeenCalledOnce();
  expect(logger.warn).toHaveBeenCalledWith(
    'QarnIframeMessagingService: unexpected error with request 1',
    expect.anything(),
  );
});

test('while the application is being asked, nobody asks the same again', () => {
  const { frame, postMessage } = fakeFrame();
  const answered = vi.fn();
  messaging.doUnload(frame, ORIGIN).subscribe(answered);
  messaging.doUnload(frame, ORIGIN).subscribe(answered);
  vi.advanceTimersByTime(1);
  expect(postMessage).toHaveBeenCalledOnce();
  hear({ requestId: 1, result: {} });
  expect(answered).toHaveBeenCalledTimes(2);
  // The answer has freed the key, so this call sends a second message instead of repeating the old
  // answer.
  messaging.doUnload(frame, ORIGIN).subscribe();
  vi.advanceTimersByTime(1);
  expect(postMessage).toHaveBeenCalledTimes(2);
});

test('the log learns what is spoken of, and never the place, the report or the token', () => {
  const { frame } = fakeFrame();
  const place = {
    latitude: 47.25,
    longitude: -122.44,
    altitude: 0,
    accuracy: 5,
    altitudeAccuracy: 0,
    heading: 0,
    speed: 0,
  };
  const answered = messaging.getGeoCoordinatesRequests(ORIGIN, frame);
  // Answers with real values, so that the outgoing message is put to the test as well as the
  // incoming ones.
  answered.subscribe(({ responseCallback }) => responseCallback(true, false, 1, place));
  messaging.getFileExports(ORIGIN).subscribe();
  messaging.login(frame, ORIGIN, 'id-token').subscribe();
  vi.advanceTimersByTime(1);
  hear({ action: 'getGeoCoordinates', requestId: 'a' });
  hear({ action: 'fileExport', requestId: 'b', data: { fileName: 'hours.csv', content: 'Ann Lee;38' } });
  // Turned into one text, so that a value is found however deep it lies in a context.
  const logged = JSON.stringify(logger.info.mock.calls);
  // The field's name has to be there: without it, the next check would also pass if nothing had
  // been logged.
  expect(logged).toContain('coordinates');
  expect(logged).not.toMatch(/47\.25|Ann Lee|id-token/);
});

test('answers name their source, but for that of the scanner', () => {
  const { frame, postMessage } = fakeFrame();
  messaging.getScanRequest(ORIGIN, frame).subscribe(({ responseCallback }) => responseCallback('4711'));
  messaging.getIsGeoAvailableMessages(ORIGIN, frame).subscribe(({ responseCallback }) => responseCallback(true));
  hear({ action: 'scan', requestId: 'a' });
  hear({ action: 'isGeoAvailable', requestId: 'b' });
  // The clock hasn't moved: answers leave at once, whereas requests wait for the next turn.
  expect(postMessage.mock.calls).toEqual([
    [{ requestId: 'a', scanResult: '4711', error: null }, ORIGIN],
    [{ requestId: 'b', source: 'orvo-halvo', result: true }, ORIGIN],
  ]);
});

test('its logs are written only where that is allowed, and at levels that exist', () => {
  messaging.getLogs(ORIGIN).subscribe();
  hear({ action: 'log', level: 'warn', message: 'unheard' });
  expect(logger.message).not.toHaveBeenCalled();
  // Only now is 'unheard' written, the message that came while the flag was off.
  flags.on.next(['QARN_ALLOW_LOGS']);
  // Each object inherits a member of this name, so a plain lookup in the table of levels would
  // find a function.
  hear({ action: 'log', level: 'constructor', message: 'odd' });
  expect(logger.message.mock.calls).toEqual([
    ['warn', "QarnIframeMessaging: Received logs: 'unheard'"],
    ['debug', "QarnIframeMessaging: Received logs: 'odd'"],
  ]);
});

test('a forward step without an address is a layer; an exported file has a name that files can have', () => {
  const [forward, file] = [vi.fn(), vi.fn()];
  messaging.getNavigationForwards(ORIGIN).subscribe(forward);
  messaging.getFileExports(ORIGIN).subscribe(file);
  hear({ action: 'navigateForward', url: '' });
  // The colon and the space after it each become a hyphen, hence the two in a row in the expected
  // name.
  hear({ action: 'fileExport', data: { fileName: '/Report Output/Time Detail: Week 1.pdf' } });
  expect(forward).toHaveBeenCalledWith('navigation-to-layer-without-url');
  expect(file).toHaveBeenCalledWith(expect.objectContaining({ data: { fileName: 'Time-Detail--Week-1.pdf' } }));
});

// An address that starts with '//' takes its scheme from the origin. The origin with more host
// name behind it is another site, which a comparison of beginnings would miss. What can't be
// parsed, and schemes other than http and https, give null.
test.each([
  ['/app/timecard', { url: `${ORIGIN}/app/timecard`, isFramed: true }],
  ['https://elsewhere.example/x', { url: 'https://elsewhere.example/x', isFramed: false }],
  ['//elsewhere.example/x', { url: 'https://elsewhere.example/x', isFramed: false }],
  [`${ORIGIN}.elsewhere.example/`, { url: `${ORIGIN}.elsewhere.example/`, isFramed: false }],
  ['javascript:alert(1)', null],
  ['data:text/html,x', null],
  ['https://', null],
])('the address %s', (address, target) => {
  expect(frameTarget(address, ORIGIN)).toEqual(target);
});

// Both separators count, whatever the system. 'folder/' leaves an empty last part and '..' nothing
// but dots, so both fall back to 'export'.
test.each([
  ['../../secrets/week.pdf', 'week.pdf'],
  ['..', 'export'],
  ['a\\b.txt', 'b.txt'],
  ['folder/', 'export'],
])('a file exported as %s is kept as %s', (name, kept) => {
  expect(exportedFileName(name)).toBe(kept);
});
