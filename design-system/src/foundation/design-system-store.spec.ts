/*
 * Mounts a button, empties the page and polls until the button is collected, which fails while
 * anything still holds it strongly.
 */
import { expect, test } from 'vitest';
import { cdp } from 'vitest/browser';
import { mount } from '../../test/mount';

test('elements that have left the page are not kept', async () => {
  // Wrapped at once, as a variable for the element could keep it alive.
  const remembered = new WeakRef(await mount('orvo-button', '<orvo-button description="x">Save</orvo-button>'));
  document.body.replaceChildren();
  const browser = cdp() as unknown as { send(method: string): Promise<unknown> };
  await expect
    .poll(async () => {
      await browser.send('HeapProfiler.collectGarbage');
      return remembered.deref();
    })
    .toBeUndefined();
});
