import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('toggles by tap and by key, and reports each change', async () => {
  const element = await mount(
    'orvo-switch',
    '<p id="l">Push</p><orvo-switch labelled-by="l" name="push"></orvo-switch>',
  );
  const changed = vi.fn();
  element.addEventListener('orvoChange', (event) => changed(event.detail));
  const control = page.getByRole('switch', { name: 'Push' });
  const track = () => getComputedStyle(element.querySelector('.orvo-track')!).backgroundColor;

  await userEvent.click(element);
  await expect.element(control).toBeChecked();
  await expect.poll(track).toBe('rgb(1, 118, 178)');
  await userEvent.keyboard(' ');
  await expect.element(control).not.toBeChecked();
  await expect.poll(track).toBe('rgba(0, 0, 0, 0.4)');
  expect(changed.mock.calls).toEqual([
    [{ checked: true, name: 'push', value: 'on' }],
    [{ checked: false, name: 'push', value: 'on' }],
  ]);
});

test('a disabled switch follows its page alone', async () => {
  const element = await mount('orvo-switch', '<orvo-switch disabled></orvo-switch>');
  const changed = vi.fn();
  element.addEventListener('orvoChange', changed);
  element.querySelector<HTMLElement>('.orvo-switch')!.click();
  expect(changed).not.toHaveBeenCalled();
  element.checked = true;
  expect(changed).toHaveBeenCalledOnce();
});
