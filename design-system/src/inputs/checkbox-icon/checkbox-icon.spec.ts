import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const submitted = (form: HTMLFormElement) => [...new FormData(form).entries()];

test('counts in its form while it is checked and enabled', async () => {
  const icon = await mount(
    'orvo-checkbox-icon',
    '<form><orvo-checkbox-icon name="news"></orvo-checkbox-icon></form><form id="other"></form>',
  );
  const [form, other] = document.querySelectorAll('form');
  expect(submitted(form)).toEqual([]);
  await userEvent.click(icon);
  await expect.poll(() => submitted(form)).toEqual([['news', 'on']]);

  icon.form = 'other';
  await expect.poll(() => [submitted(form), submitted(other)]).toEqual([[], [['news', 'on']]]);
  icon.disabled = true;
  await expect.poll(() => submitted(other)).toEqual([]);
  icon.remove();
  expect(other.elements.length).toBe(0);
});

test.each([
  ['', true, 1, 1],
  ['parent', false, 1, 0],
  ['stop-emission', true, 0, 0],
  ['disabled', false, 0, 0],
])(
  'a click with "%s": checked %s, clicked events %i, change events %i',
  async (attribute, checked, clicks, changes) => {
    const icon = await mount('orvo-checkbox-icon', `<orvo-checkbox-icon ${attribute}></orvo-checkbox-icon>`);
    const clicked = vi.fn();
    const changed = vi.fn();
    icon.addEventListener('orvoCheckboxChanged', clicked);
    icon.addEventListener('orvoCheckboxCheckedChanged', changed);
    icon.click();
    expect([icon.checked, clicked.mock.calls.length, changed.mock.calls.length]).toEqual([checked, clicks, changes]);
  },
);

test('is a checkbox that keys reach, unless its page says that something around it is', async () => {
  const icon = await mount(
    'orvo-checkbox-icon',
    '<orvo-checkbox-icon checked="mixed" label="All"></orvo-checkbox-icon>',
  );
  await expect.element(page.getByRole('checkbox', { name: 'All' })).toBePartiallyChecked();
  await userEvent.tab();
  await userEvent.keyboard(' ');
  expect([document.activeElement, icon.checked]).toEqual([icon, true]);

  const silent = await mount('orvo-checkbox-icon', '<orvo-checkbox-icon role="presentation"></orvo-checkbox-icon>');
  silent.checked = true;
  await expect.poll(() => silent.className).toContain('orvo-checkbox-checked');
  expect(silent.getAttributeNames().filter((name) => name === 'role' || name.startsWith('aria-'))).toEqual([]);
});

test('an icon-only button toggles the mark inside once, wherever it is clicked', async () => {
  const button = await mount(
    'orvo-button',
    '<orvo-button icon-only role="checkbox" aria-label="Row"><orvo-checkbox-icon slot="icon-only"></orvo-checkbox-icon></orvo-button>',
  );
  const icon = button.querySelector('orvo-checkbox-icon')!;
  await userEvent.click(button, { position: { x: 3, y: 3 } });
  expect(icon.checked).toBe(true);
  await userEvent.click(icon);
  expect(icon.checked).toBe(false);
});
