import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

async function group(attributes = '', radios = '') {
  const element = await mount(
    'orvo-radio-group',
    `<orvo-radio-group label="Second job?" ${attributes}>
      ${radios || '<orvo-radio-button value="yes">Yes</orvo-radio-button><orvo-radio-button value="no">No</orvo-radio-button>'}
    </orvo-radio-group>`,
  );
  const changed = vi.fn();
  element.addEventListener('orvoChange', (event) => changed(event.detail.value));
  const buttons = [...element.querySelectorAll('orvo-radio-button')];
  const shown = () => buttons.map((button) => button.querySelector('input')!.checked);
  return { element, buttons, changed, shown };
}

test('one choice at a time, by tap and by arrow keys, each told once', async () => {
  const { element, buttons, changed, shown } = await group();
  await userEvent.click(page.getByText('Yes'));
  await expect.poll(shown).toEqual([true, false]);
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(shown).toEqual([false, true]);
  expect([element.value, changed.mock.calls]).toEqual(['no', [['yes'], ['no']]]);

  buttons[1].checked = false;
  await expect.poll(shown).toEqual([false, false]);
  await userEvent.click(page.getByText('No', { exact: true }));
  await expect.poll(shown).toEqual([false, true]);
  expect(changed.mock.calls).toEqual([['yes'], ['no'], ['no']]);
});

test('who only comes by has not chosen', async () => {
  const { buttons, changed, shown } = await group();
  await userEvent.tab();
  expect(document.activeElement).toBe(buttons[0].querySelector('input'));
  await buttons[1].setFocus();
  expect([shown(), changed.mock.calls]).toEqual([[false, false], []]);
  await userEvent.keyboard('{ArrowUp}');
  await expect.poll(shown).toEqual([true, false]);
  await buttons[1].setFocus();
  await userEvent.keyboard(' ');
  await expect.poll(shown).toEqual([false, true]);
  expect(changed.mock.calls).toEqual([['yes'], ['no']]);
});

test('values of any type: the page chooses and empties silently', async () => {
  const { element, buttons, changed, shown } = await group();
  [buttons[0].value, buttons[1].value] = [true, false];
  element.value = false;
  await expect.poll(shown).toEqual([false, true]);
  element.value = null;
  await expect.poll(shown).toEqual([false, false]);
  expect(changed).not.toHaveBeenCalled();
});

test('what is chosen from the start is known and no change', async () => {
  const { element, changed } = await group('', '<orvo-radio-button value="first" checked>First</orvo-radio-button>');
  await expect.poll(() => element.getAttribute('value')).toBe('first');
  expect([element.value, changed.mock.calls]).toEqual(['first', []]);
});

test('a disabled group or choice can be tapped in vain', async () => {
  const { element, buttons, shown } = await group('disabled');
  buttons[0].click();
  element.disabled = false;
  buttons[1].disabled = true;
  await expect.poll(() => buttons[1].className).toContain('orvo-radio-item-disabled');
  buttons[1].click();
  expect(shown()).toEqual([false, false]);
});
