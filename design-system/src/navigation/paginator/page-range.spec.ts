/*
 * Checks the page arithmetic with and without a known total, and the text made from each range.
 */
import { expect, test } from 'vitest';
import { existingPage, pageCount, rangeOf, rangeText } from './page-range';

// Page 5 by 25 starts at 4 × 25 = 100 and would end at 124, but 120 items stop it at 119.
test.each([
  [1, 25, 120, { start: 0, end: 24 }, '1-25'],
  [5, 25, 120, { start: 100, end: 119 }, '101-120'],
  [2, 25, 26, { start: 25, end: 25 }, '26'],
  [1, 25, 0, { start: 0, end: -1 }, '0'],
  [3, 10, null, { start: 20, end: 29 }, '21-30'],
])('page %i by %i of %s', (page, rows, total, range, shown) => {
  expect([rangeOf(page, rows, total), rangeText(range)]).toEqual([range, shown]);
});

test('there is no page before the first, nor after the last one known', () => {
  expect([
    existingPage(0, null),
    existingPage(9, pageCount(120, 25)),
    existingPage(9, null),
    existingPage(1, 0),
  ]).toEqual([1, 5, 9, 1]);
});
