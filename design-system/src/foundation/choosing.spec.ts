/*
 * Checks the helpers behind lists and menus with fixed inputs: where a key moves the focus, which
 * letter was typed, how a label is searched, when two values are equal and what one mark shows for
 * many.
 */
import { expect, test } from 'vitest';
import { highlightPieces, labelFilter } from './menu-option';
import { type Moves, placeAfterKey } from './roving-focus';
import { isSameValue, stateOfAll } from './selection';
import { typedCharacter } from './type-ahead';

// Places run from 0 to 7, and -1 lies before them all, so ArrowDown enters at 0 and ArrowUp at 7.
// With three columns ArrowDown adds 3: 1 becomes 4, while 6 would become 9 and gives undefined.
test.each<[string, number, Moves, number | undefined]>([
  ['ArrowDown', -1, {}, 0],
  ['ArrowUp', -1, {}, 7],
  ['ArrowDown', 7, {}, undefined],
  ['ArrowDown', 7, { wrap: true }, 0],
  ['ArrowUp', 0, { wrap: true }, 7],
  ['ArrowRight', 2, {}, undefined],
  ['ArrowRight', 2, { axis: 'horizontal' }, 3],
  ['ArrowDown', 1, { columns: 3 }, 4],
  ['ArrowDown', 6, { columns: 3 }, undefined],
  ['ArrowLeft', 4, { columns: 3 }, 3],
  ['End', 2, {}, 7],
])('%s at place %i of 8, %o: %s', (key, place, moves, next) => {
  expect(placeAfterKey(new KeyboardEvent('keydown', { key }), place, 8, moves)).toBe(next);
});

test('a command with a letter types nothing', () => {
  const keys = [{ key: 'B' }, { key: 'é' }, { key: 'a', ctrlKey: true }, { key: 'Enter' }, { key: ' ' }];
  expect(keys.map((key) => typedCharacter(new KeyboardEvent('keydown', key)))).toEqual([
    'b',
    'é',
    undefined,
    undefined,
    undefined,
  ]);
});

test('a label is searched as plain text and cut at the right letters', () => {
  expect(highlightPieces('C++ (advanced)', '+ (A')).toEqual(['C+', '+ (a', 'dvanced)']);
  // In lower case each İ becomes two code units, so "izm" starts at 5 there but at 3 in the label:
  // a cut by the lower-case position would miss.
  expect(highlightPieces('İİ Izmir', 'izm')).toEqual(['İİ ', 'Izm', 'ir']);
  expect(highlightPieces('Pay', '')).toBeUndefined();
  expect([{ label: 'Overtime' }, { label: 'Regular' }].filter(labelFilter('TIME'))).toHaveLength(1);
});

test('values are compared as the page says', () => {
  const [one, same, other] = [{ id: 1 }, { id: 1 }, { id: 2 }];
  expect([one, same, other].map((value) => isSameValue('id', value, one))).toEqual([true, true, false]);
  // Without a key only the same object is equal, even where the contents match.
  expect([one, same].map((value) => isSameValue(null, value, one))).toEqual([true, false]);
  expect(isSameValue('id', 'text', 'other text')).toBe(false);
  expect(isSameValue('id', null, one)).toBe(false);
});

test('one mark for many', () => {
  // An empty list counts as unchecked, not as all checked.
  expect([[], [true, true], [false], [true, false], [true, 'mixed' as const]].map(stateOfAll)).toEqual([
    false,
    true,
    false,
    'mixed',
    'mixed',
  ]);
});
