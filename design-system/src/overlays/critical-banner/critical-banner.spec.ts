import { afterAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../test/mount';

afterAll(() => page.viewport(390, 844));

test('its buttons only report; the page closes it; the bar above it needs room', async () => {
  await page.viewport(481, 844);
  const banner = await mount(
    'orvo-critical-banner',
    '<orvo-critical-banner dismiss-label="Later" action-label="Review">Payday is Friday</orvo-critical-banner>',
  );
  const events: string[] = [];
  for (const name of [
    'DismissButtonClicked',
    'ActionButtonClicked',
    'CriticalBannerWillClose',
    'CriticalBannerDidClose',
  ]) {
    banner.addEventListener(`orvo${name}`, () => events.push(name));
  }
  const barHidden = () => banner.classList.contains('top-bar-hidden');
  await expect.poll(barHidden).toBe(false);
  await userEvent.click(page.getByText('Later'));
  await userEvent.click(page.getByText('Review'));
  expect(events).toEqual(['DismissButtonClicked', 'ActionButtonClicked']);
  expect(banner.getBoundingClientRect().height).toBeGreaterThan(40);

  await page.viewport(480, 844);
  await expect.poll(barHidden).toBe(true);
  banner.isOpen = false;
  await expect.poll(() => events.slice(2)).toEqual(['CriticalBannerWillClose', 'CriticalBannerDidClose']);
  expect(banner.getBoundingClientRect().height).toBe(0);
});
