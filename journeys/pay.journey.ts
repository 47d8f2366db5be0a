import { Locator, Page } from '@playwright/test';
import { passTime, passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { NativeShell } from './native-shell';
import { LOAD_FAILED, NO_PAY, cards, hub, list, statement } from './pay-pages';
import { settled } from './settled';
import { signIn } from './sign-in';
import { tab } from './tab-bar';
import { pullDown, spread, swipeLeft, swipeRight } from './touch';

const DAY = 24 * 3600 * 1000;

const SUMMARY = /\/pay-summary$/;
const PAGES = /\/pay-statements$/;

const nextPay = (page: Page, date: string) => hub(page).locator('pxa-next-regular-pay').getByText(date);
const panel = (page: Page) => statement(page).getByRole('tabpanel');

/** What the eye reads, line by line. */
const linesOf = async (all: Locator) => (await all.allInnerTexts()).map((text) => text.trim().split(/\s*\n\s*/));

test('the hub shows the next pay and the five newest statements, and asks only once', async ({ page, standIn }) => {
  await signIn(page);
  await tab(page, 'Pay').click();
  await expect(nextPay(page, 'Mar 31, 2024')).toBeVisible();
  await expect(cards(page)).toHaveCount(5);
  expect(await linesOf(cards(page))).toEqual([
    ['Mar 15, 2024', '$2,429.65', '86.67 hours', 'Notes on this pay: 2'],
    ['Feb 29, 2024', '$2,429.65', '86.67 hours'],
    ['Feb 15, 2024', '$2,429.65', '86.67 hours'],
    ['Feb 9, 2024', '$850.00'],
    ['Jan 31, 2024', '$2,429.65', '86.67 hours'],
  ]);
  const asked = async () => (await standIn.journal(/\/pay-s/)).map(({ path }) => path.split('/').at(-1)).sort();
  const once = ['P20240131', 'P20240209', 'P20240215', 'P20240229', 'P20240315', 'pay-summary'];
  expect(await asked()).toEqual(once);

  await tab(page, 'Home').click();
  await expect(page).toHaveURL(/\/home$/);
  await tab(page, 'Pay').click();
  await expect(cards(page).first()).toBeVisible();
  expect(await asked()).toEqual(once);
});

test('an app that stays open learns of new pay when it comes to the front', async ({ page, standIn }) => {
  await signIn(page, { at: '/pay' });
  await expect(nextPay(page, 'Mar 31, 2024')).toBeVisible();
  await passTime(page, standIn, 14 * DAY);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(nextPay(page, 'Apr 15, 2024')).toBeVisible();
  await expect(cards(page).first()).toContainText('Mar 31, 2024');
});

test('a statement that doesn’t exist is asked for once, and isn’t blamed on the connection', async ({
  page,
  standIn,
}) => {
  for (const address of ['C1/P19990101', 'C2/P20240315']) {
    await signIn(page, { at: `/pay/statements/${address}` });
    await expect(statement(page).getByRole('alert')).toBeVisible();
    await expect(statement(page).getByRole('button', { name: 'Try again' })).toHaveCount(0);
    expect(await standIn.journal(new RegExp(`/pay-s.*${address.slice(3)}$`))).toHaveLength(1);
  }
});

test('pulling the hub down brings the newest pay, also after a failure', async ({ page, standIn }) => {
  await signIn(page);
  await tab(page, 'Pay').click();
  await expect(cards(page)).toHaveCount(5);
  await standIn.send('POST', '/clock', { advanceMs: 14 * DAY });
  await standIn.fault({ path: '*/pay-summary', status: 500 });
  await pullDown(hub(page));
  await passTimeUntil(page, LOAD_FAILED);
  await expect(cards(page)).toHaveCount(5);
  await expect(hub(page).locator('ion-refresher')).not.toHaveClass(/refresher-active/);

  await standIn.repair();
  await pullDown(hub(page));
  await expect(nextPay(page, 'Apr 15, 2024')).toBeVisible();
  await expect(cards(page).first()).toContainText('Mar 31, 2024');
  expect((await standIn.journal(SUMMARY)).at(-1)?.headers['cache-control']).toBe('no-cache');
});

for (const [what, path, address, content] of [
  ['the list', '/myself/pay-statements', '/pay/statements', 'Mar 15, 2024'],
  ['a statement', '/pay-statements/P20240315', '/pay/statements/C1/P20240315', '$3,600.00'],
] as const)
  test(`pulling ${what} down asks the server again, and keeps what is there when that fails`, async ({
    page,
    standIn,
  }) => {
    const shown = page.locator('pxa-pay-statements, pxa-pay-statement-details');
    const fresh = async () =>
      (await standIn.journal()).filter(
        (request) =>
          request.path.endsWith(path) && request.status === 200 && request.headers['cache-control'] === 'no-cache',
      );
    await signIn(page, { at: address });
    await expect(shown).toContainText(content);
    await standIn.fault({ path: `*${path}`, status: 500 });
    await pullDown(shown);
    await passTimeUntil(page, /^We couldn’t load/);
    await expect(shown).toContainText(content);
    await expect(shown.locator('ion-refresher')).not.toHaveClass(/refresher-active/);

    await standIn.repair();
    await pullDown(shown);
    await expect.poll(fresh).toHaveLength(1);
    await expect(shown.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
  });

test('all 66 statements come as the user scrolls, also when an old one was opened by a link first', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/pay/statements/C1/P20210715' });
  await expect(statement(page).getByRole('heading', { name: '$2,429.65' })).toBeVisible();
  await statement(page).getByRole('button', { name: 'Back' }).click();
  await hub(page).getByRole('button', { name: 'View all pay statements' }).click();

  const rows = list(page).locator('li');
  const pages = async () => (await standIn.journal(PAGES)).map(({ query }) => query['page']);
  await expect(rows.nth(29)).toBeAttached();
  await settled(page);
  expect(await pages()).toEqual(['1']);
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(rows).toHaveCount(66, { timeout: 500 });
  }).toPass();
  expect(await pages()).toEqual(['1', '2', '3']);

  const dates = (await rows.allTextContents()).map((row) => Date.parse(/[A-Z][a-z]{2} \d+, \d{4}/.exec(row)![0]));
  expect(dates).toEqual([...new Set(dates)].sort((a, b) => b - a));
  expect(await list(page).getByRole('heading', { level: 2 }).allTextContents()).toEqual([
    '2024',
    '2023',
    '2022',
    '2021',
  ]);
  await expect(rows.filter({ hasText: '$850.00' })).toHaveText(
    /^\s*\$850\.00\s*Feb 9, 2024\s*Northlake Foods Canada Ltd\.\s*$/,
  );
});

const THIS_PAY = `
  Notes on this pay: 2 | View
  $2,429.65 | Net pay | $790.85 | Taxes | 86.67 hours | Total
  Earnings | Regular pay | $3,600.00
  Deductions | 401(k) | $216.00 | Medical | $145.00 | Dental | $18.50
  Taxes | Federal income tax | $368.55 | Social Security | $213.06 | Medicare | $49.83 | State income tax | $159.41
  Direct Deposit | Savings 4410 | $500.00 | Checking 2207 | $1,929.65
  Time Off Balances | Vacation | 49 hours | Sick leave | 15 hours | Wellness credit | $62.50`;
const YEAR_TO_DATE = `
  Notes on this pay: 2 | View
  $12,148.25 | Net pay | $3,954.25 | Taxes | 433.35 hours | Total
  Earnings | Regular pay | $18,000.00
  Deductions | 401(k) | $1,080.00 | Medical | $725.00 | Dental | $92.50
  Taxes | Federal income tax | $1,842.75 | Social Security | $1,065.30 | Medicare | $249.15 | State income tax | $797.05
  Direct Deposit | Savings 4410 | $2,500.00 | Checking 2207 | $9,648.25
  Time Off Balances | Vacation | 49 hours | Sick leave | 15 hours | Wellness credit | $62.50`;

test('a statement tells this pay from the year to date, by tap and by swipe', async ({ page }) => {
  const figures = async () => (await linesOf(panel(page))).flat();
  const listed = (text: string) => text.trim().split(/ \| |\n */);
  await signIn(page, { at: '/pay/statements/C1/P20240315' });
  await expect.poll(figures).toEqual(listed(THIS_PAY));
  await expect(page).toHaveTitle('Mar 15, 2024 | Pay statement | Orvo Halvo');

  await statement(page).getByRole('tab', { name: 'Year to date' }).click();
  await expect.poll(figures).toEqual(listed(YEAR_TO_DATE));
  // a finger that comes while the panels still move only stops them
  const swipeTo = (name: string, swipe: typeof swipeLeft) =>
    expect(async () => {
      await swipe(panel(page));
      await expect(statement(page).getByRole('tab', { name, selected: true })).toBeVisible({ timeout: 2_000 });
    }).toPass();
  await swipeTo('This pay', swipeRight);
  await expect.poll(figures).toEqual(listed(THIS_PAY));
  await swipeTo('Year to date', swipeLeft);
  await expect.poll(figures).toEqual(listed(YEAR_TO_DATE));
});

test('a statement is there to its last line, also when a part of it comes late', async ({ page }) => {
  await signIn(page, { at: '/pay/statements/C1/P20240315' });
  const lastLine = panel(page).getByText('Wellness credit');
  await expect(lastLine).toBeVisible();
  await panel(page).evaluate((content) =>
    content.prepend(Object.assign(document.createElement('hr'), { style: 'margin: 5rem' })),
  );
  await expect(async () => {
    await statement(page)
      .locator('ion-content')
      .evaluate((content) => (content as HTMLElement & { scrollToBottom(): Promise<void> }).scrollToBottom());
    await expect(lastLine).toBeInViewport({ ratio: 1, timeout: 500 });
  }).toPass();
});

test('a statement’s PDF fits the width, also when the phone is turned, zooms with two fingers, and opens again', async ({
  page,
}) => {
  await page.addInitScript(() => {
    const { fillText } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
      document.documentElement.dataset['drawn'] += text;
      fillText.call(this, text, ...place);
    };
  });
  const drawn = page.locator('html');
  const modal = page.locator('ion-modal');
  const sheet = modal.locator('canvas').first();
  const width = async () => Math.round((await sheet.boundingBox())!.width);
  await signIn(page, { at: '/pay/statements/C2/P20240209' });

  for (const opening of ['first', 'second']) {
    await statement(page).getByRole('button', { name: 'Open the PDF' }).click();
    await expect(sheet, opening).toBeVisible();
    await expect(drawn).toHaveAttribute('data-drawn', /Net payCAD 850\.00/);
    expect(await width()).toBe(390);
    await page.setViewportSize({ width: 700, height: 390 });
    await expect.poll(width).toBe(700);
    await page.setViewportSize({ width: 390, height: 844 });
    await expect.poll(width).toBe(390);
    await spread(modal.locator('pxa-pdf-viewer'), 2);
    await expect.poll(width).toBeGreaterThan(700);
    await modal.getByRole('button', { name: 'Close' }).click();
    await expect(modal).toHaveCount(0);
    await drawn.evaluate((root) => (root.dataset['drawn'] = ''));
  }

  await statement(page).getByRole('button', { name: 'Open the PDF' }).click();
  await expect(sheet).toBeVisible();
  await page.goBack();
  await expect(modal).toHaveCount(0);
  await expect(page).toHaveURL(/P20240209$/);
  await statement(page).getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/\/pay$/);
});

test('a PDF that is slow to open doesn’t open over the next statement, which has its own', async ({
  page,
  context,
}) => {
  let deliver = () => {};
  const delivered = new Promise<void>((resolve) => (deliver = resolve));
  const openPdf = () => statement(page).getByRole('button', { name: 'Open the PDF' }).click();
  await signIn(page);
  await tab(page, 'Pay').click();
  await cards(page).nth(0).click();
  await expect(panel(page)).toContainText('$3,600.00');
  await context.route('**/*.js', (route) => delivered.then(() => route.continue()));
  await openPdf();
  await page.goBack();
  await cards(page).nth(3).click();
  await expect(page).toHaveURL(/P20240209$/);
  await openPdf();
  deliver();
  await expect(page.locator('ion-modal canvas').first()).toContainText('CAD 850.00');
  await expect(page.locator('ion-modal')).toHaveCount(1);
});

test('in the native shell a PDF can be shared, and isn’t empty', async ({ page }) => {
  const shell = new NativeShell(page);
  await shell.install({ platform: 'android', model: 'Pixel 7' });
  await shell.emit('App', 'appUrlOpen', { url: await shell.signInOutside() });
  await expect(page).toHaveURL(/\/home$/);
  await tab(page, 'Pay').click();
  await cards(page).first().click();
  await statement(page).getByRole('button', { name: 'Open the PDF' }).click();
  await expect(page.locator('ion-modal canvas').first()).toBeVisible();
  await page.getByRole('button', { name: 'Share' }).click();

  await expect.poll(() => shell.calls('Share')).toHaveLength(1);
  const [files, [shared]] = await Promise.all([shell.calls('Filesystem'), shell.calls('Share')]);
  const written = files.find(({ method }) => method === 'writeFile');
  const { path, data } = written!.options as Record<string, string>;
  expect(path).toBe('handed-out/Mar 15, 2024-Pay statement.pdf');
  expect(Buffer.from(data!, 'base64').toString('latin1')).toMatch(/^%PDF-[^]*USD 2,429\.65[^]*%%EOF\s*$/);
  expect(shared!.options).toEqual({ files: [`file:///cache/${path}`] });
});

test('the notes on a pay run no scripts, and their links lead out of the app', async ({ page }) => {
  await page.addInitScript(() => {
    window.open = (url) => {
      document.documentElement.dataset['opened'] = String(url);
      return null;
    };
  });
  const notes = page.locator('pxa-pay-insights-modal');
  await signIn(page, { at: '/pay/statements/C1/P20240315' });
  const view = statement(page).getByText('View', { exact: true }).first();
  // a click on what isn't in view yet would scroll the panels aside
  await expect(view).toBeInViewport();
  await view.click();
  await notes.getByRole('link', { name: 'See what the company adds' }).click();
  await expect(page.locator('html')).toHaveAttribute('data-opened', 'https://www.northlake.example/retirement');
  await expect(notes.getByRole('link', { name: 'the payroll office' })).toHaveAttribute('href', /^mailto:/);
  await expect(notes.locator('script')).toHaveCount(0);
  await expect(page).toHaveTitle('Mar 15, 2024 | Pay statement | Orvo Halvo');
});

test('who has no pay yet is told so, once that is known', async ({ page }) => {
  await signIn(page, { user: 'chloe.tremblay' });
  await tab(page, 'Pay').click();
  await expect(hub(page).getByText(NO_PAY)).toBeVisible();
  await expect(hub(page).getByRole('button', { name: 'View all pay statements' })).toHaveCount(0);
});

test('pay is read by keyboard alone', async ({ page }) => {
  const tabTo = (element: Locator) =>
    expect(async () => {
      await page.keyboard.press('Tab');
      await expect(element).toBeFocused({ timeout: 100 });
    }).toPass({ intervals: [0] });
  await signIn(page, { at: '/pay' });
  await expect(cards(page)).toHaveCount(5);
  await tabTo(cards(page).nth(1));
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/P20240229$/);

  await tabTo(statement(page).getByRole('tab', { name: 'This pay' }));
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await expect(panel(page)).toContainText('$9,718.60');
  await tabTo(panel(page));

  const pdf = statement(page).getByRole('button', { name: 'Open the PDF' });
  await pdf.press('Enter');
  await expect(page.locator('ion-modal').getByRole('heading', { name: 'Pay statement' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(pdf).toBeFocused();
  await statement(page).getByRole('button', { name: 'Back' }).press('Enter');
  await expect(page).toHaveURL(/\/pay$/);
});

test.describe('in French', () => {
  test.use({ locale: 'fr-CA' });

  test('money, hours and days are written as people write them there', async ({ page }) => {
    await signIn(page);
    await tab(page, 'Paie').click();
    await expect(nextPay(page, '31 mars 2024')).toBeVisible();
    await expect(cards(page)).toHaveCount(5);
    const written = (await linesOf(cards(page))).map((lines) => lines.map((line) => line.replace(/\s/g, ' ')));
    expect([written[0], written[3]]).toEqual([
      ['15 mars 2024', '2 429,65 $ US', '86,67 heures', 'Notes sur cette paie : 2'],
      ['9 févr. 2024', '850,00 $'],
    ]);
    await cards(page).first().click();
    await expect(page).toHaveTitle('15 mars 2024 | Relevé de paie | Orvo Halvo');
    await expect(panel(page).getByRole('heading').first()).toHaveText('Gains');
  });

  test('the ring has its texts also when these come after the figures, and whole on a small phone', async ({
    page,
  }) => {
    await page.setViewportSize({ width: 320, height: 568 });
    await signIn(page);
    const ring = hub(page).locator('pxa-pay-summary-chart .slide').first();
    await page.route('**/translations/fr-CA.json', async (route) => {
      await ring.waitFor();
      await route.continue();
    });
    await page.goto('/pay');
    await expect(ring).toContainText('Dernière paie');
    await expect(ring).toContainText('Paie nette');
    await page
      .getByRole('button', { name: /^Cumul/ })
      .first()
      .click();
    await expect(hub(page).locator('text', { hasText: /^12.148,25/ })).toBeInViewport({ ratio: 0.99 });
  });
});
