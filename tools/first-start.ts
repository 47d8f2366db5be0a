/** The very first start on a phone: nothing is cached, and the company's code is asked for. */
import { type Browser, type Page } from '@playwright/test';

/** In bits a second, with the milliseconds that a question and its answer travel. */
const LINES = {
  slow: { download: 1_600_000, upload: 750_000, latency: 150 },
  fast: { download: 10_000_000, upload: 5_000_000, latency: 40 },
} as const;
export type Line = keyof typeof LINES;

export const PHONE = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'en-US',
} as const;
/** How many times slower than this machine the phone is. */
export const SLOWDOWN = 4;

/** Milliseconds from the start of the page to the frame in which the element is there to see. */
export async function appearance(page: Page, selector: string): Promise<number> {
  const seen = await page.waitForFunction(
    (wanted) => {
      const element = document.querySelector(wanted);
      const isVisible = element?.checkVisibility({ visibilityProperty: true }) && element.clientHeight > 0;
      return isVisible ? performance.now() : false;
    },
    selector,
    { polling: 'raf' },
  );
  return Number(await seen.jsonValue());
}

/** Until the code can be typed. */
export async function firstStart(browser: Browser, baseURL: string, line: Line): Promise<number> {
  const context = await browser.newContext({ ...PHONE, baseURL });
  try {
    // tsx wraps the functions that are sent to the page in it
    await context.addInitScript('globalThis.__name = (value) => value');
    const page = await context.newPage();
    const devTools = await context.newCDPSession(page);
    const { download, upload, latency } = LINES[line];
    await devTools.send('Network.enable');
    await devTools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency,
      downloadThroughput: download / 8,
      uploadThroughput: upload / 8,
    });
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    await page.goto('/', { waitUntil: 'commit' });
    return await appearance(page, 'pxa-tenant-association input');
  } finally {
    await context.close();
  }
}
