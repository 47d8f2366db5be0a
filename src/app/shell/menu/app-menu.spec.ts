import { TestBed } from '@angular/core/testing';
import { BehaviorSubject, Observable, firstValueFrom, map, of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { HOME_PAGE } from '../../core/navigation/navigation.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AppKind, MENU_TABLES, MenuEntry } from '../../core/pages/menu-entry';
import { PAGE_TABLES } from '../../core/pages/page-metadata';
import { ReportedPages } from '../../core/pages/reported-pages';
import { HOME_MENU, HOME_PAGES } from '../home/home.pages';
import { AppMenuService } from './app-menu.service';
import { MenuItem } from './menu-item';

const enabled = new BehaviorSubject<readonly string[]>([]);
const logger = { error: vi.fn(), debug: vi.fn() };
const navigation = { forward: vi.fn(), home: vi.fn() };

/** An entry whose page needs the flag of the same name. */
const entry = (id: string, parentId?: string, more: Partial<MenuEntry> = {}): MenuEntry => ({
  id,
  parentId,
  tags: [AppKind.Pellix],
  label: { value: id },
  pageId: id,
  ...more,
});
const group = (id: string, parentId?: string): MenuEntry => entry(id, parentId, { pageId: undefined });

function menuOf(...entries: readonly MenuEntry[]): AppMenuService {
  const flags = { isOn: () => enabled.pipe(map(() => true)), hasAny: ([flag]: string[]) => hasFlag(flag) };
  const hasFlag = (flag: string): Observable<boolean> => enabled.pipe(map((on) => on.includes(flag)));
  const pages = entries.map(({ id }) => ({ id, route: id, featureFlags: { hasAny: [id] } }));
  TestBed.configureTestingModule({
    providers: [
      { provide: FeatureFlagsService, useValue: flags },
      { provide: LoggerService, useValue: logger },
      { provide: NavigationService, useValue: navigation },
      { provide: MENU_TABLES, useValue: entries, multi: true },
      { provide: PAGE_TABLES, useValue: [...pages, { id: 'open', route: 'open' }], multi: true },
      { provide: MENU_TABLES, useValue: HOME_MENU, multi: true },
      { provide: PAGE_TABLES, useValue: HOME_PAGES, multi: true },
    ],
  });
  return TestBed.inject(AppMenuService);
}

/** The tree as text: "time(clock off)". */
async function drawn(items: readonly MenuItem[] | null): Promise<string> {
  const rows = (items ?? []).map(async ({ id, children$ }) => {
    const children = children$ && (await firstValueFrom(children$));
    return children ? `${id}(${await drawn(children)})` : id;
  });
  return (await Promise.all(rows)).join(' ');
}
const shown = async (menu: AppMenuService) => drawn(await firstValueFrom(menu.roots));

beforeEach(() => {
  vi.clearAllMocks();
  enabled.next([]);
});

it('follows the flags: a group is there while something is in it', async () => {
  const menu = menuOf(group('time'), entry('clock', 'time'), entry('off', 'time'), entry('open'));
  expect(await shown(menu)).toBe('home');
  enabled.next(['clock']);
  expect(await shown(menu)).toBe('time(clock) home');
  enabled.next(['clock', 'off']);
  expect(await shown(menu)).toBe('time(clock off) home');
});

it('shows a second-level group with a single entry as one row that opens that entry', async () => {
  const menu = menuOf(group('team'), group('goals', 'team'), entry('mine', 'goals'), entry('all', 'goals'));
  enabled.next(['mine']);
  expect(await shown(menu)).toBe('team(goals) home');
  menu.findMenuItemById('goals')!.action();
  expect(navigation.forward).toHaveBeenCalledExactlyOnceWith('mine');

  enabled.next(['mine', 'all']);
  expect(await shown(menu)).toBe('team(goals(mine all)) home');
  menu.findMenuItemById('goals')!.action();
  expect(logger.debug).toHaveBeenCalledWith('Item action triggered nothing!', expect.anything());
});

it('never offers a page that says nothing about flags, and returns to the home page instead of opening it anew', () => {
  const menu = menuOf(entry('elsewhere', undefined, { pageId: 'open' }));
  expect(menu.findMenuItemById('elsewhere')).toBeNull();
  menu.findMenuItemById('home')!.action();
  expect(navigation.home).toHaveBeenCalledOnce();
  expect(navigation.forward).not.toHaveBeenCalledWith(HOME_PAGE);
});

it('puts the rows of another application before those that are about the app itself', async () => {
  const menu = menuOf(entry('pay'), entry('search'), entry('support'));
  enabled.next(['pay', 'search', 'support']);
  const row = { id: 'punch', label: {}, level: 0, isExternal: false, children$: of(null), action: vi.fn() };
  TestBed.inject(ReportedPages).menuItems$.next([row]);
  expect(await shown(menu)).toBe('pay punch search support home');
});

it('finds items of the host application only when asked for them', () => {
  const menu = menuOf(entry('host', undefined, { tags: [AppKind.Quillon], pageId: undefined }));
  expect(menu.findMenuItemById('host')).toBeNull();
  expect(menu.findMenuItemById('host', null, true)?.id).toBe('host');
});

it('reports an id that is taken, and refuses an item with two kinds of children', () => {
  const menu = menuOf();
  const item = { id: 'twice', label: {}, isEnabled$: enabled.pipe(map(() => true)) };
  menu.preprocess([item, item]);
  expect(logger.error).toHaveBeenCalledExactlyOnceWith(
    'Duplicate ID detected in MenuItemDefinitions',
    expect.anything(),
  );
  const both = { ...item, id: 'both', children: [], children$: new BehaviorSubject([]) };
  expect(() => menu.preprocess([both])).toThrow(/^Invalid menu item definition/);
});
