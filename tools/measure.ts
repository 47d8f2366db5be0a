/** How the production build feels on a phone of three years ago: a small window and a CPU slowed four times. */
import { type Browser, type Page, chromium as browserType } from '@playwright/test';
import { startPeers } from '../journeys/fixtures';
import { signInByHand } from '../journeys/sign-in';
import type { StandIn } from '../journeys/stand-in';
import { chromium } from './chromium';
import { firstDownload, LIMIT_KB } from './first-download';
import { PHONE, SLOWDOWN, appearance, firstStart } from './first-start';

const STARTS = 9;
const STATEMENTS = 1000;
/** Milliseconds that 95 of 100 frames may take while scrolling. */
const FRAME_LIMIT = 25;
/** How much longer than the home page the pay hub may take. */
const HUB_TO_HOME = 1.5;

const HOME_ROW = 'pxa-quicklink-tile';
const HUB_CARD = 'pxa-pay-summary-chart button';
const STATEMENT = 'pay-statements-list li';

/** The value that a share of all values doesn't exceed. */
const quantile = (values: readonly number[], share: number): number =>
  [...values].sort((a, b) => a - b)[Math.ceil(values.length * share) - 1] ?? NaN;

/** How long taps had to wait since the start of the page: what each long task took above 50 ms. */
const blockingTime = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const sumUp = (list: PerformanceObserverEntryList): void =>
          resolve(list.getEntries().reduce((sum, { duration }) => sum + duration - 50, 0));
        new PerformanceObserver(sumUp).observe({ type: 'longtask', buffered: true });
        setTimeout(resolve, 500, 0);
      }),
  );

/** Both pages in turn, so that a moment in which the machine is busy meets both. */
async function starts(page: Page, targets: readonly (readonly [path: string, selector: string])[]) {
  const runs = targets.map(() => ({ seen: [] as number[], blocked: [] as number[] }));
  for (let run = 0; run < STARTS; run++) {
    for (const [index, [path, selector]] of targets.entries()) {
      await page.goto('about:blank');
      await page.goto(path, { waitUntil: 'commit' });
      runs[index]?.seen.push(await appearance(page, selector));
      await page.waitForLoadState('networkidle');
      runs[index]?.blocked.push(await blockingTime(page));
    }
  }
  return runs.map(({ seen, blocked }) => ({ seen: quantile(seen, 0.5), blocked: quantile(blocked, 0.5) }));
}

/** On both lines in turn, like the pages above. */
async function firstStarts(browser: Browser, appUrl: string) {
  const seen = { slow: [] as number[], fast: [] as number[] };
  for (let run = 0; run < STARTS; run++) {
    for (const line of ['slow', 'fast'] as const) seen[line].push(await firstStart(browser, appUrl, line));
  }
  return { slow: quantile(seen.slow, 0.5), fast: quantile(seen.fast, 0.5) };
}

/** Scrolls through all statements, and gives the time that each frame took. */
async function scrolling(page: Page): Promise<number[]> {
  const devTools = await page.context().newCDPSession(page);
  await page.goto('/pay/statements');
  await appearance(page, STATEMENT);
  await page.waitForLoadState('networkidle');
  await page.evaluate(() => {
    const frames: number[] = [];
    Object.assign(window, { frames });
    let last = performance.now();
    const next = (now: number): void => {
      frames.push(now - last);
      last = now;
      requestAnimationFrame(next);
    };
    requestAnimationFrame(next);
  });
  // a locator's count takes longer than a frame
  const count = () => page.evaluate((selector) => document.querySelectorAll(selector).length, STATEMENT);
  for (let stretch = 0; (await count()) < STATEMENTS; stretch++) {
    if (stretch > 200) throw new Error('The list of pay statements does not go on.');
    await devTools.send('Input.synthesizeScrollGesture', {
      x: 195,
      y: 600,
      yDistance: -3000,
      speed: 4000,
      gestureSourceType: 'mouse',
    });
  }
  return page.evaluate(() => (window as unknown as { frames: number[] }).frames);
}

async function measure(standIn: StandIn): Promise<void> {
  const browser = await browserType.launch(chromium);
  try {
    const first = await firstStarts(browser, standIn.appUrl);
    const context = await browser.newContext({
      ...PHONE,
      baseURL: standIn.appUrl,
    });
    // tsx wraps the functions that are sent to the page in it
    await context.addInitScript('globalThis.__name = (value) => value');
    const page = await context.newPage();
    await signInByHand(page);
    await appearance(page, HOME_ROW);
    const devTools = await context.newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });

    const [home, hub] = await starts(page, [
      ['/home', HOME_ROW],
      ['/pay', HUB_CARD],
    ]);
    await standIn.send('POST', '/settings', { payStatements: STATEMENTS });
    const frames = await scrolling(page);

    const download = firstDownload();
    const ms = (value: number): string => `${Math.round(value)} ms`;
    const slowFrame = quantile(frames, 0.95);
    const rows: readonly (readonly [what: string, figure: string, limit?: string, isKept?: boolean])[] = [
      [
        'First download, compressed',
        `${download.brotli} kB (${download.raw} kB unpacked)`,
        `${LIMIT_KB} kB`,
        download.brotli <= LIMIT_KB,
      ],
      ['First start, nothing cached, on a slow line', ms(first.slow)],
      ['… and on a fast one', ms(first.fast)],
      ['Start to the first row of the home page', ms(home.seen)],
      ['… of which taps had to wait', ms(home.blocked)],
      [
        'Start to the first card of the pay hub',
        ms(hub.seen),
        ms(home.seen * HUB_TO_HOME),
        hub.seen <= home.seen * HUB_TO_HOME,
      ],
      [
        `Scrolling ${STATEMENTS} pay statements, 95 of 100 frames`,
        `${ms(slowFrame)} (half of them ${ms(quantile(frames, 0.5))})`,
        ms(FRAME_LIMIT),
        slowFrame <= FRAME_LIMIT,
      ],
    ];
    console.log(`\nOn a CPU slowed ${SLOWDOWN} times, the median of ${STARTS} starts:\n`);
    for (const [what, figure, limit, isKept] of rows) {
      const verdict = limit ? `${isKept ? 'within' : 'ABOVE'} the limit of ${limit}` : '';
      console.log(`  ${what.padEnd(50)}${figure.padEnd(30)}${verdict}`.trimEnd());
    }
  } finally {
    await browser.close();
  }
}

const { standIn, stop } = await startPeers(new Date().toISOString());
await measure(standIn).finally(stop);
