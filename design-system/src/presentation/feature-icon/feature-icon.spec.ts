import { afterEach, expect, test, vi } from 'vitest';
import { mount } from '../../../test/mount';

afterEach(() => vi.restoreAllMocks());

test('shows the drawing of its name and size, and nothing for none', async () => {
  const fetched = vi.spyOn(window, 'fetch');
  const icon = await mount('orvo-feature-icon', '<orvo-feature-icon aria-label="Empty"></orvo-feature-icon>');
  expect(fetched).not.toHaveBeenCalled();
  expect([icon.getAttribute('role'), icon.getAttribute('aria-label')]).toEqual(['img', 'Empty']);
  icon.name = 'inbox';
  await expect.poll(() => icon.shadowRoot!.querySelector('svg')).toBeTruthy();
  icon.featureIconIdentifier = '-80';
  await expect.poll(() => String(fetched.mock.lastCall?.[0])).toContain('/svg/inbox-80.svg');
  expect([icon.getAttribute('aria-label'), icon.getAttribute('aria-hidden')]).toEqual(['Empty', null]);
  icon.removeAttribute('aria-label');
  icon.name = 'done';
  await expect.poll(() => icon.getAttribute('aria-hidden')).toBe('true');
});
