import { expect, test } from 'vitest';
import { enabledQuicklinks } from './enabled-quicklinks';

const link = (id: string, defaultOn = true) => ({ id, translationKey: id, defaultOn });
const available = [link('pay'), link('time'), link('news', false), link('team')];

test.each([
  ['no preferences: the defaults in their own order', null, 'pay time team'],
  ['the user’s order first, the defaults without a place after it', { news: [3], team: [1] }, 'team news pay time'],
  ['a hidden one goes, though it is on by default', { pay: [0, true] }, 'time team'],
  ['one that is no longer available is passed over', { gone: [0], time: [1] }, 'time pay team'],
] as const)('%s', (_name, preferences, ids) => {
  const chosen =
    preferences &&
    Object.fromEntries(
      Object.entries(preferences as Record<string, readonly [number, boolean?]>).map(
        ([id, [order, hidden = false]]) => [id, { order, hidden }],
      ),
    );
  expect(enabledQuicklinks(available, chosen).map(({ id }) => id)).toEqual(ids.split(' '));
});
