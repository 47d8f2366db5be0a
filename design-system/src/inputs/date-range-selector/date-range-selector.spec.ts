/*
 * Runs in a browser, checking the label text locale by locale and then the mounted selector by
 * mouse and keyboard. The selector tests start from `selector()`, which places the field in an
 * `orvo-input-container` and returns it with a spy that receives just the `detail` of each
 * `orvoChange`. The locale lives in a shared store, so a label test sets it, waits for the date
 * locale to follow and puts English back for the tests after it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import { designSystemStore } from '../../foundation/design-system-store';
import { formatDateRangeLabel } from './range-label';

// `selector()` widens the window to 1024 pixels; the next test starts from the narrow one again.
afterEach(() => page.viewport(390, 844));

test.each([
  ['en-US', '2024-03-05', '2024-03-09', 'Mar 5 - 9 2024'],
  ['en-US', '2024-03-05', '2024-04-09', 'Mar 5 - Apr 9 2024'],
  ['en-US', '2024-12-30', '2025-01-02', 'Dec 30 2024 - Jan 2 2025'],
  ['en-US', '2024-03-05', '2024-03-05', 'Mar 5 2024'],
  ['en-US', '2024-03-05', undefined, 'Mar 5 2024'],
  ['en-GB', '2024-03-05', '2024-03-09', '5 - 9 Mar 2024'],
  ['en-GB', '2024-12-30', '2025-01-02', '30 Dec 2024 - 2 Jan 2025'],
  ['ja-JP', '2024-03-05', '2024-04-09', '2024 3月 5 - 4月 9'],
])('in %s %s to %s reads %s', async (locale, start, end, label) => {
  designSystemStore.set('activeLocale', locale);
  // The label is written in the current date locale, so formatting before the store reports the
  // new one could still give the former language.
  await expect.poll(() => designSystemStore.get('dateLocale')).toBe(locale);
  expect(formatDateRangeLabel(start, end)).toBe(label);
  designSystemStore.set('activeLocale', 'en-US');
});

/**
 * The second range has no label, so its dates serve as its name in the menu and in the field.
 */
const rangeItems = [
  { id: 'week', label: 'This week', value: { startDate: '2024-03-03', endDate: '2024-03-09' }, selected: true },
  { id: 'spring', value: { startDate: '2024-03-20', endDate: '2024-06-20' } },
];

async function selector(attributes = '') {
  // At 768 pixels and more the menu gets the animation that also places it, which the position
  // check below depends on.
  await page.viewport(1024, 900);
  const frame = await mount(
    'orvo-input-container',
    `<orvo-input-container>
      <orvo-label>Period</orvo-label><orvo-date-range-selector ${attributes}></orvo-date-range-selector>
    </orvo-input-container>`,
  );
  const element = frame.querySelector('orvo-date-range-selector')!;
  element.rangeItems = rangeItems;
  const changed = vi.fn();
  element.addEventListener('orvoChange', (event) => changed((event as CustomEvent).detail));
  return { element, changed };
}

const field = (name: string) => page.getByRole('button', { name });
const item = (name: string) => page.getByRole('menuitem', { name });

test('the menu names each range, opens once, and its choice is told', async () => {
  const { element, changed } = await selector('no-custom-option');
  await userEvent.click(field('Period This week'));
  // The click has already begun to open the menu, so this call must resolve without adding a
  // second one.
  await element.open();
  await expect.element(item('This week Mar 3 - 9 2024')).toBeVisible();
  expect(document.querySelectorAll('orvo-menu-container')).toHaveLength(1);
  expect(document.querySelectorAll('[role="menuitem"]')).toHaveLength(2);
  const frame = element.closest('orvo-input-container')!.shadowRoot!.querySelector('.frame')!.getBoundingClientRect();
  const menu = () => document.querySelector('.popover-content')!.getBoundingClientRect();
  // The menu hangs from the lower edge of the container's frame, not of the selector itself, and
  // is exactly as wide.
  await expect.poll(() => [menu().top, menu().width]).toEqual([frame.bottom, frame.width]);
  await userEvent.click(item('Mar 20 - Jun 20 2024'));
  await expect.element(field('Period Mar 20 - Jun 20 2024')).toHaveFocus();
  expect(changed.mock.calls).toEqual([[{ id: 'spring', value: rangeItems[1].value }]]);

  // Clearing empties the value but tells nobody: the count of calls stays at 1.
  await element.clear();
  expect([await element.getValue(), changed.mock.calls.length]).toEqual([{ id: undefined, value: undefined }, 1]);
});

test('by keyboard: the menu, then a range of one’s own, which stays as an entry', async () => {
  const { element, changed } = await selector();
  // A fixed start keeps the calendar on May 2024 whatever the day of the test run.
  element.dateRangePickerProps = { startDate: '2024-05-01' };
  await element.setFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(item('This week')).toHaveFocus();
  const openCalendar = async () => {
    // From "This week" the first arrow reaches the spring range, the second the custom entry.
    await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
    await expect.poll(() => document.activeElement?.closest('orvo-calendar-day')?.date).toBe('2024-05-01');
  };
  await openCalendar();
  // Leaving the calendar without a range keeps the former choice and emits nothing.
  await userEvent.keyboard('{Escape}');
  await expect.element(field('Period This week')).toHaveFocus();
  expect(changed).not.toHaveBeenCalled();

  await userEvent.keyboard('{Enter}');
  await expect.element(item('This week')).toHaveFocus();
  await openCalendar();
  // The start is already May 1, so one step to the right makes May 2 the end.
  await userEvent.keyboard('{ArrowRight}{Enter}');
  await userEvent.click(document.querySelector('orvo-date-picker .done')!);
  await expect.element(field('Period May 1 - 2 2024')).toHaveFocus();
  expect(changed.mock.calls).toEqual([
    [{ id: 'custom-date', value: { startDate: '2024-05-01', endDate: '2024-05-02' } }],
  ]);

  // The range from the calendar is now an entry of the menu under its own dates.
  await userEvent.keyboard('{Enter}');
  await expect.element(item('May 1 - 2 2024')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(field('Period May 1 - 2 2024')).toHaveFocus();
});
