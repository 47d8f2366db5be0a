import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('reports the text once typing pauses, at once when it is cleared, and not when a page sets it', async () => {
  const bar = await mount('orvo-searchbar', '<orvo-searchbar debounce="500"></orvo-searchbar>');
  const changed = vi.fn();
  const cleared = vi.fn();
  bar.addEventListener('orvoChange', (event) => changed(event.detail.value));
  bar.addEventListener('orvoClear', cleared);

  await userEvent.type(page.getByRole('searchbox', { name: 'Search' }), 'pay');
  await expect.poll(() => changed.mock.calls).toEqual([['pay']]);

  bar.querySelector<HTMLElement>('.clear-div orvo-button')!.click();
  expect(changed).toHaveBeenLastCalledWith('');
  expect([bar.value, cleared.mock.calls.length, await bar.hasFocus()]).toEqual(['', 1, true]);

  bar.value = 'sick';
  await expect.poll(() => bar.querySelector('input')!.value).toBe('sick');
  expect(changed).toHaveBeenCalledTimes(2);
});
