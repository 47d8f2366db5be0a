import { Page, expect } from '@playwright/test';
import { settled } from './settled';
import { StandIn } from './stand-in';

/** The day on which all journeys take place; the browser's clock is set to it, and that of the peers. */
export const TODAY = '2024-03-18T09:00:00-04:00';

/**
 * Lets the browser's time go by until the text is on the screen: waits between repetitions, answers that never come.
 * `step` is how much at once, in milliseconds; a real answer needs some of them to arrive.
 */
export async function passTimeUntil(page: Page, text: string | RegExp, step = 1_000): Promise<void> {
  await expect(async () => {
    await page.clock.runFor(step);
    await expect(page.getByText(text).first()).toBeVisible({ timeout: 50 });
  }).toPass({ intervals: [50] });
}

/** In any tab, a request on its way would meet a peer that is ahead of it by all the time that passes. */
const allSettled = (page: Page) => Promise.all(page.context().pages().map(settled));

/** For the app as well as for its peers. At the end somebody is there: a session that nobody uses would be over. */
export async function passTime(page: Page, standIn: StandIn, milliseconds: number): Promise<void> {
  // signs of life are noted twice a minute
  await page.clock.fastForward(31_000);
  await allSettled(page);
  await standIn.send('POST', '/clock', { advanceMs: milliseconds });
  await page.clock.setSystemTime((await page.evaluate(() => Date.now())) + milliseconds);
  await page.keyboard.press('Shift');
}

/** The same, with nobody there. */
export async function passTimeAlone(page: Page, standIn: StandIn, milliseconds: number): Promise<void> {
  await allSettled(page);
  await standIn.send('POST', '/clock', { advanceMs: milliseconds });
  await page.clock.fastForward(milliseconds);
}
