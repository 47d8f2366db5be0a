/*
 * Mounts the data table in a real browser and checks it through what a user sees and what its
 * events carry: pages, selection, sorting, cells from data, columns that stay at the edge and rows
 * drawn on demand. The table tests set properties on a mounted table, listen for its events where
 * needed and wait for the drawing before they compare. One test calls the comparison behind the
 * sorting directly, without a table.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { cellOrder } from './sorting';

type Table = HTMLOrvoDataDrivenTableElement;

/**
 * Properties are set after mounting, in the order given, so a range written before dataSource is
 * there when the rows are numbered. The pause gives the table time to draw again.
 */
async function tableWith(properties: Partial<Table>, content = ''): Promise<Table> {
  const table = await mount('orvo-data-driven-table', `<orvo-data-driven-table>${content}</orvo-data-driven-table>`);
  Object.assign(table, properties);
  await new Promise((drawn) => setTimeout(drawn, 50));
  return table;
}
/**
 * Names count down while hours count up, so the two columns sort in opposite ways: people(3) gives
 * Person 3 with 0 hours, then Person 2 with 1 and Person 1 with 2.
 */
const people = (count: number) =>
  Array.from({ length: count }, (_, at) => ({ data: { name: `Person ${count - at}`, hours: at } }));
/**
 * The place counts data columns only; the column of checkboxes has a class of its own.
 */
const column = (table: Table, place = 0) =>
  [...table.shadowRoot!.querySelectorAll(`td.orvo-data-table-col-${place}`)].map((cell) => cell.textContent);
const details = (table: Table, type: string) => {
  const heard = vi.fn();
  table.addEventListener(type, (event) => heard((event as CustomEvent).detail));
  return heard;
};

test('shows and selects one page of its rows', async () => {
  const table = await tableWith({ selectable: true, range: { start: 25, end: 49 }, dataSource: people(120) });
  const selected = details(table, 'orvoRowSelected');
  expect(column(table)).toHaveLength(25);
  await userEvent.click(page.getByRole('checkbox', { name: 'Select all' }));
  await userEvent.click(page.getByRole('menuitem', { name: 'Select all on this page (25)' }));
  await expect.poll(() => selected.mock.lastCall?.[0].length).toBe(25);
  // Row 25 of 120 is Person 120 - 25 = 95.
  expect(selected.mock.lastCall?.[0][0]).toEqual({ name: 'Person 95', hours: 25 });
  await table.selectAll();
  expect(selected.mock.lastCall?.[0]).toHaveLength(120);
  await table.deselectPage();
  // All 120 less the 25 of the page leaves 95, so the head's mark ends up in between.
  expect(selected.mock.lastCall?.[0]).toHaveLength(95);
  await expect.element(page.getByRole('checkbox', { name: 'Select all' })).toBePartiallyChecked();
});

test('counts rows without an index of their own from the start of the page', async () => {
  // The second row brings its own index 7, which lies outside 10 to 12, so it isn't shown; the
  // others are numbered 10 and 12 by their place.
  const dataSource = people(3).map((row, at) => (at === 1 ? { ...row, index: 7 } : row));
  const table = await tableWith({ range: { start: 10, end: 12 }, dataSource });
  expect([...table.shadowRoot!.querySelectorAll('tbody tr')].map((row) => row.id)).toEqual([
    'orvo-table-row-10',
    'orvo-table-row-12',
  ]);
});

test('rows that come page by page stay until the next ones are there', async () => {
  const rowsFrom = (first: number) => people(25).map((row, at) => ({ ...row, index: first + at }));
  const table = await tableWith({ range: { start: 0, end: 24 }, dataSource: rowsFrom(0) });
  const firstRow = () => table.shadowRoot!.querySelector('tbody tr')?.id;
  table.range = { start: 25, end: 49 };
  await new Promise((drawn) => setTimeout(drawn, 50));
  // No row has an index from 25 to 49 yet, but the 25 held rows are no more than a page, so they
  // stay.
  expect(firstRow()).toBe('orvo-table-row-0');
  table.dataSource = rowsFrom(25);
  await expect.poll(firstRow).toBe('orvo-table-row-25');
});

test('row marks and the mark in the head count each row once; a checkbox in a cell is no row', async () => {
  const dataSource = people(10).map(({ data }, at) => ({
    data: { ...data, ok: { component: 'orvo-checkbox', props: { value: '1' } } },
    selected: at < 2,
  }));
  const table = await tableWith({ selectable: true, dataSource });
  const selected = details(table, 'orvoRowSelected');
  const changed = details(table, 'orvoCellChanged');
  // The head's mark comes first, then the first row's mark, then the one in that row's cell.
  const marks = () => [...table.shadowRoot!.querySelectorAll('orvo-checkbox-icon')];
  await userEvent.click(marks()[0]);
  // The head's click adds the eight that are missing; the two that started selected aren't counted
  // twice.
  expect(selected.mock.lastCall?.[0]).toHaveLength(10);
  await userEvent.click(marks()[1]);
  expect(selected.mock.lastCall?.[0]).toHaveLength(9);
  await userEvent.click(marks()[2]); // in the first row's cell
  expect(selected).toHaveBeenCalledTimes(2);
  expect(changed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ checked: true, value: '1' }));
});

test('three clicks sort up, down and not at all; another column starts anew', async () => {
  const table = await tableWith({ isSortable: true, dataSource: people(12) });
  const sorted = details(table, 'orvoDataTableSortChanged');
  const click = (name: string) => userEvent.click(page.getByRole('columnheader', { name }));
  await click('name');
  await expect.poll(() => column(table)[1]).toBe('Person 2'); // not "Person 10"
  await click('name');
  await expect.poll(() => column(table)[1]).toBe('Person 11');
  await click('hours');
  await click('hours');
  // Falling hours begin with 11, which belong to Person 1.
  await expect.poll(() => column(table)[0]).toBe('Person 1');
  await click('hours');
  // Without a sort the rows are back in the order of the data, which begins with Person 12.
  await expect.poll(() => column(table)[0]).toBe('Person 12');
  expect(sorted.mock.calls.map(([{ key, isAsc }]) => [key, isAsc])).toEqual([
    ['name', true],
    ['name', false],
    ['hours', true],
    ['hours', false],
    ['hours', 'none'],
  ]);
});

test('numbers sort by size however they are written, and empty cells stay last', () => {
  const cells = ['$1,234.50', ' ', '9.25', -20, '$9.5', null, '-$30.00'];
  // The currency sign and the comma don't count: the amounts compare as -30, -20, 9.25, 9.5 and
  // 1234.5.
  expect([...cells].sort(cellOrder('asc'))).toEqual(['-$30.00', -20, '9.25', '$9.5', '$1,234.50', ' ', null]);
});

test('when the page sorts, a click only asks for it', async () => {
  const table = await tableWith({ isSortable: true, disableDefaultSort: true, dataSource: people(3) });
  const sorted = details(table, 'orvoDataTableSortChanged');
  await table.sort('name', true);
  await userEvent.click(page.getByRole('columnheader', { name: 'hours' }));
  // Heard once, for the click: sort shows the column as sorted but sends no event.
  expect(sorted).toHaveBeenCalledExactlyOnceWith({ key: 'hours', isAsc: true });
  expect(column(table)).toEqual(['Person 3', 'Person 2', 'Person 1']);
  const header = page.getByRole('columnheader', { name: 'name' }).element();
  expect(header.getAttribute('aria-sort')).toBe('ascending');
});

test('cells hold library elements, with their listeners', async () => {
  const pressed = vi.fn();
  const link = { component: 'orvo-button', text: 'Open', props: { emphasis: 'low', onClick: pressed } };
  // The name in capitals still finds its element, and smallFont false overrides the table's
  // default.
  const field = { component: 'ORVO-INPUT', props: { value: '7.5', smallFont: false } };
  const code = {
    component: 'div',
    text: 'Note',
    props: { innerHTML: '<b>x</b>' },
    children: [{ component: 'iframe' }],
  };
  const table = await tableWith({ dataSource: [{ data: { link, field, code } }] });
  expect(table.shadowRoot!.querySelector('b, iframe')).toBeNull(); // rows bring no markup of their own
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  expect(pressed).toHaveBeenCalledOnce();
  const input = table.shadowRoot!.querySelector('orvo-input-container orvo-input') as HTMLOrvoInputElement;
  expect([input.value, input.smallFont]).toEqual(['7.5', false]);
});

test('columns at the edge stand beside the checkboxes', async () => {
  const names = { a: { label: 'A', sticky: 'left' as const }, b: 'B', c: { label: 'C', sticky: 'right' as const } };
  const dataSource = [{ data: { a: 1, b: 'x'.repeat(200), c: 3 } }];
  const table = await tableWith({ selectable: true, hasStickyCheckbox: true, columnNames: names, dataSource });
  const find = (selector: string) => table.shadowRoot!.querySelector<HTMLElement>(selector)!;
  // The left offset is the width of the checkbox column, set once the table has measured its
  // headers, hence the poll.
  await expect
    .poll(() => find('td.orvo-data-table-col-0').style.left)
    .toBe(`${find('th.orvo-table-column-checkbox').clientWidth}px`);
  expect(find('td.orvo-data-table-col-2').style.right).toBe('0px');
});

test('without rows the page says why; 1,000 rows come as the reader does', async () => {
  const table = await tableWith({ dataSource: [] }, '<p>Nobody works today</p>');
  await expect.element(page.getByText('Nobody works today')).toBeVisible();
  table.dataSource = people(1000);
  await expect.element(page.getByText('Nobody works today')).not.toBeVisible();
  await expect.poll(() => column(table).length).toBeGreaterThan(24);
  // Rows come as 25, then 50 more at a time, so at most 175 have been drawn here and not the whole
  // 1,000.
  expect(column(table).length).toBeLessThan(200);
  const drawn = column(table).length;
  scrollTo(0, document.body.scrollHeight);
  await expect.poll(() => column(table).length).toBeGreaterThan(drawn);
});
