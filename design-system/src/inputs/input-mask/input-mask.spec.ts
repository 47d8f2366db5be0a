import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';
import type { MaskType } from './mask-types';

async function masked(type: MaskType, attributes = '') {
  const element = await mount(
    'orvo-input-mask',
    `<orvo-input-mask type="${type}" ${attributes}><orvo-input></orvo-input></orvo-input-mask>`,
  );
  const field = element.querySelector('orvo-input')!;
  return { element, field, native: field.querySelector('input')! };
}

test.each<[MaskType, string, string, string, string]>([
  ['phone', '', '5551234567', '(555) 123-4567', '5551234567'],
  ['phone', 'generic', '555-123 4567', '5551234567', '5551234567'],
  ['social-security', '', '123456789', '123-45-6789', '123456789'],
  ['credit-card', '', '378282246310005', '3782 822463 10005', '378282246310005'],
  ['credit-card', '', '4111111111111111', '4111 1111 1111 1111', '4111111111111111'],
  ['percentage', '', '12.5%', '12.50%', '12.50'],
  ['currency', '', '1234.5', '$1,234.50', '1234.50'],
  ['currency', '', '1234.5-', '-$1,234.50', '-1234.50'],
  ['currency', '', '-1234.5+', '$1,234.50', '1234.50'],
  ['currency', 'generic', '12a.5', '12.5', '12.5'],
])('%s %s: %s is shown as %s', async (type, attributes, typed, shown, unmasked) => {
  const { element, field, native } = await masked(type, attributes);
  await userEvent.type(native, typed);
  await userEvent.tab();
  expect([native.value, field.value]).toEqual([shown, shown]);
  expect(await element.getMaskedValues()).toEqual({ masked: shown, unmasked });
});

test('the field never reports the bare text', async () => {
  const { field, native } = await masked('social-security');
  const changed = vi.fn();
  field.addEventListener('orvoChange', (event) => changed(event.detail.value));
  await userEvent.type(native, '1234');
  expect(changed.mock.calls).toEqual([['1'], ['12'], ['123'], ['123-4']]);
});

test.each<[MaskType, string, string]>([
  ['social-security', 'tel', 'numeric'],
  ['currency', 'text', 'decimal'],
])('%s brings up its keypad', async (type, inputType, inputMode) => {
  const { native } = await masked(type);
  expect([native.type, native.inputMode]).toEqual([inputType, inputMode]);
});

test('a custom pattern comes from the page; $0.00 counts as empty, $0.01 does not', async () => {
  const custom = await masked('custom-string', 'mask="00-aa"');
  await userEvent.type(custom.native, '12xy');
  expect(custom.native.value).toBe('12-xy');

  const { element, native } = await masked('currency');
  await userEvent.type(native, '0.00');
  expect(await element.isEmpty()).toBe(true);
  await userEvent.type(native, '{Backspace}1');
  expect(await element.isEmpty()).toBe(false);
});
