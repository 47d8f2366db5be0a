/*
 * Drives the calendar in a browser page with clicks and keys, and checks what it draws, where the
 * focus lands and which dates it reports. The clock stands at 15 May 2024, so a calendar without a
 * default date opens on that month. Drawing and focus follow an action with a delay, which is why
 * many checks poll instead of reading once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

// Only `Date` is faked: real timers keep running, and polling needs them.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 15, 12) }));
afterEach(() => void vi.useRealTimers());

const day = (calendar: Element, number: number) =>
  calendar.querySelector<HTMLButtonElement>(`orvo-calendar-day[day="${number}"] button`)!;
const focusedDay = () => document.activeElement?.closest('orvo-calendar-day')?.date;
const headers = (calendar: Element) =>
  [...calendar.querySelectorAll('th [aria-hidden]')].filter((name) => name.id).map((name) => name.textContent.trim());
/**
 * An empty cell counts as an empty string, so six of them before the 1 give six leading spaces.
 */
const rows = (calendar: Element) =>
  [...calendar.querySelectorAll('tbody tr')].map((row) =>
    [...row.querySelectorAll('td')].map((cell) => cell.querySelector('button')?.textContent ?? '').join(' '),
  );
const press = (name: string) => userEvent.click(page.getByRole('button', { name }));

test.each([
  ['en-US', 'Sunday', 'Su Mo Tu We Th Fr Sa', 'May 15, 2024'],
  ['de-DE', 'Montag', 'Mo Di Mi Do Fr Sa So', '15. Mai 2024'],
  ['fil-PH', 'Linggo', 'Li Lu Ma Mi Hu Bi Sa', 'Mayo 15, 2024'],
  ['ja-JP', '日曜日', '日 月 火 水 木 金 土', '2024年5月15日'],
  ['fr-CA', 'Dimanche', 'Di Lu Ma Me Je Ve Sa', '15 mai 2024'],
])('in %s the week starts on %s', async (locale, first, week, label) => {
  await useLocale(locale, first);
  const calendar = await mount('orvo-calendar', '<orvo-calendar default-date="2024-05-15"></orvo-calendar>');
  expect(headers(calendar).join(' ')).toBe(week);
  expect(day(calendar, 15).ariaLabel).toContain(label);
  // The tests below look for English names, so the locale goes back.
  await useLocale('en-US', 'Sunday');
});

test('a month takes the rows that it needs', async () => {
  const calendar = await mount('orvo-calendar', '<orvo-calendar default-date="2026-02-01"></orvo-calendar>');
  expect(rows(calendar)).toEqual([
    '1 2 3 4 5 6 7',
    '8 9 10 11 12 13 14',
    '15 16 17 18 19 20 21',
    '22 23 24 25 26 27 28',
  ]);
  // Month 5 is June: it starts on a Saturday, so six empty cells and 30 days fill 36 places and
  // need six rows.
  await calendar.setDateGrid(2024, 5);
  await expect.poll(() => rows(calendar)).toHaveLength(6);
  expect([rows(calendar)[0], rows(calendar)[5]]).toEqual(['      1', '30      ']);
});

// Up from the 4th aims at -3 and stops at the 1st; only from the 1st does it leave the month. Down
// from 27 June aims at 34 and stops at the 30th. 10 March is the lower bound, so Left has nowhere
// to go.
test.each([
  ['2024-05-04', '{ArrowUp}', '2024-05-01'],
  ['2024-05-01', '{ArrowUp}', '2024-04-30'],
  ['2024-06-27', '{ArrowDown}', '2024-06-30'],
  ['2024-06-30', '{ArrowRight}', '2024-07-01'],
  ['2024-12-31', '{ArrowDown}', '2025-01-01'],
  ['2024-03-10', '{ArrowLeft}', '2024-03-10'],
  ['2024-05-17', '{ArrowRight}', '2024-05-20'], // over the weekend
])('from %s %s moves to %s', async (from, key, to) => {
  const calendar = await mount('orvo-calendar', '<orvo-calendar min-date="2024-03-10"></orvo-calendar>');
  // `getDay()` is 0 on Sunday and 6 on Saturday, and both leave no remainder.
  if (to === '2024-05-20') calendar.disableDates = (date) => date.getDay() % 6 === 0;
  await calendar.focusDate(from);
  await expect.poll(focusedDay).toBe(from);
  await userEvent.keyboard(key);
  await expect.poll(focusedDay).toBe(to);
  expect(calendar.querySelectorAll('orvo-calendar-day [tabindex="0"]')).toHaveLength(1);
});

test('one tap, or one press of a key, chooses a day once', async () => {
  const calendar = await mount('orvo-calendar', '<orvo-calendar></orvo-calendar>');
  const chosen = vi.fn();
  calendar.addEventListener('orvoDateSelected', (event) => chosen((event as CustomEvent).detail));
  await userEvent.click(day(calendar, 20));
  await expect.poll(() => day(calendar, 20).ariaPressed).toBe('true');
  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(focusedDay).toBe('2024-05-21');
  // The browser turns Enter on a button into a click, hence the same `eventMethod`.
  await userEvent.keyboard('{Enter}');
  expect(chosen.mock.calls).toEqual([
    [{ date: '2024-05-20', eventMethod: 'click' }],
    [{ date: '2024-05-21', eventMethod: 'click' }],
  ]);
  expect(await calendar.getDateSelected()).toBe('2024-05-21');
});

test('a range starts anew with an earlier day, and with a third one', async () => {
  const calendar = await mount('orvo-calendar', '<orvo-calendar is-range></orvo-calendar>');
  const ranges: unknown[] = [];
  // The 14th is a start, the earlier 10th replaces it, the first 12th closes the range and the
  // second 12th opens a new one.
  for (const number of [14, 10, 12, 12]) {
    await userEvent.click(day(calendar, number));
    ranges.push(await calendar.getDateSelected());
  }
  expect(ranges).toEqual([['2024-05-14'], ['2024-05-10'], ['2024-05-10', '2024-05-12'], ['2024-05-12']]);
  await userEvent.click(day(calendar, 12));
  expect(await calendar.getDateSelected()).toEqual(['2024-05-12', '2024-05-12']);
});

test('an end before the given start can be read but not chosen', async () => {
  const calendar = await mount('orvo-calendar', '<orvo-calendar end-picker start-date="2024-05-14"></orvo-calendar>');
  const chosen = vi.fn();
  calendar.addEventListener('orvoDateSelected', chosen);
  await userEvent.click(page.getByRole('button', { name: 'May 13, 2024, disabled' }));
  expect(chosen).not.toHaveBeenCalled();
});

test('months and years are chosen from lists', async () => {
  const calendar = await mount(
    'orvo-calendar',
    '<orvo-calendar min-date="2024-03-10" max-date="2024-10-05"></orvo-calendar>',
  );
  const cells = () => [...calendar.querySelectorAll('orvo-calendar-grid-cell')];
  const focused = () => (document.activeElement as HTMLOrvoCalendarGridCellElement).value;
  const escaped = vi.fn();
  // The first key pressed after this is Escape, so a call would mean that it left the calendar.
  document.addEventListener('keydown', escaped, { once: true });

  await press('Month May');
  await expect.poll(focused).toBe('4');
  expect(cells().flatMap((cell) => (cell.disabled ? cell.value : []))).toEqual(['0', '1', '10', '11']);
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('button', { name: 'Month May' })).toHaveFocus();
  expect(escaped).not.toHaveBeenCalled();

  await userEvent.keyboard('{Enter}');
  await expect.poll(focused).toBe('4');
  // From May, index 4, the keys lead to 7, 8 and 9; the last Down aims at 11, December, which is
  // disabled, so Enter takes October.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}{ArrowRight}{ArrowDown}{Enter}'); // November is closed
  await expect.element(page.getByRole('button', { name: 'Month October' })).toHaveFocus();
  await expect.element(page.getByRole('button', { name: 'Next month, November 2024' })).toBeDisabled();

  calendar.minDate = undefined;
  calendar.maxDate = undefined;
  await press('Year 2024');
  // Without bounds of its own the calendar offers 41 years here, with the shown one in the middle.
  await expect.poll(() => [cells()[0].value, cells().at(-1)!.value]).toEqual(['2004', '2044']);
});

test('who arrives at the last month by its button stays on the buttons', async () => {
  await mount('orvo-calendar', '<orvo-calendar max-date="2024-06-05"></orvo-calendar>');
  // In June the next month starts after the maximum, so the pressed button is disabled while it
  // has the focus.
  await press('Next month, June 2024');
  await expect.element(page.getByRole('button', { name: 'Previous month, May 2024' })).toHaveFocus();
});
