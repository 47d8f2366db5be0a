/*
 * Mounts real tables in a browser and checks what a user or the page would notice: which rows
 * show, their ARIA state, their order, the events and the pinned head. The helpers build rows
 * whose first class is their name, and the assertions read that name back. The component answers
 * changes of the markup through observers and later renders, so such results are polled. Results
 * of an awaited `toggleCollapse` are read at once, because the rows are dressed before its promise
 * resolves.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

/**
 * The name must stay the first class, since `shownRows` reads `classList[0]`. The button's class
 * is the name plus "-button", the form `toggleCollapse` takes apart.
 */
const row = (name: string, cells: string, classes = '') =>
  `<tr class="${name} ${classes}"><td><button class="${name}-button"></button></td>${cells}</tr>`;
const find = <E extends Element = HTMLElement>(selector: string) => document.querySelector<E>(selector)!;
/**
 * Closed rows stay in the DOM, so only a check of their visibility tells them from open ones.
 */
const shownRows = () =>
  [...document.querySelectorAll('tbody tr')].filter((tr) => tr.checkVisibility()).map((tr) => tr.classList[0]);

/** The parser puts the headers before the table, as it does with every page's markup. */
const table = (attributes: string, headers: string, rows: string) =>
  mount(
    'orvo-data-table',
    `<orvo-data-table ${attributes}><table><thead><tr>${headers}</tr></thead><tbody>${rows}</tbody></table></orvo-data-table>`,
  );

/**
 * The place in the tree is written in the class: t-1-2-1 lies below t-1-2, which lies below t-1.
 * As t-1-1 is only expandable, t-1-1-1 starts hidden, while t-1-2 starts open and shows its child.
 */
const tree = [
  row('t-1', '<td>Stores</td>', 'orvo-table-row-expanded'),
  row('t-1-1', '<td>Boston</td>', 'orvo-table-row-expandable'),
  row('t-1-1-1', '<td>Bakery</td>'),
  row('t-1-2', '<td>New York</td>', 'orvo-table-row-expanded'),
  row('t-1-2-1', '<td>Bakery</td>'),
  row('t-2', '<td>Office</td>'),
];

test('rows open and close with all that is open below them', async () => {
  const host = await table('id="t"', '<orvo-th></orvo-th><orvo-th>Name</orvo-th>', tree.join(''));
  const toggled = vi.fn();
  host.addEventListener('orvoExpandableRowToggled', toggled);
  await expect.poll(shownRows).toEqual(['t-1', 't-1-1', 't-1-2', 't-1-2-1', 't-2']);
  expect(find('.t-1-button').getAttribute('aria-label')).toBe('Stores contains 2 rows');
  expect(find('.t-1-2-1').children[1]).toHaveStyle({ paddingInlineStart: '52px' }); // 3.25 rem

  // Closing t-1 hides its grandchild t-1-2-1 too. Opening it again brings back the earlier
  // picture: t-1-2 is still open and t-1-1 still closed.
  await host.toggleCollapse('t-1-button');
  expect([shownRows(), find('.t-1-button').getAttribute('aria-expanded')]).toEqual([['t-1', 't-2'], 'false']);
  expect(find('.t-1-2-1').getAttribute('aria-hidden')).toBe('true');
  await host.toggleCollapse('t-1-button');
  expect(shownRows()).toEqual(['t-1', 't-1-1', 't-1-2', 't-1-2-1', 't-2']);

  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  await host.toggleCollapse('t-2-button'); // can't be turned
  expect(warn).not.toHaveBeenCalled();
  await host.toggleCollapse('t-7-button');
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
  // Of the four calls only the two on t-1 turned a row. A row that can't be turned and a name that
  // isn't found emit nothing.
  expect(toggled).toHaveBeenCalledTimes(2);
});

test('rows that the page draws later or anew are dressed like the first', async () => {
  const host = await table('id="t"', '<orvo-th></orvo-th><orvo-th sticky="left">Name</orvo-th>', tree.join(''));
  // The new row has no classes but its name. The observer has to notice it, give its second cell
  // the sticky side of the second header and count it among the children of t-1.
  find('.t-1-1').insertAdjacentHTML('beforebegin', '<tr class="t-1-3"><td></td><td>Chicago</td></tr>');
  await expect.poll(() => find('.t-1-3').children[1].className).toContain('orvo-is-sticky--left');
  expect(find('.t-1-button').getAttribute('aria-label')).toBe('Stores contains 3 rows');

  await host.toggleCollapse('t-1-button');
  // Assigning `className` also wipes out what the component had added. The row was hidden as a
  // child of the closed t-1; under its new name it is no child of t-1 and has to show again.
  find('.t-1-3').className = 't-3'; // the same row now shows something else
  await expect.poll(shownRows).toEqual(['t-1', 't-3', 't-2']);
});

test('a design-system button tells its state to who asks', async () => {
  // `replace` with a string changes the first match only, so the button of the first row becomes
  // an `orvo-button` and the one in the second row stays native.
  const markup = tree[0].replace('<button', '<orvo-button icon-only').replace('</button', '</orvo-button') + tree[3];
  const host = await table(
    'id="t"',
    '<orvo-th></orvo-th>',
    markup.replace('t-1-2"', 't-1-1"').replace('t-1-2 ', 't-1-1 '),
  );
  await host.toggleCollapse('t-1-button');
  expect(find('.t-1-button').getAttribute('aria-expanded')).toBe('false');
  await host.toggleCollapse('t-1-button');
  expect(find('.t-1-button').getAttribute('aria-expanded')).toBe('true');
});

test('tints follow the rows that are shown', async () => {
  const host = await table('id="t"', '<orvo-th></orvo-th>', tree.join(''));
  host.customZebra = { numberOfNonTintedRows: 1, numberOfTintedRows: 1 };
  const tinted = () => [...document.querySelectorAll('.orvo-row-highlight')].map((tr) => tr.classList[0]);
  // The shown rows are t-1, t-1-1, t-1-2, t-1-2-1 and t-2, so the second and fourth are tinted.
  // The hidden t-1-1-1 isn't counted, or the tints would shift by one after it.
  await expect.poll(tinted).toEqual(['t-1-1', 't-1-2-1']);
  // Now t-1 and t-2 are the only rows shown, which makes t-2 the second.
  await host.toggleCollapse('t-1-button');
  expect(tinted()).toContain('t-2');
});

test('a sortable column goes up, down and back; the arrow keys lead from one to the next', async () => {
  const names = [
    ['b', '10'],
    ['a', '9'],
    ['c', ''],
  ].map(([a, b]) => `<tr><td>${a}</td><td>${b}</td></tr>`);
  const host = await table(
    'is-sortable',
    '<orvo-th sortable>Name</orvo-th><orvo-th sortable id="paid">Hours</orvo-th>',
    names.join(''),
  );
  const sorted = vi.fn();
  host.addEventListener('orvoDataTableSortChanged', (event) => sorted((event as CustomEvent).detail));
  const column = () => [...host.querySelectorAll('tbody td:first-child')].map((td) => td.textContent).join('');
  const [name, hours] = host.querySelectorAll('orvo-th');

  await userEvent.click(hours);
  // Hours sort as numbers: 9, 10, then the empty cell, so a, b, c. As text, "10" would come before
  // "9".
  expect(column()).toBe('abc');
  await expect.poll(() => hours.getAttribute('aria-sort')).toBe('ascending');
  hours.focus();
  await userEvent.keyboard('{Enter}');
  expect(column()).toBe('bac'); // the empty cell stays last
  await userEvent.keyboard(' ');
  // The page's own order happens to equal the descending one, so this line alone can't tell them
  // apart. The last event with `isAsc: 'none'` does.
  expect(column()).toBe('bac');
  expect(sorted.mock.calls.map(([detail]) => detail)).toEqual([
    { key: 'paid', isAsc: true },
    { key: 'paid', isAsc: false },
    { key: 'paid', isAsc: 'none' },
  ]);
  await userEvent.keyboard('{ArrowRight}');
  // Hours is the last column, so the right arrow wraps round to the first.
  expect(document.activeElement).toBe(name);
});

test('the mark in the head selects all rows and says when only some are', async () => {
  const box = '<td class="orvo-table-column-checkbox"><orvo-checkbox-icon></orvo-checkbox-icon></td>';
  const host = await table(
    '',
    '<orvo-th type="parent-checkbox"></orvo-th><orvo-th>Name</orvo-th>',
    `<tr>${box}<td>A</td></tr><tr>${box}<td>B</td></tr>`,
  );
  const selected = vi.fn();
  host.addEventListener('orvoRowSelected', (event) => selected(event.detail.length));
  // The mark sits in the header's shadow root and appears only once that has rendered, so it is
  // looked up anew on each call.
  const parent = () => find('orvo-th').shadowRoot!.querySelector('orvo-checkbox-icon')!;
  await expect.poll(parent).toBeTruthy();
  await userEvent.click(parent());
  expect(document.querySelectorAll('.orvo-table-row-selected')).toHaveLength(2);
  await userEvent.click(find('tbody orvo-checkbox-icon'));
  await expect.poll(() => parent().checked).toBe('mixed');
  // One event for each click: first both rows, then B alone. Ticking the row boxes from the head
  // must not report each row by itself.
  expect(selected.mock.calls).toEqual([[2], [1]]);
});

test('the head of a long table stays at the top while the table passes', async () => {
  const rows = Array.from({ length: 60 }, (_, at) => `<tr><td>${at}</td><td>Row</td></tr>`);
  const host = await table(
    'sticky-headers style="--orvo-data-table-fixed-headers-top: 56px"',
    '<orvo-th sortable>No.</orvo-th><orvo-th>Name</orvo-th>',
    rows.join(''),
  );
  // The space above lets the page scroll to where the table hasn't reached the top yet; the one
  // below lets it scroll past the table's end.
  host.insertAdjacentHTML('beforebegin', '<div style="height: 100px"></div>');
  await expect.poll(() => document.querySelectorAll('thead').length).toBe(1);
  host.insertAdjacentHTML('afterend', '<div style="height: 2000px"></div>');
  // Taken while there is a single `thead`, so this is the page's own. A second one exists while
  // the head is pinned, and the checks below need the original to be the one that is fixed.
  const live = find('thead');
  scrollTo(0, 400);
  await expect.poll(() => live.classList.contains('orvo-fixed-headers')).toBe(true);
  expect(Math.round(live.getBoundingClientRect().top)).toBe(56);
  // With 0 digits, `toBeCloseTo` allows less than half a pixel between the pinned header and the
  // body cell below it.
  expect(live.querySelector('orvo-th')!.getBoundingClientRect().width).toBeCloseTo(
    host.querySelector('td')!.getBoundingClientRect().width,
    0,
  );
  scrollTo(0, 4000); // past its end
  await expect.poll(() => document.querySelectorAll('thead').length).toBe(1);
  scrollTo(0, 400);
  await expect.poll(() => document.querySelectorAll('thead').length).toBe(2);
  scrollTo(0, 0);
  await expect.poll(() => document.querySelectorAll('thead').length).toBe(1);
  expect(find('thead').className).toBe('');
});
