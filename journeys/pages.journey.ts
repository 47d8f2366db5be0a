// the page tables are part of an Angular application
import '@angular/compiler';
import { Page } from '@playwright/test';
import axe from 'axe-core';
import { pageGroups } from '../src/app/core/pages/app-area';
import { areas } from '../src/app/shell/start-up/areas';
import { expect, test } from './fixtures';
import { PAGE_EXAMPLES } from './page-examples';
import { signIn } from './sign-in';

/** A phone, a tablet, a desktop. */
const WIDTHS = [390, 820, 1280];

/** Texts that reach over the edge of the screen, or of their panel in a row that is swiped, and don't end in "…". */
const cutOff = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const isSwiped = (one: Element) =>
      ['auto', 'clip'].includes(getComputedStyle(one).overflowX) && one.scrollWidth > one.clientWidth;
    const frameOf = (one: Element): Element =>
      !one.parentElement || isSwiped(one.parentElement) ? one : frameOf(one.parentElement);
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const found: string[] = [];
    while (texts.nextNode()) {
      if (getComputedStyle(texts.currentNode.parentElement!).textOverflow === 'ellipsis') continue;
      const range = document.createRange();
      range.selectNodeContents(texts.currentNode);
      const text = range.getBoundingClientRect();
      const frame = frameOf(texts.currentNode.parentElement!).getBoundingClientRect();
      if (text.width > 1 && (text.left < frame.left - 1 || text.right > frame.right + 1)) found.push(range.toString());
    }
    return found;
  });

/** What keeps people from using the page, as "rule: element". */
const barriers = async (page: Page): Promise<string[]> => {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  return page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(document, {
      // pages of this app don't zoom by two fingers: that is decided
      rules: { 'meta-viewport': { enabled: false } },
      resultTypes: ['violations'],
      // another application's page answers no questions of this one
      iframes: false,
    });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`));
  });
};

/** Nobody has a right to a page that is still to come. */
const pagesToOpen = areas
  .flatMap(pageGroups)
  .flatMap(({ pages }) => pages)
  .filter(({ featureFlags }) => featureFlags?.hasAny?.length !== 0);

for (const locale of ['en-US', 'fr-CA'])
  test.describe(`in ${locale}`, () => {
    test.use({ locale });

    for (const { id, route } of pagesToOpen)
      test(`${id} can be used on every screen, and left`, async ({ page, standIn }) => {
        const example = PAGE_EXAMPLES[id];
        if (!example) throw new Error(`${id} has no example in journeys/page-examples.ts`);
        const { params = {}, inboxItem, answer, user, shows } = example;
        const query = inboxItem ? standIn.inboxQuery(inboxItem) : example.query;
        const path = `/${route.replace(/:(\w+)/g, (_, name: string) => params[name]!)}`;
        // a detail may stand beside the page
        const isShown = (url: URL) => url.pathname.split('(')[0] === path;
        const complaints: string[] = [];
        page.on('pageerror', (error) => complaints.push(String(error)));
        page.on('console', (message) => {
          // the browser's own question; somebody who has no photo
          const isExpected = /\/favicon\.ico$|\/photo\?/.test(message.location().url);
          if (['error', 'warning'].includes(message.type()) && !isExpected) complaints.push(message.text());
        });

        await signIn(page, { user, at: query ? `${path}?${query}` : path });
        if (answer) await page.getByRole('button', { name: answer }).click();
        const pages = page.locator('ion-router-outlet');
        for (const width of WIDTHS)
          await test.step(`${width} pixels wide`, async () => {
            await page.setViewportSize({ width, height: 844 });
            await expect(pages.getByText(shows).first()).toBeVisible();
            await expect(page).toHaveURL(isShown);
            await expect(page).toHaveTitle(/^(?!mobile\.|pellix\.).+ \| Orvo Halvo$/);
            // while a page slides in, its texts reach over the edge
            await expect.poll(() => cutOff(page), { intervals: [100] }).toEqual([]);
            await expect.poll(() => barriers(page), { intervals: [100] }).toEqual([]);

            if (id === 'HomePage') return;
            const back = pages.locator(
              '.ion-page:not(.ion-page-hidden) :is([data-automation=app-bar-back], .nav-close-button, .nav-back-button)',
            );
            // two while one page slides over the other
            await expect(back).toHaveCount(1);
            await back.click();
            await expect(page).not.toHaveURL(isShown);
            if (width !== WIDTHS.at(-1)) await page.goBack();
          });
        expect(complaints).toEqual([]);
      });
  });
