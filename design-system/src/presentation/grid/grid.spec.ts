import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../../test/mount';

afterEach(() => vi.restoreAllMocks());

test('grids know their place among each other', async () => {
  await mount(
    'orvo-grid-container',
    '<orvo-grid-container><orvo-grid>a</orvo-grid><orvo-grid>b</orvo-grid></orvo-grid-container>',
  );
  const ends = [...document.querySelectorAll('orvo-grid')].map((grid) =>
    ['first', 'last'].filter((end) => grid.classList.contains(`orvo-grid-is-${end}`)),
  );
  expect(ends).toEqual([['first'], ['last']]);
});

test('a misplaced grid and an empty container are pointed out', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const grid = await mount('orvo-grid', '<orvo-grid>a</orvo-grid>');
  expect(warn).toHaveBeenLastCalledWith('orvo-grid: Grid must be within a orvo-grid-container', grid);
  const container = await mount('orvo-grid-container', '<orvo-grid-container></orvo-grid-container>');
  const text = '[grid-container] Grid container must have at least one orvo-grid as a child';
  expect(warn).toHaveBeenLastCalledWith(text, container);
});

test('columns take their share of the row', async () => {
  const column = (span: number) => `<div class="orvo-col-sm-${span}" style="height: 10px"></div>`;
  await mount(
    'orvo-grid-container',
    `<orvo-grid-container><orvo-grid wrap="wrap">${[4, 2, 2].map(column).join('')}</orvo-grid></orvo-grid-container>`,
  );
  const [whole, left, right] = [...document.querySelectorAll('[class*=orvo-col]')].map((box) =>
    box.getBoundingClientRect(),
  );
  expect(left.top).toBeGreaterThan(whole.top);
  expect(right.top).toBe(left.top);
  expect(right.right).toBeCloseTo(whole.right, 0);
  expect(left.width).toBeCloseTo(right.width, 0);
});
