import { expect, test, vi } from 'vitest';
import { mount } from '../../../test/mount';

test('tells a choice that it begins with, and a new value', async () => {
  const selected = vi.fn();
  document.addEventListener('orvoSelect', (event) => selected((event as CustomEvent).detail), { once: true });
  const radio = await mount('orvo-radio-button', '<orvo-radio-button name="n" value="a" checked>A</orvo-radio-button>');
  expect(selected).toHaveBeenCalledExactlyOnceWith({ value: 'a', checked: true, focused: false });

  const renamed = vi.fn();
  radio.addEventListener('orvoRadioButtonValueChange', (event) => renamed(event.detail));
  radio.value = 'b';
  expect(renamed).toHaveBeenCalledExactlyOnceWith({ name: 'n', oldValue: 'a', newValue: 'b' });
});
