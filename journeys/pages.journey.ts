// the page tables are part of an Angular application
import '@angular/compiler';
import { readFileSync } from 'node:fs';
import { Page } from '@playwright/test';
import type axe from 'axe-core';
import { pageGroups } from '../src/app/core/pages/app-area';
import { groupBy } from '../src/app/core/lists/group-by';
import type { PageMetadata } from '../src/app/core/pages/page-metadata';
import { areas } from '../src/app/shell/start-up/areas';
import { cutOff, setTextSize } from './cut-off';
import { expect, test } from './fixtures';
import { PAGE_EXAMPLES } from './page-examples';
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

/** Elements whose description didn't come with the page: they stay empty. */
const undefinedElements = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const found = new Set<string>();
    const lookThrough = (root: ParentNode): void => {
      for (const element of root.querySelectorAll('*')) {
        if (element.localName.startsWith('orvo-') && !element.matches(':defined')) found.add(element.localName);
        if (element.shadowRoot) lookThrough(element.shadowRoot);
      }
    };
    lookThrough(document);
    return [...found];
  });

/** As if the address had been typed, but without a new start of the app: the page has no other beneath it. */
const openAddress = async (page: Page, address: string): Promise<void> => {
  await page.evaluate((to) => {
    if (location.pathname + location.search === to) return;
    // that of the page before would do for one that has none
    document.title = '';
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
  // the router writes it there once it has arrived
  await page.waitForFunction(() => history.state?.navigationId);
};

/** Looks at the page on every screen, and leaves it on each. */
const tryPage = async (page: Page, { id, route }: PageMetadata, standIn: StandIn): Promise<void> => {
  const example = PAGE_EXAMPLES[id];
  if (!example) throw new Error(`${id} has no example in journeys/page-examples.ts`);
  const { params = {}, inboxItem, answer, shows, title = BRANDED } = example;
  const query = inboxItem ? standIn.inboxQuery(inboxItem) : example.query;
  const path = `/${route.replace(/:(\w+)/g, (_, name: string) => params[name]!)}`;
  // a detail may stand beside the page
  const isShown = (url: URL) => url.pathname.split('(')[0] === (example.leadsTo ?? path);

  // a detail that stood beside its page on a wide screen stays in the document
  await page.setViewportSize({ width: WIDTHS[0]!, height: 844 });
  await openAddress(page, query ? `${path}?${query}` : path);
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

      if (id === 'HomePage') return;
      if (example.isRoot) {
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

/** Nobody has a right to a page that is still to come. */
const pagesToOpen = areas
  .flatMap(pageGroups)
  .flatMap(({ pages }) => pages)
  .filter(({ featureFlags }) => featureFlags?.hasAny?.length !== 0);
const walks = [...groupBy(pagesToOpen, ({ id }) => PAGE_EXAMPLES[id]?.user)].flatMap(([user, pages]) =>
  Array.from({ length: Math.ceil(pages.length / PAGES_EACH) }, (_, walk) => ({
    user,
    pages: pages.slice(walk * PAGES_EACH, (walk + 1) * PAGES_EACH),
  })),
);

for (const locale of ['en-US', 'fr-CA'])
  test.describe(`in ${locale}`, () => {
    // pages that slide in take a third of the time
    test.use({ locale, contextOptions: { reducedMotion: 'reduce' } });

    for (const { user, pages } of walks)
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
