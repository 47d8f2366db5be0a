import { readFileSync } from 'node:fs';
import { Page } from '@playwright/test';
import type axe from 'axe-core';
import type { PageMetadata } from '../src/app/core/pages/page-metadata';
import { cutOff, setTextSize } from './cut-off';
import { expect, test } from './fixtures';
import { exampleOf, openAddress, pagesToOpen, undefinedElements } from './opened-pages';
import { settled } from './settled';
import { signIn } from './sign-in';
import type { StandIn } from './stand-in';

/** A phone, a tablet, a desktop. */
const WIDTHS = [390, 820, 1280];
/** So many pages share one start of the app. */
const PAGES_EACH = 9;
const BRANDED = /^(?!mobile\.|pellix\.|hrsd\.).+ \| (?:Orvo Halvo|Pellix)$/;
const AXE = readFileSync('node_modules/axe-core/axe.min.js', 'utf8');

/** What keeps people from using the page, as "rule: element". */
const barriers = async (page: Page): Promise<string[]> => {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(AXE);
  return page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(document, {
      // pages of this app don't zoom by two fingers: that is decided
      rules: { 'meta-viewport': { enabled: false } },
      resultTypes: ['violations'],
      // another application's page answers no questions of this one
      iframes: false,
      // for rules about sound, which no page has, and about turned phones, which is off
      preload: false,
    });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`));
  });
};

/** Looks at the page on every screen, and leaves it on each. */
const tryPage = async (page: Page, wanted: PageMetadata, standIn: StandIn): Promise<void> => {
  const example = exampleOf(wanted, standIn);
  const { answer, shows, title = BRANDED, isRoot, leadsTo = example.path } = example;
  // a detail may stand beside the page
  const isShown = (url: URL) => url.pathname.split('(')[0] === leadsTo;

  // a detail that stood beside its page on a wide screen stays in the document
  await page.setViewportSize({ width: WIDTHS[0]!, height: 844 });
  await openAddress(page, example);
  const texts = page.locator('ion-router-outlet').getByText(shows).filter({ visible: true });
  if (answer) {
    // what was answered on a page before isn't asked again
    const button = page.getByRole('button', { name: answer });
    await expect(button.or(texts).first()).toBeVisible();
    if (await button.isVisible()) await button.click();
    // some ask with every visit
    await page.addLocatorHandler(page.getByRole('alertdialog').getByRole('button', { name: answer }), (again) =>
      again.click(),
    );
  }
  const back = page.locator(
    'ion-router-outlet .ion-page:not(.ion-page-hidden) :is([data-automation=app-bar-back], .nav-close-button, .nav-back-button)',
  );
  for (const width of WIDTHS)
    await test.step(`${width} pixels wide`, async () => {
      await page.setViewportSize({ width, height: 844 });
      await expect(texts.first()).toBeVisible();
      await expect(page).toHaveURL(isShown);
      await expect(page).toHaveTitle(title);
      await expect.poll(() => cutOff(page), { intervals: [100] }).toEqual([]);
      expect(await undefinedElements(page)).toEqual([]);
      if (width === WIDTHS[0]) {
        await setTextSize(page, '200%');
        await expect.poll(() => cutOff(page), { intervals: [100], message: 'with text at 200 %' }).toEqual([]);
        await setTextSize(page, '');
      }
      await expect.poll(() => barriers(page), { intervals: [100] }).toEqual([]);

      if (wanted.id === 'HomePage') return;
      if (isRoot) {
        // the next page must not lie on top of it
        if (width === WIDTHS.at(-1)) {
          await page.goto('/home');
          await settled(page);
        }
        return;
      }
      // two while one page takes the other's place
      await expect(back).toHaveCount(1);
      await back.click();
      await expect(page).not.toHaveURL(isShown);
      if (width !== WIDTHS.at(-1)) await page.goBack();
    });
};

for (const locale of ['en-US', 'fr-CA'])
  test.describe(`in ${locale}`, () => {
    // pages that slide in take a third of the time
    test.use({ locale, contextOptions: { reducedMotion: 'reduce' } });

    for (const { user, pages } of pagesToOpen(PAGES_EACH))
      test(`can be used on every screen, and left: ${pages.map(({ id }) => id).join(', ')}`, async ({
        page,
        standIn,
      }) => {
        test.setTimeout(60_000 + pages.length * 20_000);
        let complaints: string[] = [];
        page.on('pageerror', (error) => complaints.push(String(error)));
        page.on('console', (message) => {
          // the browser's own question; somebody who has no photo
          const isExpected = /\/favicon\.ico$|\/photo(?:\?|$)/.test(message.location().url);
          if (['error', 'warning'].includes(message.type()) && !isExpected) complaints.push(message.text());
        });
        await signIn(page, { user });
        for (const one of pages)
          await test.step(one.id, async () => {
            const problem = await tryPage(page, one, standIn).catch((error: Error) => error.message);
            // soft: one broken page doesn't hide the next
            expect.soft(problem, one.id).toBeUndefined();
            expect.soft(complaints, one.id).toEqual([]);
            complaints = [];
          });
      });
  });
