import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

async function radioIcon(markup: string) {
  const icon = await mount('orvo-radio-icon', markup);
  const events = vi.fn();
  for (const name of ['orvoSelect', 'orvoRadioIconChecked']) {
    icon.addEventListener(name, (event) => events(name, (event as CustomEvent).detail));
  }
  return { icon, events, native: icon.querySelector('input')! };
}

test('focus chooses, and tells so in this order', async () => {
  const { icon, events } = await radioIcon('<orvo-radio-icon value="a"></orvo-radio-icon>');
  await userEvent.tab();
  expect([icon.checked, events.mock.calls]).toEqual([
    true,
    [
      ['orvoSelect', { value: 'a', checked: true, focused: true }],
      ['orvoRadioIconChecked', { checked: true }],
    ],
  ]);
});

test.each([
  ['checked', true, 0],
  ['disabled', false, 0],
  ['', true, 1],
])('a click on one that is "%s"', async (attribute, checked, reports) => {
  const { icon, events, native } = await radioIcon(`<orvo-radio-icon ${attribute}></orvo-radio-icon>`);
  icon.click();
  expect([icon.checked, native.checked, events.mock.calls.length]).toEqual([checked, checked, reports]);
});

test('a page sets it silently inside a radio button only', async () => {
  const alone = await radioIcon('<orvo-radio-icon></orvo-radio-icon>');
  alone.icon.checked = true;
  expect(alone.events).toHaveBeenCalledExactlyOnceWith('orvoSelect', {
    value: undefined,
    checked: true,
    focused: false,
  });

  const inside = await radioIcon('<div class="orvo-radio-item-container"><orvo-radio-icon></orvo-radio-icon></div>');
  inside.icon.checked = true;
  expect(inside.events).not.toHaveBeenCalled();
});
