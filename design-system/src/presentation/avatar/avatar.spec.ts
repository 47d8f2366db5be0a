import { expect, test } from 'vitest';
import { mount } from '../../../test/mount';

test('a picture that cannot be shown gives way to two initials', async () => {
  const avatar = await mount('orvo-avatar', '<orvo-avatar src="data:image/png,broken" initials="abc"></orvo-avatar>');
  await expect.poll(() => avatar.shadowRoot!.textContent).toBe('AB');
});
