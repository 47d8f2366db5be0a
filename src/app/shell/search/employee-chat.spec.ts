import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { Employee } from '../../core/employee-data/people/employee.model';
import { LoggerService } from '../../core/logging/logger.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { HostHttpRequest, HostReply, QuillonCommon } from '../../platform/quillon';
import { EmployeeChat } from './employee-chat.service';

const ME = '1|C';
const person = { id: '2|C', fullName: 'Priya Nair' } as Employee;
const me = { _id: 'm', username: 'maya', profileImage: 'p', preferences: { chat_enabled: true } };
const logger = { warn: vi.fn(), error: vi.fn() };
const openModal = vi.fn();
const reply = <T>(data: T) => Promise.resolve({ status: true, msg: '', action: '', data } as HostReply<never>);
const forward = vi.fn((..._: unknown[]) => reply(null));
/** What the messaging service says of whom. */
let people: Record<string, unknown>;
let products: string[];
let chat: EmployeeChat;
const asked: HostHttpRequest[] = [];

beforeEach(() => {
  vi.clearAllMocks();
  asked.length = 0;
  products = ['halvo', 'chatwell'];
  people = { [ME]: { success: true, result: me } };
  vi.spyOn(QuillonCommon.DATA, 'getUserData').mockImplementation(() => reply({ value: btoa('{"token":"t","org":3}') }));
  vi.spyOn(QuillonCommon.DATA, 'httpRequest').mockImplementation((_window, _sender, request) => {
    asked.push(request!);
    const { employeeId } = request!.configData!.body as { employeeId: string };
    return reply({ responseCode: 200, body: JSON.stringify(people[employeeId]) });
  });
  vi.spyOn(QuillonCommon.NAV, 'forward').mockImplementation(forward);
  const attributes = { chatwell: { vanityUrl: 'https://chat' } };
  TestBed.configureTestingModule({
    providers: [
      EmployeeChat,
      { provide: QuillonPersistService, useValue: { getCurrentTenant: () => of({ products, attributes }) } },
      { provide: MyselfDataService, useValue: { getMyDefaultId: () => of(null, ME) } },
      { provide: OverlayOpener, useValue: { openModal } },
      { provide: LoggerService, useValue: logger },
    ],
  });
  chat = TestBed.inject(EmployeeChat);
});
afterEach(() => void vi.restoreAllMocks());

test('who may chat gets the button; the host carries the request with the token', async () => {
  await chat.getUserProducts();
  expect(chat.displayChatIcon()).toBe(true);
  expect(asked).toMatchObject([
    {
      url: 'https://chat/core-svc/user/chat/preferences',
      configData: {
        headers: [{ name: 'x-orvo-auth-access', value: 'Bearer t' }, {}],
        body: { employeeId: ME, token: 't', org: 3 },
      },
    },
  ]);
});

test.each([
  ['without the messaging product', () => (products = ['halvo']), 0],
  ['with chat switched off', () => (people[ME] = { success: true, result: { ...me, preferences: {} } }), 1],
  ['while the service refuses', () => (people[ME] = { success: false }), 1],
])('%s there is no button', async (_name, given, warnings) => {
  given();
  await chat.getUserProducts();
  expect([chat.hasHalvo(), chat.displayChatIcon()]).toEqual([true, false]);
  expect(logger.warn).toHaveBeenCalledTimes(warnings);
});

const other = { _id: 'p7', username: 'José', profileImage: 'x', preferences: { chat_enabled: false } };
test.each([
  ['opens', { success: true, result: other }, [1, 0, 0]],
  ['is refused with a word', { success: true, result: { ...other, blocked: true } }, [0, 1, 0]],
  ['is refused with a word', { success: false }, [0, 1, 0]],
  ['is only logged', { success: true, result: { ...other, username: 'Łucja' } }, [0, 0, 1]],
])('a chat %s: %o', async (_name, answer, [opened, told, logged]) => {
  people[person.id] = answer;
  await chat.chatWithEmployee(person);
  expect(forward).toHaveBeenCalledTimes(opened);
  expect(openModal).toHaveBeenCalledTimes(told);
  expect(logger.error).toHaveBeenCalledTimes(logged);
  if (opened) expect(forward.mock.calls[0][2]).toMatchObject({ label: 'José', type: 'NATIVE' });
});
