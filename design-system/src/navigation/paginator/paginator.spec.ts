/*
 * Drives the paginator in a real browser through its buttons, menus and keyboard, and compares the
 * text shown, the disabled buttons and the events. Drawing happens after a change, so most checks
 * poll until the page has caught up. The last test puts the paginator beside a table in a
 * container.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Gives the names in the order of this list, whatever is disabled.
 */
const disabled = () =>
  ['First', 'Previous', 'Next', 'Last'].filter(
    (name) => (button(`${name} page`).element() as HTMLButtonElement).disabled,
  );

/**
 * The listener is added after mounting, so changed records only what happens from then on. shown
 * gives undefined when no range is drawn.
 */
async function mountPaginator(attributes: string) {
  const paginator = await mount('orvo-paginator', `<orvo-paginator ${attributes}></orvo-paginator>`);
  const changed = vi.fn();
  paginator.addEventListener('orvoPageChanged', (event) => changed(event.detail));
  const shown = () => paginator.shadowRoot!.querySelector('.range-numbers')?.textContent;
  return { paginator, changed, shown };
}

test('goes through the list and tells each page', async () => {
  const { changed, shown } = await mountPaginator('total-items="120"');
  expect([shown(), disabled()]).toEqual(['1-25 of 120', ['First', 'Previous']]);
  await userEvent.click(button('Next page'));
  await expect.poll(shown).toBe('26-50 of 120');
  expect(changed).toHaveBeenCalledExactlyOnceWith({
    range: { start: 25, end: 49 },
    pageInfo: { currentPage: 2, rowsPerPage: 25 },
    nextPage: true,
  });
  // On the last page this button becomes disabled and focus moves to the first enabled one, "First
  // page"; the second Enter therefore leads back to the start.
  button('Last page').element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => [shown(), disabled()]).toEqual(['101-120 of 120', ['Next', 'Last']]);
  await userEvent.keyboard('{Enter}'); // the focus went on to a button that works
  await expect.poll(shown).toBe('1-25 of 120');
});

test('without a total it goes on and on, but never before the first page', async () => {
  const { paginator, changed, shown } = await mountPaginator('');
  expect([shown(), disabled()]).toEqual([undefined, ['Last']]);
  // The button is enabled, but page 0 is raised to 1, which is already current, so no event
  // follows.
  await userEvent.click(button('Previous page'));
  expect(changed).not.toHaveBeenCalled();
  // Page 7 starts at 6 × 25 = 150; without a total nothing shortens its end.
  await paginator.setPage(7);
  expect(changed.mock.lastCall![0].range).toEqual({ start: 150, end: 174 });
});

test('another size keeps what was at the top; a shorter list has its own last page', async () => {
  const { paginator, changed, shown } = await mountPaginator('total-items="120"');
  // Page 3 by 25 starts at index 50, which by 10 lies on page 6.
  await paginator.setPage(3);
  await userEvent.click(page.getByText('25 per page'));
  await userEvent.click(page.getByText('10', { exact: true }));
  await expect.poll(shown).toBe('51-60 of 120');
  expect(changed.mock.lastCall![0].pageInfo).toEqual({ currentPage: 6, rowsPerPage: 10 });
  // 12 items by 10 make 2 pages, so page 6 falls back to page 2.
  paginator.totalItems = 12;
  await expect.poll(shown).toBe('11-12 of 12');
  paginator.totalItems = 0;
  await expect.poll(() => [shown(), disabled().length]).toEqual(['0 of 0', 4]);
});

test('shows all at once, until a page is chosen', async () => {
  const { changed, shown } = await mountPaginator('total-items="120" enable-show-all showing-all-items-label="people"');
  await userEvent.click(page.getByText('Page 1 of 5'));
  await userEvent.click(page.getByText('Show all'));
  await expect.poll(() => [shown(), disabled().length]).toEqual(['120 people', 4]);
  expect(changed.mock.lastCall![0].range).toEqual({ start: 0, end: 119 });
  // Choosing a page ends the display of all items and brings the former size of 25 back.
  await userEvent.click(page.getByText('Showing all'));
  await userEvent.click(page.getByText('2', { exact: true }));
  await expect.poll(shown).toBe('26-50 of 120');
});

test('a container hands each page to its table', async () => {
  const container = await mount(
    'orvo-data-table-container',
    '<orvo-data-table-container><orvo-data-driven-table></orvo-data-driven-table></orvo-data-table-container>',
  );
  const table = container.querySelector('orvo-data-driven-table')!;
  table.dataSource = Array.from({ length: 40 }, (_, index) => ({ index, data: { name: `Person ${index}` } }));
  const paginator = document.createElement('orvo-paginator');
  paginator.totalItems = 40;
  container.append(paginator);
  // All 40 items are in the table, so all can be selected; with a total of 120 further down they
  // can't.
  await expect.poll(() => [table.range, table.canSelectAll]).toEqual([{ start: 0, end: 24 }, true]);
  await paginator.setPage(2);
  // No polling is needed, since the event is sent while setPage runs.
  expect(table.range).toEqual({ start: 25, end: 39 });
  paginator.totalItems = 120;
  await expect.poll(() => table.canSelectAll).toBe(false);
});
