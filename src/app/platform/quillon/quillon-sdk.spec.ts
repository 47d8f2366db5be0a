/*
 * Checks the message traffic with the host against a fake one. Outgoing messages end in the
 * `fireEvent` mock, and answers come back as `OrvoEvent` events on the document, as if the host
 * had sent them. Timers are faked, so nothing that waits for an interval or a timeout moves on
 * until a test calls `tick`. The later tests cover the base64 helpers and plug-in calls, which
 * need no such exchange.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { EventBusRequests } from './event-bus-requests';
import { HostWindow } from './host-window';
import { FireEvents, TIMER } from './protocol';
import { QuillonCommon, eventBusRequests } from './quillon-common';
import { QuillonSdkUtils } from './quillon-sdk-utils';

const sent: Record<string, unknown>[] = [];
const fireEvent = vi.fn((text: string) => void sent.push(JSON.parse(text) as Record<string, unknown>));
const host = { OrvoIdProvider: { getID: () => 'view-1' }, OrvoPlatform: {}, OrvoEvent: { fireEvent } } as HostWindow;
const me = 'web.halvo';
const { GET_USER_DATA, GET_USER_DATA_RESPONSE, HTTP_REQUEST, HTTP_RESPONSE } = FireEvents;

const reply = (message: object) => document.dispatchEvent(new CustomEvent('OrvoEvent', { detail: message }));
/**
 * Counts in intervals, not milliseconds. The async variant also lets promise callbacks run between
 * the timers, which the message queue's callers rely on.
 */
const tick = (times = 1) => vi.advanceTimersByTimeAsync(TIMER.INTERVAL * times);

beforeEach(() => {
  vi.useFakeTimers();
  sent.length = 0;
});
afterEach(() => vi.useRealTimers());

test('messages are counted together, carry their fields in order, and leave an empty payload out', async () => {
  // The shared bus goes on counting from wherever it stands, so the expected ids are relative to
  // this value.
  const first = eventBusRequests.requestID;
  void QuillonCommon.NAV.back(host, me);
  void QuillonCommon.UI.modal(host, me, false);
  void QuillonCommon.UI.fatalError(host, me);
  await tick();
  // Compares the raw text, since parsed objects would hide a changed field order. The mock's calls
  // aren't cleared in `beforeEach`: the list has just these three because no earlier test sends
  // anything.
  expect(fireEvent.mock.calls.map(([text]) => text)).toEqual([
    `{"sender":"${me}","senderID":"view-1","requestID":${first + 1},"action":"navigateBack"}`,
    `{"sender":"${me}","senderID":"view-1","requestID":${first + 2},"action":"goModal","data":{"modal":false}}`,
    `{"sender":"${me}","senderID":"view-1","requestID":${first + 3},"action":"fatalError","details":""}`,
  ]);
});

const encoded = QuillonSdkUtils.b64EncodeJSON({ responseCode: 404, body: '' });
test.each([
  ['accepts its reply', GET_USER_DATA, GET_USER_DATA_RESPONSE, { data: { success: true, value: 'x' } }, true],
  ['passes a refusal on', GET_USER_DATA, GET_USER_DATA_RESPONSE, { data: { success: false, message: 'no' } }, 'no'],
  ['decodes what HTTP brought', HTTP_REQUEST, HTTP_RESPONSE, { data: encoded }, true],
  ['says that HTTP brought rubbish', HTTP_REQUEST, HTTP_RESPONSE, { data: '%' }, 'Failed to parse HTTP Response'],
  [
    'ignores an answer to somebody else',
    GET_USER_DATA,
    GET_USER_DATA_RESPONSE,
    { respondingTo: 'web.other', data: { success: true } },
    'getUserDataResponse has timed out. No response received.',
  ],
])('%s', async (_, action, replyKind, message, outcome) => {
  const bus = new EventBusRequests();
  // Folds both ways to end into one value: the status when it resolves, the message text when it
  // rejects. Handling the rejection here, before time moves, also keeps it from counting as
  // unhandled.
  const answer = bus.sendMsgWithResp(host, me, action, replyKind).then(
    ({ status }) => status,
    ({ msg }: { msg: string }) => msg,
  );
  await tick();
  // The id goes back as text although the bus counts in numbers, so matching must not depend on
  // the type. `message` is spread last, which lets a row replace `respondingTo`.
  reply({ requestID: String(bus.requestID), action: replyKind, respondingTo: me, ...message });
  await tick(TIMER.READY_TIMEOUT);
  expect(await answer).toBe(outcome);
  // However the request ended, by reply, refusal or timeout, it must leave the queue.
  expect(bus.requestArray).toEqual([]);
});

test('without the host a message fails at once, and a wait for it ends', async () => {
  const bus = new EventBusRequests();
  expect(() => bus.sendMsgNoResp({}, me, 'x')).toThrow();
  // The expectation is attached before the clock moves and awaited after it. Awaiting it here
  // would hang, as the faked timers stand still until `tick`.
  const waited = expect(bus.orvoReady({})).rejects.toEqual({ status: false, msg: 'Orvo Ready failed.' });
  await tick(TIMER.READY_TIMEOUT);
  await waited;
});

test('a name with any letter survives the way through the host, byte for byte where it always did', () => {
  const name = { name: 'Erdős 🙂 é' };
  expect(QuillonSdkUtils.b64DecodeJSON(QuillonSdkUtils.b64EncodeJSON(name))).toEqual(name);
  // é is U+00E9 and fits in one byte, so it is passed on unescaped.
  expect(QuillonSdkUtils.b64EncodeJSON({ a: 'é' })).toBe(btoa('{"a":"é"}'));
});

test('a plug-in that is missing or refuses answers instead of failing', async () => {
  // Calls its third argument, the failure callback, at once.
  const refuses = { taldorUtilities: { performCommand: (_c: string, _ok: unknown, failed: () => void) => failed() } };
  const failure = { status: false, msg: 'Plugin call has failed.' };
  expect(await QuillonCommon.PLUGIN.checkForEA({}, 'https://wfm.example/a')).toEqual(failure);
  expect(await QuillonCommon.PLUGIN.checkForEA(refuses, 'https://wfm.example/a')).toEqual(failure);
});
