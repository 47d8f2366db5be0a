/**
 * How the production build feels on a phone of three years ago: a small window and a CPU slowed four times. With the folder
 * of another build, both take turns, so that a moment in which the machine is busy meets both.
 */
import { type Browser, type Page, chromium as browserType } from '@playwright/test';
import { ownPort, startPeers } from '../journeys/fixtures';
import { signInByHand } from '../journeys/sign-in';
import type { StandIn } from '../journeys/stand-in';
import { chromium } from './chromium';
import { LIMIT_KB, firstDownload } from './first-download';
import { type Line, PHONE, SLOWDOWN, appearance, firstStart } from './first-start';
import { OPENINGS, TASK_LIMIT, longestTask } from './page-openings';

const STARTS = 9;
const OPENED = 5;
const SCROLLS = 3;
const STATEMENTS = 1000;
/**
 * Milliseconds that 95 of 100 frames may take while scrolling: two frames of a screen. The second one draws the next page of
 * statements; drawn a few rows at a time, they took longer.
 */
const FRAME_LIMIT = 34;
/** How much longer than the very first start on a fast line the pay hub may take, all of whose scripts are at hand. */
const HUB_TO_FIRST_START = 1.1;

const HOME_ROW = 'pxa-quicklink-tile';
const HUB_CARD = 'pxa-pay-summary-chart button';
const STATEMENT = 'pay-statements-list li';

interface Build {
  readonly folder: string;
  readonly standIn: StandIn;
  readonly stop: () => Promise<void>;
}

/** The value that a share of all values doesn't exceed. */
const quantile = (values: readonly number[], share: number): number =>
  [...values].sort((a, b) => a - b)[Math.ceil(values.length * share) - 1] ?? NaN;

/** The median of each build. */
async function inTurn<T>(builds: readonly T[], runs: number, measure: (build: T) => Promise<number>) {
  const found = builds.map((): number[] => []);
  for (let run = 0; run < runs; run++) {
    for (const [index, build] of builds.entries()) found[index]?.push(await measure(build));
  }
  return found.map((values) => quantile(values, 0.5));
}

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

async function start(page: Page, path: string, selector: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto(path, { waitUntil: 'commit' });
  const seen = await appearance(page, selector);
  await page.waitForLoadState('networkidle');
  return seen;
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

/** A signed-in phone for each build, slowed or as quick as this machine. */
const phones = (browser: Browser, builds: readonly Build[], slowdown = SLOWDOWN, user?: string): Promise<Page[]> =>
  Promise.all(
    builds.map(async ({ standIn }) => {
      const context = await browser.newContext({ ...PHONE, baseURL: standIn.appUrl });
      // tsx wraps the functions that are sent to the page in it
      await context.addInitScript('globalThis.__name = (value) => value');
      const page = await context.newPage();
      await signInByHand(page, { user });
      await appearance(page, HOME_ROW);
      const devTools = await context.newCDPSession(page);
      await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
      return page;
    }),
  );

const ms = (value: number): string => `${Math.round(value)} ms`;

/** One line of the table: a figure for each build, and what this one may take at most. */
function tell(what: string, figures: readonly number[], limit = Infinity, show = ms): void {
  const verdict = limit < Infinity ? `${figures[0]! <= limit ? 'within' : 'ABOVE'} the limit of ${show(limit)}` : '';
  console.log(`  ${what.padEnd(50)}${figures.map((value) => show(value).padEnd(12)).join('')}${verdict}`.trimEnd());
}

async function measure(browser: Browser, builds: readonly Build[]): Promise<void> {
  console.log(`\nOn a CPU slowed ${SLOWDOWN} times, the median of ${STARTS} starts:\n`);
  if (builds.length > 1) console.log(`  ${''.padEnd(50)}${'this'.padEnd(12)}${builds[1]!.folder}`);
  const downloads = builds.map(({ folder }) => firstDownload(folder).brotli);
  tell('First download, compressed', downloads, LIMIT_KB, (value) => `${value} kB`);
  const firstStarts = (line: Line) =>
    inTurn(builds, STARTS, ({ standIn }) => firstStart(browser, standIn.appUrl, line));
  tell('First start, nothing cached, on a slow line', await firstStarts('slow'));
  const onFastLine = await firstStarts('fast');
  tell('… and on a fast one', onFastLine);

  const pages = await phones(browser, builds);
  tell(
    'Start to the first row of the home page',
    await inTurn(pages, STARTS, (page) => start(page, '/home', HOME_ROW)),
  );
  const blocked = await inTurn(pages, STARTS, async (page) => {
    await start(page, '/home', HOME_ROW);
    return blockingTime(page);
  });
  tell('… of which taps had to wait', blocked);
  const hub = await inTurn(pages, STARTS, (page) => start(page, '/pay', HUB_CARD));
  tell('Start to the first card of the pay hub', hub, onFastLine[0]! * HUB_TO_FIRST_START);

  for (const user of new Set(OPENINGS.map((opening) => opening.user))) {
    const quick = await phones(browser, builds, 1, user);
    for (const { what, path } of OPENINGS.filter((opening) => opening.user === user))
      tell(
        `Longest wait while ${what} opens`,
        await inTurn(quick, OPENED, (page) => longestTask(page, path)),
        TASK_LIMIT,
      );
  }

  for (const { standIn } of builds) await standIn.send('POST', '/settings', { payStatements: STATEMENTS });
  const slowFrames = await inTurn(pages, SCROLLS, async (page) => quantile(await scrolling(page), 0.95));
  tell(`Scrolling ${STATEMENTS} pay statements, 95 of 100 frames`, slowFrames, FRAME_LIMIT);
}

const builds: Build[] = [];
const browser = await browserType.launch(chromium);
try {
  for (const [index, folder] of ['www', ...process.argv.slice(2)].entries()) {
    const port = ownPort + index * 20;
    const peers = await startPeers({ today: new Date().toISOString(), port, build: folder, isPlain: false });
    builds.push({ folder, ...peers });
  }
  await measure(browser, builds);
} finally {
  await browser.close();
  for (const { stop } of builds) await stop();
}
