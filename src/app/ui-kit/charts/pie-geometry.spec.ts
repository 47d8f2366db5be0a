/*
 * Checks the geometry of ring and labels with plain numbers, without rendering anything. The first
 * group covers how slices share the circle, the second how labels stand and how their lines run.
 */
import { describe, expect, test } from 'vitest';
import { labelPositions, placeLabel, slicesOf } from './pie-geometry';

const items = (...values: number[]) => values.map((value, index) => ({ name: `item ${index}`, value }));

describe('the ring', () => {
  test('is shared out by value; what has no positive value keeps its place without room', () => {
    const slices = slicesOf(items(3, -5, 1), 100, 0.5);
    // The negative value counts as 0, so the total is 4 and the shares are 3/4, 0 and 1/4.
    expect(slices.map((slice) => (slice.end - slice.start) / (2 * Math.PI))).toEqual([0.75, 0, 0.25]);
    expect(slices[2].end).toBeCloseTo(2 * Math.PI);
  });

  test('draws a single item as a full ring', () => {
    const [only] = slicesOf(items(7), 100, 0.5);
    // The arc stops 0.0001 radians short of a full turn, so at radius 100 it ends at x = -0.010.
    expect(only.path).toMatch(/^M0\.000,-100\.000A100,100 0 1 1 -0\.01/);
  });

  test('survives having nothing to share', () => {
    // A total of 0 must not turn into a division that yields NaN.
    expect(slicesOf(items(0, 0), 100, 0.5).every((slice) => slice.end === 0)).toBe(true);
  });
});

describe('a label', () => {
  // Its middle points right, so at radius 100 the line starts at 100,0.
  const east = { start: 0, end: Math.PI };

  // Positions are divided by 1.25: 175 becomes 140, which is 40 from the ring, and 250 becomes
  // 200, which is 100 away. The limit between them is 50.
  test.each([
    ['near its slice gets a straight line', 175, /^M[^L]+L[^L]+$/],
    ['far from its slice gets a line with a bend', 250, /^M[^L]+L[^L]+L[^L]+$/],
  ])('%s', (_name, x, line) => {
    const place = placeLabel(east, 100, [x, 0]);
    expect(place.x).toBe(x / 1.25);
    expect(place.line).toMatch(line);
    expect(place.line).not.toContain('NaN');
  });

  test('that was pushed past the middle’s height keeps its line on its own side', () => {
    // The middle lies at about -37,-15, while the label stands below at 15. Scaling by that height
    // would flip the bend to x = +37.
    const { line } = placeLabel({ start: 4.8, end: 5.4 }, 40, [-60, 15]);
    expect([...line.matchAll(/[ML](-?)/g)].map(([, sign]) => sign)).toEqual(['-', '-']);
  });

  test('keeps a line of distance to its neighbours on the same side', () => {
    const slices = slicesOf(items(50, 1, 1, 1, 50), 100, 0.5);
    const heights = labelPositions(slices, 100, 34)
      .filter(([x]) => x > 0)
      .map(([, y]) => y)
      .sort((a, b) => a - b);
    // Slightly below the line height of 34, to allow for rounding.
    for (let i = 1; i < heights.length; i++) expect(heights[i] - heights[i - 1]).toBeGreaterThanOrEqual(33.9);
  });
});
