import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

beforeAll(() => useLocale('en-US', 'Sunday'));
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 15, 12) }));
afterEach(async () => {
  vi.useRealTimers();
  await page.viewport(390, 844);
});

const opener = () => page.getByRole('button', { name: 'Choose date' });
const openerHasFocus = () => document.activeElement?.matches('[parent-icon="calendar"]');
const focusedDay = () => document.activeElement?.closest('orvo-calendar-day')?.date;
const day = (name: string) => page.getByRole('button', { name });
const done = () => document.querySelector<HTMLElement>('orvo-date-picker .done')!;
const doneLabel = () => done().shadowRoot!.querySelector('button')!.ariaLabel;

async function dateField(attributes = '') {
  const frame = await mount(
    'orvo-input-container',
    `<orvo-input-container>
      <orvo-label>Day off</orvo-label><orvo-input type="date" ${attributes}></orvo-input>
      <orvo-button slot="end" icon-only parent-icon="calendar" aria-label="Choose date"></orvo-button>
    </orvo-input-container>`,
  );
  const field = frame.querySelector('orvo-input')!;
  const steps: string[] = [];
  for (const step of ['WillOpen', 'DidOpen', 'WillClose', 'DidClose']) {
    field.addEventListener(`orvoDatePicker${step}`, () => steps.push(step));
  }
  const inputted = vi.fn();
  field.addEventListener('orvoDateInputted', (event) => inputted(event.detail));
  return { field, steps, inputted };
}

async function open(focused: string): Promise<void> {
  await userEvent.click(opener());
  await expect.poll(focusedDay).toBe(focused);
}

test('beside its field one click chooses a day; Escape leaves what was typed meanwhile', async () => {
  await page.viewport(1024, 900);
  const { field, steps, inputted } = await dateField();
  await open('2024-05-15');
  expect(document.querySelector('orvo-popover orvo-date-picker')).not.toBeNull();
  await userEvent.click(day('May 10, 2024'));
  await expect.poll(() => steps).toEqual(['WillOpen', 'DidOpen', 'WillClose', 'DidClose']);
  expect([field.value, inputted.mock.calls]).toEqual(['2024-05-10', [[{ date: '2024-05-10', end: false }]]]);
  await expect.poll(openerHasFocus).toBe(true);

  await field.setFocus();
  await userEvent.keyboard('05202024');
  await open('2024-05-20');
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => document.querySelector('orvo-date-picker')).toBeNull();
  expect([field.value, inputted.mock.calls.length]).toEqual(['2024-05-20', 1]);
  await expect.poll(openerHasFocus).toBe(true);
});

test('lists of months and years leave the panel its size', async () => {
  await page.viewport(1024, 900);
  await dateField('value="2024-05-10"');
  await open('2024-05-10');
  const picker = document.querySelector('orvo-date-picker')!;
  const { offsetWidth, offsetHeight } = picker;
  for (const list of ['Month May', 'Year 2024']) {
    await userEvent.click(day(list));
    await expect.element(page.getByRole('grid')).toBeVisible();
    expect([picker.offsetWidth, picker.offsetHeight]).toEqual([offsetWidth, offsetHeight]);
  }
});

test('on a phone a window of its own waits for Done, and says what it hands over', async () => {
  const { field } = await dateField('value="2024-05-10"');
  await open('2024-05-10');
  await expect.element(page.getByRole('dialog', { name: 'Day off' })).toBeVisible();
  await userEvent.click(day('May 21, 2024'));
  await expect.poll(doneLabel).toBe('Done, date selected is May 21, 2024');
  expect(field.value).toBe('2024-05-10');
  await userEvent.click(done());
  await expect.poll(() => field.value).toBe('2024-05-21');
  await expect.poll(openerHasFocus).toBe(true);

  await open('2024-05-21');
  await userEvent.click(day('Clear'));
  await expect.poll(() => field.value).toBe('');

  await open('2024-05-15');
  await userEvent.click(day('Close'));
  await expect.poll(() => document.querySelector('orvo-modal')).toBeNull();
});

test('what is typed into the panel is marked in its calendar', async () => {
  const { field } = await dateField('show-input');
  await open('2024-05-15');
  await userEvent.click(page.getByRole('textbox', { name: 'Month' }).last());
  await userEvent.keyboard('06122024');
  await expect.element(day('June 12, 2024, selected')).toBeVisible();
  await userEvent.click(done());
  await expect.poll(() => field.value).toBe('2024-06-12');
});

test('a range: one overlay for both fields, one change at the end', async () => {
  await page.viewport(1024, 900);
  const element = await mount('orvo-date-range-picker', '<orvo-date-range-picker></orvo-date-range-picker>');
  const changed = vi.fn();
  element.addEventListener('orvoRangeChange', (event) => changed(event.detail));
  await userEvent.click(page.getByRole('button', { name: 'Choose date range' }));
  await expect.poll(focusedDay).toBe('2024-05-15');
  expect(document.querySelectorAll('orvo-date-picker')).toHaveLength(1);

  const labels: (string | null)[] = [];
  for (const date of ['14', '10', '12']) {
    await userEvent.click(day(`May ${date}, 2024`));
    await expect.poll(doneLabel).toContain(`date is May ${date}`);
    labels.push(doneLabel());
  }
  expect(labels).toEqual([
    'Done, selected start date is May 14, 2024',
    'Done, selected start date is May 10, 2024',
    'Done, selected start date is May 10, 2024, selected end date is May 12, 2024',
  ]);
  await userEvent.click(done());
  await expect
    .poll(() => changed.mock.calls)
    .toEqual([[{ start: '2024-05-10', end: '2024-05-12', invalidDatesInRange: [] }]]);
  expect([...element.querySelectorAll('orvo-input')].map((input) => input.value)).toEqual(['2024-05-10', '2024-05-12']);
});
