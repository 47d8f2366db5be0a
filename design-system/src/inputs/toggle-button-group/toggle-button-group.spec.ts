import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

async function groupOf(type: string, selected: string) {
  const buttons = ['day', 'week', 'month'].map(
    (value) =>
      `<orvo-button is-toggle emphasis="low" value="${value}" ${selected.includes(value) ? 'selected' : ''}><orvo-icon name="calendar"></orvo-icon>${value}</orvo-button>`,
  );
  const group = await mount(
    'orvo-toggle-button-group',
    `<orvo-toggle-button-group type="${type}">${buttons.join('')}</orvo-toggle-button-group>`,
  );
  const toggled = vi.fn();
  group.addEventListener('orvoButtonToggled', (event) => toggled(event.detail));
  const pressed = () => [...group.querySelectorAll('orvo-button')].filter((b) => b.selected).map((b) => b.textContent);
  return { group, toggled, pressed };
}

test.each([
  ['Single', 'day', 'week', 'week', ['week']],
  ['single', 'day', 'day', 'day', ['day']],
  ['multiple', 'day', 'week', ['day', 'week'], ['day', 'week']],
  ['multiple', 'day', 'day', [], []],
  ['custom', 'day', 'week', 'day', ['day']],
])('%s with "%s" pressed, a tap on "%s"', async (type, selected, tapped, reported, left) => {
  const { group, toggled, pressed } = await groupOf(type, selected);
  await userEvent.click(group.querySelector(`[value=${tapped}]`)!, { position: { x: 22, y: 22 } }); // on the icon
  expect(toggled).toHaveBeenCalledExactlyOnceWith(reported);
  expect(pressed()).toEqual(left);
});

test('one of several is a group of radios that the arrow keys go through', async () => {
  const { toggled } = await groupOf('single', 'week');
  await expect.element(page.getByRole('radio', { name: 'week' })).toBeChecked();
  await userEvent.tab();
  await userEvent.keyboard('{ArrowRight}{ArrowRight}');
  expect(toggled.mock.calls).toEqual([['month'], ['day']]);
  expect(document.activeElement?.getAttribute('value')).toBe('day');
});
