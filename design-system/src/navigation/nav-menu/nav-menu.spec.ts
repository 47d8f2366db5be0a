import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import type { NavMenuEntry } from './menu-entries';

const entry = (uniqueId: string, more: Partial<NavMenuEntry> = {}): NavMenuEntry => ({
  uniqueId,
  label: `The ${uniqueId}`,
  ...more,
});

const tabs: NavMenuEntry[] = [
  entry('me', {
    icon: 'person',
    children: [
      entry('profile', { badge: { value: 3 } }),
      entry('pay', { children: [entry('tax', { attributes: { 'data-page': 'tax', href: '#tax' } }), entry('bank')] }),
    ],
  }),
  entry('team', { icon: 'people', children: [entry('hours')] }),
  entry('empty', { icon: 'mail', children: [], tabEmptyState: { text: 'Nothing here' } }),
];
const others = [entry('links', { children: [entry('help')] })];

async function mountMenu(more: Partial<HTMLOrvoNavMenuElement> = {}) {
  const menu = await mount('orvo-nav-menu', '<orvo-nav-menu is-standalone></orvo-nav-menu>');
  Object.assign(menu, { tabMenus: tabs, staticMenus: others, ...more });
  await expect.poll(() => menu.querySelector('#help')).not.toBeNull();
  const shown = () =>
    Array.from(menu.querySelectorAll<HTMLElement>('orvo-nav-item[id]')).flatMap((one) =>
      one.checkVisibility() ? [one.id] : [],
    );
  const selected = () =>
    Array.from(menu.querySelectorAll('orvo-nav-item')).flatMap((one) => (one.selected ? one.id : []));
  return { menu, shown, selected };
}

afterEach(() => (location.hash = ''));

test('shows the entries of one tab, and the static menus below', async () => {
  const { menu, shown } = await mountMenu();
  await expect.poll(shown).toEqual(['profile', 'help']);
  await userEvent.click(page.getByRole('tab', { name: 'The team' }));
  await expect.poll(shown).toEqual(['hours', 'help']);
  await expect.element(page.getByRole('heading', { name: 'The team' })).toBeVisible();
  await menu.setActiveTab(2);
  await expect.poll(() => menu.querySelector('#orvo-empty-state-text')!.checkVisibility()).toBe(true);
  await expect.poll(() => menu.querySelectorAll('orvo-tab')[2].isActive).toBe(true);
});

test('finds the active entry in another tab and shows it there, in its opened group', async () => {
  const { menu, shown, selected } = await mountMenu();
  await menu.setActiveMenuItem(null, null, false, 'hours');
  await expect.poll(shown).toEqual(['hours', 'help']);
  await menu.setActiveMenuItem('data-page', 'tax', true);
  await expect.poll(() => [shown(), selected()]).toEqual([['profile', 'tax', 'bank', 'help'], ['tax']]);
  await menu.setActiveMenuItem(null, null, false, 'gone');
  await expect.poll(() => [shown(), selected()]).toEqual([['profile', 'help'], []]);
});

test('menus that come late show where the user is; one that goes leaves another', async () => {
  location.hash = '#shifts';
  const shifts = entry('shifts', { attributes: { href: '#shifts' } });
  const { menu, shown } = await mountMenu({ tabMenus: [tabs[0], entry('team', { children: [shifts] })] });
  await expect.poll(shown).toEqual(['shifts', 'help']);
  menu.tabMenus = [tabs[0]];
  await expect.poll(shown).toEqual(['profile', 'help']);
});

test('a chosen entry is the active one, runs its callback, and keeps that through new data', async () => {
  const ran = vi.fn();
  const withCallback = [entry('links', { children: [entry('help', { onClick: ran })] })];
  const { menu, selected } = await mountMenu({ staticMenus: withCallback });
  await userEvent.click(page.getByRole('menuitem', { name: 'The help' }));
  await expect.poll(selected).toEqual(['help']);
  expect(ran).toHaveBeenCalledOnce();
  menu.tabMenus = tabs.slice(1);
  await expect.poll(() => menu.querySelector('#profile')).toBeNull();
  expect(selected()).toEqual(['help']);
  await menu.navigateByAttribute('id', 'hours');
  await expect.poll(selected).toEqual(['hours']);
});

test('counts change only where there is one', async () => {
  const { menu } = await mountMenu();
  const badge = (id: string) => menu.querySelector<HTMLOrvoNavItemElement>(`#${id}`)!.badgeValue;
  expect(badge('profile')).toBe('3');
  await menu.updateMenuCount('profile', 100);
  await menu.updateMenuCount('hours', 4);
  await expect.poll(() => badge('profile')).toBe('99+');
  expect(badge('hours')).toBeUndefined();
  menu.alphabeticalSorting = true;
  await expect.poll(() => menu.querySelector('#profile')!.previousElementSibling?.id).toBe('pay');
  expect(badge('profile')).toBe('99+');
});

test('its own menu opens all groups, a second time too, and tells the settings', async () => {
  const { menu, shown } = await mountMenu({ showMenuOptions: true });
  const changed = vi.fn();
  menu.addEventListener('orvoMenuOptionsChanged', (event) => changed(event.detail));
  const expandAll = async () => {
    await userEvent.click(page.getByRole('button', { name: 'Menu Options' }).first());
    await userEvent.click(page.getByText('Expand All'));
  };
  await expandAll();
  await expect.poll(shown).toContain('tax');
  const pay = menu.querySelector<HTMLOrvoNavItemGroupElement>('#pay')!;
  await pay.setExpand(false);
  await expandAll();
  await expect.poll(() => pay.expand).toBe(true);
  expect(changed.mock.lastCall).toEqual([
    { expandAll: true, compact: false, hoverTabs: false, alphabeticalSorting: false },
  ]);
});

test('loads the user’s menu; a late answer for another user is dropped', async () => {
  const answers: ((menu: NavMenuEntry[]) => void)[] = [];
  const request = vi
    .spyOn(window, 'fetch')
    .mockImplementation(() => new Promise((answer) => answers.push((menu) => answer(Response.json(menu)))));
  const menu = await mount('orvo-nav-menu', '<orvo-nav-menu></orvo-nav-menu>');
  Object.assign(menu, { gatewayUrl: 'https://gateway.test', applicationName: 'mobile', authToken: 'first' });
  menu.authToken = 'second';
  await expect.poll(() => answers.length).toBe(2);
  const [address, options] = request.mock.lastCall!;
  request.mockRestore();
  expect(address).toBe('https://gateway.test/nav/navigation/v1/user-menu/mobile');
  expect(new Headers(options!.headers).get('Authorization')).toBe('Bearer second');
  answers[1]([entry('all', { children: [entry('mine')] })]);
  answers[0]([entry('all', { children: [entry('theirs')] })]);
  await expect.element(page.getByRole('menuitem', { name: 'The mine' })).toBeVisible();
  await expect.element(page.getByRole('menuitem', { name: 'The theirs' })).not.toBeInTheDocument();
});
