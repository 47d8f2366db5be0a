/*
 * Checks in a real browser what an avatar falls back to without its picture, and which text colour
 * it computes on a given background.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../test/mount';

test('a picture that cannot be shown gives way to two initials', async () => {
  const avatar = await mount('orvo-avatar', '<orvo-avatar src="data:image/png,broken" initials="abc"></orvo-avatar>');
  await expect.poll(() => avatar.shadowRoot!.textContent).toBe('AB');
});

// One case uses a colour name, the other a hex value.
test.each([
  ['brand', 'rgb(255, 255, 255)'],
  ['#ffd100', 'rgba(0, 0, 0, 0.87)'],
])('initials can be read on the colour %s', async (color, text) => {
  const avatar = await mount('orvo-avatar', `<orvo-avatar color="${color}" initials="AL"></orvo-avatar>`);
  expect(getComputedStyle(avatar).color).toBe(text);
});
