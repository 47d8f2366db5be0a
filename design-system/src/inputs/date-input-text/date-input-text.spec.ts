/*
 * Drives the date field as a user would, by keys, clicks and paste, and checks its value, its
 * flags, the parts on show and the events told. `dateInput` mounts a field with a button behind it
 * and records the events in one list, so that tests can check their order. Except in the locale
 * test, the parts are expected as month, day, year.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

async function dateInput(attributes = '') {
  const element = await mount(
    'orvo-date-input-text',
    `<orvo-date-input-text ${attributes}></orvo-date-input-text><button>After</button>`,
  );
  // Values, error codes and "cleared" share this list, in the order in which they were told.
  const told: unknown[] = [];
  element.addEventListener('orvoDateInputValueChanged', (event) => told.push(event.detail));
  element.addEventListener('orvoDateInputInvalid', (event) => told.push(event.detail));
  element.addEventListener('orvoDateInputCleared', () => told.push('cleared'));
  const inputs = () => [...element.shadowRoot!.querySelectorAll('input')];
  const shown = () => inputs().map((input) => input.value);
  return { element, told, inputs, shown };
}

// In "5/3/2024" the 5 becomes "05" at once and moves on, so the first slash falls into an empty
// day and does nothing. The 3 could still become 30 or 31, so there the second slash moves on. In
// the third row Tab does the same for the 2.
test.each([
  ['05312024', '2024-05-31'],
  ['5/3/2024', '2024-05-03'],
  ['52{Tab}2024', '2024-05-02'],
  ['12312100', '2100-12-31'],
])('typing %s gives %s', async (keys, value) => {
  const { element, told } = await dateInput();
  await element.setFocus();
  await userEvent.keyboard(keys);
  expect([element.value, told.at(-1)]).toEqual([value, value]);
});

test.each([
  ['01012101', 'posterior_to_max_date'],
  ['12311899', 'prior_to_min_date'],
  ['02302024', 'invalid_date'],
  ['05042024', 'disabled_date'],
  ['0531202', 'invalid_year_length'],
  ['05', 'day_and_year_missing'],
  ['0531', 'year_missing'],
])('typing %s and leaving reports %s, keeps what was typed and leaves no value', async (keys, code) => {
  const { element, told, shown } = await dateInput('value="2024-05-10"');
  // Sundays (0) and Saturdays (6) both leave 0 here; 2024-05-04 is a Saturday.
  element.disableDates = (date) => date.getDay() % 6 === 0;
  await element.clear();
  await element.setFocus();
  await userEvent.keyboard(keys);
  await userEvent.click(page.getByText('After'));
  expect([element.value, element.invalid, told.includes(code)]).toEqual(['', true, true]);
  expect(shown().join('')).toBe(keys);
});

test('half a date does not leave the former one behind', async () => {
  const { element, inputs } = await dateInput('value="2024-05-10"');
  // A click selects the part's text, so one Backspace empties the day. The value holds on until
  // Enter.
  await userEvent.click(inputs()[1]);
  await userEvent.keyboard('{Backspace}');
  expect(element.value).toBe('2024-05-10');
  await userEvent.keyboard('{Enter}');
  expect(element.value).toBe('');
});

test('an emptied field says so once', async () => {
  const { element, told, inputs } = await dateInput('value="2024-05-10"');
  await userEvent.click(inputs()[2]);
  // Backspace empties the year, then steps back to the day, empties it, steps back to the month
  // and empties that: five presses for three parts.
  await userEvent.keyboard('{Backspace}{Backspace}{Backspace}{Backspace}{Backspace}');
  expect([element.value, element.empty, told]).toEqual(['', true, ['', 'cleared']]);
});

test('arrow keys step through parts and values', async () => {
  const { element, shown } = await dateInput('value="2024-01-31"');
  await element.setFocus();
  await userEvent.keyboard('{ArrowUp}');
  // February 2024 has 29 days, so the 31 is cut down. Stepping up from 29 then wraps to 01, and
  // stepping down from January gives December of the same year.
  await expect.poll(shown).toEqual(['02', '29', '2024']);
  await userEvent.keyboard('{ArrowRight}{ArrowUp}');
  await expect.poll(shown).toEqual(['02', '01', '2024']);
  await userEvent.keyboard('{ArrowLeft}{ArrowDown}{ArrowDown}');
  expect(element.value).toBe('2024-12-01');
});

test('Tab goes through the parts, then on', async () => {
  const { element, inputs } = await dateInput();
  const passed = vi.fn();
  // Tab between parts must not reach the body. The third one does, and `once` then removes the
  // listener.
  document.body.addEventListener('keydown', passed, { once: true });
  await element.setFocus();
  await userEvent.tab();
  await userEvent.tab();
  expect([element.shadowRoot!.activeElement, passed.mock.calls]).toEqual([inputs()[2], []]);
  await userEvent.tab();
  await expect.element(page.getByText('After')).toHaveFocus();
});

test('a value that is no date is shown where it can be, and reported', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const { element, told, shown } = await dateInput();
  element.value = '2023-02-29';
  await expect.poll(shown).toEqual(['02', '29', '2023']);
  element.value = '29.02.2024';
  await expect.poll(shown).toEqual(['', '', '']);
  // Each refused value is reported twice, by `refuseValue` and then by the check in `takeValue`,
  // before the value itself is told.
  expect(told).toEqual(['invalid_date', 'invalid_date', '2023-02-29', 'invalid_date', 'invalid_date', '29.02.2024']);
  expect(error.mock.calls.flat()).toEqual([
    '[date-input] The ISO string must be a valid date.',
    '[date-input] The value must be a string using ISO 8601 format (YYYY-MM-DD).',
  ]);
  element.value = '2024-02-29';
  await expect.poll(shown).toEqual(['02', '29', '2024']);
  expect(element.invalid).toBe(false);
  vi.restoreAllMocks();
});

test.each([
  ['fr-CA', 'Dimanche', ['yyyy', 'mm', 'dd'], '-'],
  ['en-GB', 'Monday', ['dd', 'mm', 'yyyy'], '/'],
  ['de-DE', 'Montag', ['dd', 'mm', 'yyyy'], '.'],
  ['fil-PH', 'Linggo', ['mm', 'd', 'yyyy'], '/'],
])('in %s dates are typed in their own order', async (locale, sunday, placeholders, delimiter) => {
  await useLocale(locale, sunday);
  const { element, inputs } = await dateInput();
  expect(inputs().map((input) => input.placeholder)).toEqual(placeholders);
  expect(element.shadowRoot!.querySelector('.separate')!.textContent).toBe(delimiter);
  await element.setFocus();
  // Looked up by a placeholder's first letter, so the digits are typed in the order of the locale.
  const typed = { d: '31', m: '12', y: '2024' };
  await userEvent.keyboard(placeholders.map((part) => typed[part[0] as 'd']).join(''));
  expect(element.value).toBe('2024-12-31');
  // The other tests type the month first.
  await useLocale('en-US', 'Sunday');
});

test.each([
  [' 05/31/2024 ', '2024-05-31'],
  ['1/5/2024', '2024-01-05'],
  ['2024/5/31', '2024-05-31'],
  ['31/12/2024', ''],
])('the pasted date "%s" fills all parts with %s', async (text, day) => {
  const { element, inputs } = await dateInput();
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', text);
  // A scripted paste inserts no text by itself, so whatever changes comes from the handler. With
  // the month first, "31/12/2024" is no date and the value stays empty.
  inputs()[0].dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
  expect(element.value).toBe(day);
});
