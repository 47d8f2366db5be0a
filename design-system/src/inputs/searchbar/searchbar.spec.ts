import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('reports the text once typing pauses, at once when it is cleared, and not when a page sets it', async () => {
  const bar = await mount('orvo-searchbar', '<orvo-searchbar debounce="500"></orvo-searchbar>');
  const changed = vi.fn();
  const cleared = vi.fn();
  bar.addEventListener('orvoChange', (event) => changed(event.detail.value));
  bar.addEventListener('orvoClear', cleared);

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await userEvent.type(page.getByRole('searchbox', { name: 'Search' }), 'pay');
  vi.advanceTimersByTime(499);
  expect(changed).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(changed.mock.calls).toEqual([['pay']]);
  vi.useRealTimers();

  bar.querySelector<HTMLElement>('.clear-div orvo-button')!.click();
  expect(changed).toHaveBeenLastCalledWith('');
  expect([bar.value, cleared.mock.calls.length, await bar.hasFocus()]).toEqual(['', 1, true]);

  bar.value = 'sick';
  await expect.poll(() => bar.querySelector('input')!.value).toBe('sick');
  expect(changed).toHaveBeenCalledTimes(2);
});
