import { expect, test, vi } from 'vitest';
import { takeDecimalCommas } from './decimal-comma';

test('a comma is a decimal point where the app speaks so, whatever the browser speaks', () => {
  // not in jsdom
  const insert = (document.execCommand = vi.fn());
  takeDecimalCommas(document);
  const field = document.body.appendChild(document.createElement('input'));
  const isLeftToBrowser = (data: string) =>
    field.dispatchEvent(new InputEvent('beforeinput', { data, bubbles: true, cancelable: true }));

  document.documentElement.lang = 'fr-CA';
  expect(isLeftToBrowser('Bonjour, Maya')).toBe(true);
  field.type = 'number';
  expect(isLeftToBrowser('12.5')).toBe(true);
  expect(isLeftToBrowser('1 250,5')).toBe(false);
  document.documentElement.lang = 'en-US';
  expect(isLeftToBrowser('1,250')).toBe(true);
  expect(insert.mock.calls).toEqual([['insertText', false, '1250.5']]);
});
