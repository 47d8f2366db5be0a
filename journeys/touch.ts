import { Locator, Page } from '@playwright/test';

export interface Point {
  readonly x: number;
  readonly y: number;
}

const STEPS = 12;
const FRAME = 16;

/**
 * Moves fingers over an element as soon as it takes touches, all at the same time. Points count from its middle, in
 * pixels. `held` runs before the fingers leave.
 */
async function drag(
  element: Locator,
  fingers: readonly { from: Point; to: Point }[],
  held?: () => Promise<void>,
): Promise<void> {
  await element.hover({ trial: true });
  const { x, y, width, height } = (await element.boundingBox())!;
  const middle = { x: x + width / 2, y: y + height / 2 };
  const devTools = await element.page().context().newCDPSession(element.page());
  const touch = (type: 'touchStart' | 'touchMove', share: number) =>
    devTools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: fingers.map(({ from, to }, id) => ({
        id,
        x: middle.x + from.x + (to.x - from.x) * share,
        y: middle.y + from.y + (to.y - from.y) * share,
      })),
    });
  await touch('touchStart', 0);
  for (let step = 1; step <= STEPS; step++) {
    await touch('touchMove', step / STEPS);
    await new Promise((go) => setTimeout(go, FRAME));
  }
  await held?.();
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await devTools.detach();
}

/** Far enough to refresh a page that stands at its top. */
export const pullDown = (page: Locator): Promise<void> =>
  drag(page, [{ from: { x: 0, y: -100 }, to: { x: 0, y: 200 } }]);

export const swipeLeft = (panel: Locator): Promise<void> =>
  drag(panel, [{ from: { x: 140, y: 0 }, to: { x: -140, y: 0 } }]);
export const swipeRight = (panel: Locator): Promise<void> =>
  drag(panel, [{ from: { x: -140, y: 0 }, to: { x: 140, y: 0 } }]);
/** From the left edge of a phone to beyond its middle. */
export const swipeBack = (page: Locator, held: () => Promise<void>): Promise<void> =>
  drag(page, [{ from: { x: -185, y: 0 }, to: { x: 100, y: 0 } }], held);

/** Spreads two fingers until they are this many times as far apart. */
export const spread = (element: Locator, times: number): Promise<void> =>
  drag(element, [
    { from: { x: -40, y: 0 }, to: { x: -40 * times, y: 0 } },
    { from: { x: 40, y: 0 }, to: { x: 40 * times, y: 0 } },
  ]);

/** Where nothing has to lie open to touches: `from` counts from the middle of the window. */
export const swipeUp = (page: Page, from: Point): Promise<void> =>
  drag(page.locator('body'), [{ from, to: { x: from.x, y: from.y - 150 } }]);
