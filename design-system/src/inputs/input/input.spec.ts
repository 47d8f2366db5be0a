/*
 * Mounts the field in a browser, works it with keys and clicks, and compares its properties and
 * events with the native element inside. Plain text and number fields come first, then date fields
 * within their container, where messages appear as well. Polling is used where a result arrives
 * with a later render or an asynchronous check.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

// The date tests type the month first and look for English messages, so both depend on this
// locale.
beforeAll(() => useLocale('en-US', 'Sunday'));

const native = (field: Element) => field.querySelector<HTMLInputElement>('.orvo-native-input')!;
const clearButton = (field: Element) => field.querySelector<HTMLElement>('.orvo-input-clear-icon');

test('value, clear button and native field stay together', async () => {
  const field = await mount('orvo-input', '<orvo-input clear-input clear-button-aria-label="Empty it"></orvo-input>');
  const changed = vi.fn();
  const left = vi.fn();
  field.addEventListener('orvoChange', (event) => changed(event.detail.value));
  field.addEventListener('orvoBlur', left);
  expect(clearButton(field)).toBeNull();

  await userEvent.type(native(field), 'ab');
  // Without a debounce each key reports its own change, with the whole text so far.
  expect([field.value, changed.mock.calls]).toEqual(['ab', [['a'], ['ab']]]);

  await userEvent.click(page.getByRole('button', { name: 'Empty it' }));
  expect([field.value, native(field).value]).toEqual(['', '']);
  await expect.poll(() => clearButton(field)).toBeNull();
  // Pressing the clear button must not take the focus from the native field, so no blur is
  // reported until Tab really leaves.
  expect([document.activeElement, left.mock.calls]).toEqual([native(field), []]);

  await userEvent.tab();
  expect(left).toHaveBeenCalledOnce();
});

test('a page can take back what was just typed', async () => {
  const field = await mount('orvo-input', '<orvo-input value="12"></orvo-input>');
  // The value goes from "12" to "123" and back before the next render, which then sees no
  // difference. The native field would keep showing "123" if the component didn't write the text
  // back after rendering.
  field.addEventListener('orvoChange', () => (field.value = field.value!.slice(0, 2)));
  await userEvent.type(native(field), '3');
  await expect.poll(() => native(field).value).toBe('12');
});

test.each(['{Enter}', '{Tab}'])('%s sends a change that still waits for a pause in typing', async (key) => {
  // The pause of a minute outlasts the test, so a change can only come from the key: Enter sends
  // it on keydown, Tab through the blur.
  const field = await mount('orvo-input', '<orvo-input debounce="60000"></orvo-input>');
  const changed = vi.fn();
  field.addEventListener('orvoChange', (event) => changed(event.detail.value));
  await userEvent.type(native(field), 'abc');
  expect(changed).not.toHaveBeenCalled();
  await userEvent.keyboard(key);
  expect(changed).toHaveBeenCalledExactlyOnceWith('abc');
});

test('a half-typed number counts as a value, and clearing removes it', async () => {
  const field = await mount('orvo-input', '<orvo-input type="number" clear-input></orvo-input>');
  // A lone "-" leaves the native value empty but sets `badInput`, which is what makes the clear
  // button appear.
  await userEvent.type(native(field), '-');
  await expect.poll(() => clearButton(field)).not.toBeNull();
  await field.clearTextInput();
  // `value` was an empty string all along, so setting it again changes nothing; the native field
  // itself has to be emptied.
  expect(native(field).validity.badInput).toBe(false);
});

test('a disabled field takes no focus and shows no error', async () => {
  const field = await mount('orvo-input', '<orvo-input disabled error></orvo-input>');
  await field.setFocus();
  expect(document.activeElement).toBe(document.body);
  expect(native(field).getAttribute('aria-invalid')).toBeNull();
});

test('what the page says to assistive technology reaches the native field, also later', async () => {
  const field = await mount('orvo-input', '<orvo-input role="combobox" aria-label="Team"></orvo-input>');
  await expect.element(page.getByRole('combobox', { name: 'Team' })).toBe(native(field));
  // A change to the host's attributes has to cause a render of its own, since no property changes
  // here.
  field.setAttribute('aria-expanded', 'true');
  await expect.poll(() => native(field).getAttribute('aria-expanded')).toBe('true');
  field.removeAttribute('aria-expanded');
  await expect.poll(() => native(field).hasAttribute('aria-expanded')).toBe(false);
});

/**
 * The button outside the container gives the tests a place to click that leaves the field. It is
 * no `orvo-button`, so leaving for it checks the date at once.
 */
const dateField = (attributes = '') =>
  mount(
    'orvo-input-container',
    `<orvo-input-container>
      <orvo-label>Day off</orvo-label><orvo-input type="date" ${attributes}></orvo-input>
    </orvo-input-container><button>After</button>`,
  );

test('a date field says below itself what is wrong, once it is left', async () => {
  const frame = await dateField('required');
  const field = frame.querySelector('orvo-input')!;
  const changed = vi.fn();
  field.addEventListener('orvoChange', (event) => changed(event.detail.value));
  await field.setFocus();
  await userEvent.keyboard('05312024');
  // Eight digits without separators make 2024-05-31, and just one change is reported, for the
  // complete date.
  expect([field.value, changed.mock.calls]).toEqual(['2024-05-31', [['2024-05-31']]]);

  // Clearing also removes the error and doesn't complain about the missing date; that waits until
  // the focus leaves.
  await field.clearTextInput();
  await field.setFocus();
  await userEvent.click(page.getByText('After'));
  // The text is there more than once, as the field repeats it in a hidden span for its accessible
  // description.
  await expect.element(page.getByText('The date is required.').first()).toBeVisible();
  expect(frame.className).toContain('orvo-invalid');

  await field.setFocus();
  await userEvent.keyboard('02302024');
  const group = page.getByRole('group', { name: 'Day off' });
  // February 30 is reported while the focus is still in the field, and the value stays empty.
  await expect.element(group).toHaveAccessibleDescription('The date must be a real date.');
  expect(field.value).toBe('');
});

test('a date out of bounds is reported from the start, and forgiven when the bounds move', async () => {
  const frame = await dateField('value="2024-04-15" min-date="2024-05-01"');
  const field = frame.querySelector('orvo-input')!;
  // Nobody has touched the field: a date that is there at the start is checked as soon as the date
  // mode has loaded.
  await expect.poll(() => field.errorDetail).toBe('prior_to_min_date');
  // The new bound has to reach the inner date field before the check is repeated, so the error
  // goes only after a render.
  field.minDate = '2024-04-01';
  await expect.poll(() => field.errorDetail).toBeUndefined();
});
