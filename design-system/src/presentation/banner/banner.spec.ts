/*
 * Takes a banner through opening, a change of type and closing, recording its stage events in one
 * list so that their order is checked too.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../../test/mount';

test('opens and closes, telling each stage, and hides its message when closed', async () => {
  const banner = await mount(
    'orvo-banner',
    '<orvo-banner is-open="false" type="warning">Two punches are missing</orvo-banner>',
  );
  const stages: string[] = [];
  for (const stage of ['WillOpen', 'DidOpen', 'WillClose', 'DidClose']) {
    banner.addEventListener(`orvoBanner${stage}`, () => stages.push(stage));
  }
  // A role query skips what is hidden with display: none, so the message counts as absent although
  // its element stays in the shadow root.
  const message = page.getByRole('alert');
  await expect.element(message).not.toBeInTheDocument();
  banner.isOpen = true;
  await expect.poll(() => stages).toEqual(['WillOpen', 'DidOpen']);
  await expect.element(message).toBeVisible();
  banner.type = undefined; // as a binding without a value does
  await expect.poll(() => banner.className).toContain('orvo-banner-important');
  banner.isOpen = false;
  // The first two entries belong to the opening.
  await expect.poll(() => stages.slice(2)).toEqual(['WillClose', 'DidClose']);
  await expect.element(message).not.toBeInTheDocument();
});
