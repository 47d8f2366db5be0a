import { describe, expect, it } from 'vitest';
import { formatMoney } from './money';
import { PriorityHeap } from './priority-heap';
import { roundHalfToEven, roundHalfUp } from './rounding';

describe('rounding', () => {
  it.each([
    // value, decimals, half to even, half up
    [2.5, 0, 2, 3],
    [3.5, 0, 4, 4],
    [2.675, 2, 2.68, 2.68],
    [1.005, 2, 1, 1.01],
    [267.49999999999997, 0, 268, 268],
    [0.1 + 0.2 + 0.025, 2, 0.32, 0.33],
    [-2.5, 0, -2, -2],
    [-3.5, 0, -4, -3],
    [-1.96, 1, -2, -2],
    [-0.04, 1, 0, 0],
    [1e-7, 2, 0, 0],
    [123.4, -1, 123, 123],
  ])('%d to %i decimals: %d to even, %d up', (value, decimals, toEven, up) => {
    expect([roundHalfToEven(value, decimals), roundHalfUp(value, decimals)]).toEqual([toEven, up]);
  });
});

describe('PriorityHeap', () => {
  const drain = <T>(heap: PriorityHeap<T>): (T | undefined)[] => {
    const values = [];
    while (!heap.isEmpty()) values.push(heap.pop());
    return values;
  };

  it('gives the largest first, or what another order puts first', () => {
    const values = [3, 1, 4, 1, 5, 9, 2, 6];
    const heap = new PriorityHeap<number>();
    expect(heap.push(...values)).toBe(8);
    expect([heap.peek(), heap.size()]).toEqual([9, 8]);
    expect(drain(heap)).toEqual([9, 6, 5, 4, 3, 2, 1, 1]);
    const rising = new PriorityHeap<number>((a, b) => a < b);
    rising.push(...values);
    expect(drain(rising)).toEqual([1, 1, 2, 3, 4, 5, 6, 9]);
    expect([rising.pop(), rising.size()]).toEqual([undefined, 0]);
  });
});

it.each([
  [-5, 'en-US', 'CAD', '$', '-CA$5.00'],
  [-5, 'en-US', null, '€', '-€5.00'],
  [5, 'fr-CA', null, '€', '5,00\u00a0€'],
  // nobody knows whose dollars these are
  [5, 'fr-CA', null, null, '5,00\u00a0$'],
  [5, 'fr-CA', 'USD', null, '5,00\u00a0$\u00a0US'],
])('%d in %s, code %s, symbol %s', (amount, culture, code, symbol, text) => {
  expect(formatMoney(amount, culture, code, symbol)).toBe(text);
});
