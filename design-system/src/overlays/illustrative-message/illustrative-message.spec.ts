/*
 * Mounts the message without a picture, then adds one for the slot and checks that the figure in
 * the shadow root turns from hidden to visible.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../test/mount';

test('it makes room for a picture that comes late', async () => {
  const message = await mount(
    'orvo-illustrative-message',
    '<orvo-illustrative-message>Nothing yet</orvo-illustrative-message>',
  );
  const figure = message.shadowRoot!.querySelector('figure')!;
  expect(figure.checkVisibility()).toBe(false);
  message.insertAdjacentHTML('beforeend', '<i slot="illustration">*</i>');
  await expect.poll(() => figure.checkVisibility()).toBe(true);
});
