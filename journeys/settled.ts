import type { Page } from '@playwright/test';

const QUIET = 600;

/**
 * Until the page has asked for nothing and heard nothing for a while. The browser's own word for it never comes when a
 * preload was under way while one document took another's place.
 */
export async function settled(page: Page): Promise<void> {
  let last = Date.now();
  const hear = (): void => void (last = Date.now());
  const events = ['request', 'response'] as const;
  for (const event of events) page.on(event as 'request', hear);
  while (Date.now() - last < QUIET) await page.waitForTimeout(QUIET - (Date.now() - last));
  for (const event of events) page.off(event as 'request', hear);
}
