/*
 * Runs the list and some neighbouring elements in a real browser, with real viewport sizes, Tab,
 * arrow keys and clicks. Each test mounts its own markup, changes properties or the DOM, and polls
 * where the elements answer only after a later render or event. Viewport, address and console are
 * shared by the tests, so a test that changes one of them puts it back at its end.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

const rows = (count: number) =>
  Array.from({ length: count }, (_, place) => `<orvo-list-item>Row ${place}</orvo-list-item>`).join('');

test('the lines of its rows stand beside each other only while there is room', async () => {
  await page.viewport(400, 800);
  // At 400 pixels the window is below the default breakpoint of 430, so is-inline alone leaves
  // both rows stacked; 1024 is above it.
  const list = await mount('orvo-list', `<orvo-list is-inline>${rows(2)}</orvo-list>`);
  const inline = () => Array.from(list.querySelectorAll('orvo-list-item'), (row) => row.isInline);
  expect(inline()).toEqual([false, false]);
  await page.viewport(1024, 800);
  await expect.poll(inline).toEqual([true, true]);
  // No resize happens here: the list has to set the new row when that row announces itself.
  list.insertAdjacentHTML('beforeend', rows(1));
  await expect.poll(inline).toEqual([true, true, true]);
  list.isInline = false;
  await expect.poll(inline).toEqual([false, false, false]);
  await page.viewport(390, 844);
});

test('Tab reaches the selected row, the arrow keys the others', async () => {
  const list = await mount('orvo-list', `<orvo-list>${rows(4)}</orvo-list>`);
  const items = Array.from(list.querySelectorAll('orvo-list-item'));
  // Has to come before rovingTabindex is set. Once a row holds the tab stop, updateTabStop keeps
  // it, and a selection made later would not move it.
  items[2].classList.add('orvo-selected');
  list.rovingTabindex = true;
  await expect.poll(() => items.map((item) => item.tabIndex)).toEqual([-1, -1, 0, -1]);
  await expect.poll(() => items[2].classList.contains('orvo-actionable')).toBe(true); // drawn as one to go to
  await userEvent.tab();
  await expect.poll(() => document.activeElement).toBe(items[2]);
  await userEvent.keyboard('{ArrowDown}');
  await expect.poll(() => document.activeElement).toBe(items[3]);
  // The removed row held the tab stop, so the list has to choose again and falls back to the
  // selected row.
  items[3].remove();
  await expect.poll(() => items.slice(0, 3).map((item) => item.tabIndex)).toEqual([-1, -1, 0]);
});

test('a trigger tells one press once, whatever kind of element it is', async () => {
  const trigger = await mount(
    'orvo-expansion-trigger',
    '<orvo-expansion-trigger trigger-element="button"><button>A</button><div tabindex="0">B</div></orvo-expansion-trigger>',
  );
  const told = vi.fn();
  trigger.addEventListener('orvoExpansionTriggered', told);
  trigger.querySelector('button')!.focus();
  // Enter on a native button also produces a click; the two together must count as one press.
  await userEvent.keyboard('{Enter}');
  expect(told).toHaveBeenCalledTimes(1);
  trigger.triggerElement = 'div';
  await userEvent.click(trigger.querySelector('button')!);
  expect(told).toHaveBeenCalledTimes(1);
  trigger.querySelector('div')!.focus();
  await userEvent.keyboard('{Enter}');
  expect(told).toHaveBeenCalledTimes(2);
});

// Compact shows 3 avatars, so 7 leave 4 for the counter. Otherwise 5 are shown: 105 leave 100,
// which is capped at 99+, and 5 leave none, so there is no counter.
test.each([
  [7, true, '+4'],
  [105, false, '99+'],
  [5, false, undefined],
])('%i avatars, compact %s: counter %s', async (count, compact, counter) => {
  const avatars = '<orvo-avatar initials="AL" href="/ann"></orvo-avatar>'.repeat(count);
  const group = await mount(
    'orvo-avatar-group',
    `<orvo-avatar-group compact="${compact}">${avatars}</orvo-avatar-group>`,
  );
  expect(group.shadowRoot!.querySelector('.orvo-avatar-group-counter')?.textContent).toBe(counter);
  const shown = Array.from(group.children).filter((avatar) => avatar.checkVisibility());
  expect(shown).toHaveLength(compact ? 3 : 5);
  // Inside the group an avatar loses its own link and is hidden from assistive technology.
  expect([shown[0].getAttribute('aria-hidden'), (shown[0] as HTMLOrvoAvatarElement).href]).toEqual(['true', undefined]);
});

test('an image button without an address can be disabled, one with an address is a link all the same', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const button = await mount('orvo-image-button', '<orvo-image-button disabled>Learn</orvo-image-button>');
  const pressed = vi.fn();
  button.addEventListener('click', pressed);
  button.click();
  expect(pressed).not.toHaveBeenCalled();
  button.href = '#learn';
  await expect.element(page.getByRole('link', { name: 'Learn' })).toBeVisible();
  expect(warned).toHaveBeenCalledOnce();
  button.click();
  expect([pressed.mock.calls.length, location.hash]).toEqual([1, '#learn']);
  location.hash = '';
  warned.mockRestore();
});
