import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useLocale } from '../../../test/locale';
import { mount } from '../../../test/mount';

beforeAll(() => useLocale('en-US', 'Sunday'));

async function range(attributes = '') {
  const element = await mount(
    'orvo-date-range-picker',
    `<orvo-date-range-picker ${attributes}></orvo-date-range-picker>`,
  );
  const changed = vi.fn();
  element.addEventListener('orvoRangeChange', (event) => changed(event.detail));
  const [start, end] = element.querySelectorAll('orvo-input');
  const errors = () => [...element.querySelectorAll('orvo-assistive-message')].map((line) => line.textContent);
  return { element, changed, start, end, errors };
}

test('typing both days tells the page once typing pauses', async () => {
  const { element, changed, start } = await range();
  element.disableDates = (date) => date.getDay() % 6 === 0;
  await start.setFocus();
  await userEvent.keyboard('05102024{Tab}05142024');
  await expect
    .poll(() => changed.mock.lastCall)
    .toEqual([
      { start: '2024-05-10', end: '2024-05-14', invalidDatesInRange: [new Date(2024, 4, 11), new Date(2024, 4, 12)] },
    ]);
  expect(await element.getDates()).toEqual({ startDate: '2024-05-10', endDate: '2024-05-14' });
});

test('an end before the start is flagged, still told, and forgiven once the start moves', async () => {
  const { element, changed, errors } = await range();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  await element.setStartDate('2024-05-10');
  await element.setEndDate('2024-05-09');
  await expect.poll(errors).toEqual(['The end date must be the same as or later than 05/10/2024.']);
  expect(await element.getErrorDetail()).toEqual({ start: undefined, end: 'end_date_before_start_date' });
  expect(await element.getDates()).toEqual({ startDate: '2024-05-10', endDate: undefined });
  await expect
    .poll(() => changed.mock.calls)
    .toEqual([[{ start: '2024-05-10', end: '2024-05-09', invalidDatesInRange: [] }]]);

  await element.setStartDate('2024-05-09');
  await expect.poll(errors).toEqual([]);
  expect(await element.getErrorDetail()).toEqual({ start: undefined, end: undefined });
  vi.restoreAllMocks();
});

test('each end says what is wrong with it, and clearing forgives half a date too', async () => {
  const { element, start, errors } = await range('required');
  await start.setFocus();
  await userEvent.keyboard('0510{Tab}{Tab}{Tab}{Tab}{Tab}');
  await expect.poll(errors).toEqual(['The start date must include a year.', 'End date is required']);
  await element.clearDates();
  await expect.poll(errors).toEqual([]);
  expect(start.querySelector('orvo-date-input-text')!.empty).toBe(true);
});

test('labels, names and hooks follow the properties', async () => {
  const { element } = await range('da="leave" unlabeled start-input-aria-label="First day" read-only');
  await expect.element(page.getByRole('group', { name: 'First day' })).toBeInTheDocument();
  await expect.element(page.getByRole('group', { name: 'End date' })).toBeInTheDocument();
  expect(element.querySelector('[data-automation="orvo-end-date-input-leave"]')).not.toBeNull();
  expect(element.querySelector('orvo-label, orvo-button')).toBeNull();
});

test('help that comes late is shown', async () => {
  const { element } = await range();
  const help = document.createElement('orvo-assistive-message');
  help.slot = 'assistive';
  help.textContent = 'Both days count.';
  element.append(help);
  await expect.element(page.getByText('Both days count.')).toBeVisible();
});
