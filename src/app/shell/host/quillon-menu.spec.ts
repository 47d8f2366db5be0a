/*
 * Checks what the menu service posts to the host over the event bus, and when. The setup hands the
 * service a subject of requests, a subject of menus and a spy for the posting, then calls init.
 * The tests push requests, menus or a language in a chosen order and read the calls of the spy,
 * whose second argument is the recipient and whose third is the message with the menu items. The
 * last test calls the builder directly, without the bus, and looks at the tree it returns and at
 * the logged error.
 */
import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { BehaviorSubject, Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { LoggerService } from '../../core/logging/logger.service';
import { HostRequest, QuillonEventBusService } from '../../core/quillon/quillon-event-bus.service';
import { runningInQuillon } from '../../core/session/session';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { MenuItemService } from '../menu/menu-item.service';
import { HostMenuDefinition, HostMenuItem, QuillonMenuService } from './quillon-menu.service';

/**
 * The extra fields are spread last, so they win over the defaults: a test can swap the plain label
 * for one with a translation key.
 */
const row = (id: string, more: Partial<HostMenuDefinition> = {}): HostMenuDefinition => ({
  id,
  label: { value: id },
  ...more,
});
const group = (id: string, childIds: string[], more: Partial<HostMenuDefinition> = {}) =>
  row(id, { isParent: true, childIds, ...more });
/**
 * Keyed by id, so two rows with the same id would collapse into the later one.
 */
const record = (...rows: HostMenuDefinition[]) => Object.fromEntries(rows.map((one) => [one.id, one]));

function setUp(inHost = true) {
  const requests = new Subject<HostRequest>();
  // Starts with a menu, so a request can be answered before a test pushes one.
  const menu = new BehaviorSubject(record(row('PayHubPage')));
  const send = vi.fn();
  const error = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideKeysAsTexts(),
      { provide: runningInQuillon, useValue: inHost },
      { provide: LoggerService, useValue: { info: vi.fn(), error } },
      { provide: MenuItemService, useValue: { getEnabledMenuItemsByTag: () => menu } },
      {
        provide: QuillonEventBusService,
        useValue: { fromMessage: () => requests, postMessageWithoutResponse: send },
      },
    ],
  });
  const service = TestBed.inject(QuillonMenuService);
  // The tests push requests after this call: a plain Subject replays nothing to those who
  // subscribe late.
  service.init();
  return { service, requests, menu, send, error };
}

test('the latest who asked gets the menu, and each new one', () => {
  const { requests, menu, send } = setUp();
  const ask = (recipientID: string) => requests.next({ action: 'getMenuItems', recipientID });
  ask('a');
  ask('b');
  // The same content in a new object. Two requests and two pushes make three messages below, so
  // this push sends none; the next one, with a row more, goes to 'b' alone.
  menu.next(record(row('PayHubPage')));
  menu.next(record(row('PayHubPage'), row('TeamPage')));
  expect(send.mock.calls.map(([, to]) => to as string)).toEqual(['a', 'b', 'b']);
  const url = 'https://localhost/zaveruvoz/index.html?menuItemRedirect=PayHubPage';
  expect(send.mock.calls[0][2]).toMatchObject({ menuItems: [{ id: 'halvo.PayHubPage', url, showToolbar: false }] });
});

test('the menu follows the language that the user chooses', () => {
  const { requests, menu, send } = setUp();
  const texts = TestBed.inject(TranslocoService);
  texts.setAvailableLangs(['en-US', 'fr-CA']);
  texts.setTranslation({ pay: 'Paie' }, 'fr-CA');
  menu.next(record(row('PayHubPage', { label: { translationKey: 'pay' } })));
  requests.next({ action: 'getMenuItems', recipientID: 'a' });
  // Lets the first answer go out before the language changes. Both labels can then be told apart:
  // first the key 'pay' itself, then 'Paie'.
  TestBed.tick();
  texts.setActiveLang('fr-CA');
  TestBed.tick();
  expect(send.mock.calls.map(([, , { menuItems }]) => (menuItems as HostMenuItem[])[0].label)).toEqual(['pay', 'Paie']);
});

test('outside the host nobody is answered', () => {
  const { requests, send } = setUp(false);
  requests.next({ action: 'getMenuItems', recipientID: 'a' });
  expect(send).not.toHaveBeenCalled();
});

test('groups hold their rows; a group in a group with one row right behind it becomes that row', () => {
  const { service, error } = setUp();
  // A row with an action of its own keeps that url, and its spa becomes the prefix of the id:
  // 'meridane.two' instead of 'halvo.two'.
  const target = { url: '/sso', type: 'NATIVE', spa: 'meridane', showToolbar: true };
  const menu = service.buildQuillonMenu(
    record(
      group('me', ['single', 'double']),
      group('single', ['only'], { parentId: 'me' }),
      row('only', { parentId: 'single' }),
      group('double', ['one', 'two'], { parentId: 'me' }),
      row('one', { parentId: 'double' }),
      row('two', { parentId: 'double', action: target }),
      row('lost', { parentId: 'nowhere' }),
    ),
  );
  // The group 'single' keeps its own id but takes the link of 'only' and ends without children,
  // while 'double' stays a group because it has two. Arrays must match in length here, so this
  // also proves that 'lost' isn't put at the top level.
  expect(menu).toMatchObject([
    {
      id: 'halvo.me',
      menuItems: [
        { id: 'halvo.single', type: 'WEB_PAGE', url: service.generateQuillonLink('only'), menuItems: [] },
        { id: 'halvo.double', menuItems: [{ id: 'halvo.one' }, { id: 'meridane.two', url: '/sso' }] },
      ],
    },
  ]);
  expect(error).toHaveBeenCalledExactlyOnceWith(
    "[QuillonMenuService] Could not find parent 'nowhere' for menu item 'lost'",
  );
});
