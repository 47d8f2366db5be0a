import { expect, test } from 'vitest';
import { badgeText, countsOf, entryAt, findPath, menusOf, type NavMenuEntry, sorted, withPaths } from './menu-entries';

const entry = (uniqueId: string, more: Partial<NavMenuEntry> = {}): NavMenuEntry => ({
  uniqueId,
  label: uniqueId,
  ...more,
});
const link = (uniqueId: string, href: string, more = {}) => entry(uniqueId, { attributes: { href }, ...more });

const menus = withPaths([
  entry('me', {
    badge: { value: 5 },
    children: [link('pay', '/pay', { badge: { value: 2 }, children: [link('tax', '/pay/tax')] })],
  }),
  entry('team', {
    children: [link('hours', '/hours', { badge: { value: 120 } }), entry('news', { badge: { value: 0 } })],
  }),
]);

test.each([
  [{ id: 'tax' }, [0, 0, 0]],
  [{ attribute: 'href', value: '/hours' }, [1, 0]],
  [{}, [0, 0, 0]], // the longer link counts
  [{ id: 'gone' }, undefined],
])('%o is found', (wanted, path) => {
  expect(findPath(menus, wanted, 'https://my.work/pay/tax?year=2024')).toEqual(path);
  if (path) expect(entryAt(menus, path)?.path).toEqual(path);
});

test('only entries have counts, and long ones are cut', () => {
  expect(countsOf(menus)).toEqual({ pay: 2, hours: 120 });
  expect([0, 99, 100].map(badgeText)).toEqual([undefined, '99', '99+']);
});

test('a loaded menu becomes tabs and one menu below', () => {
  const { tabs, others } = menusOf(
    entry('all', { children: [entry('me', { icon: 'person', children: [entry('pay')] }), entry('help')] }),
  );
  expect([tabs.map(({ label }) => label), others.map(({ children }) => children?.length)]).toEqual([['me'], [1]]);
});

test('sorting follows the language, at each level', () => {
  const list = [entry('Zeit'), entry('Ärzte', { children: [entry('b'), entry('a')] })];
  expect(sorted(list, 'de').flatMap(({ label, children }) => [label, children?.[0].label])).toEqual([
    'Ärzte',
    'a',
    'Zeit',
    undefined,
  ]);
});
