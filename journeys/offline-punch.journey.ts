import { Page } from '@playwright/test';
import { passTime, passTimeAlone } from './clock';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';
import { tab } from './tab-bar';

/** What the device reports; its app comes from the device itself, so scripts are there without a connection. */
const report = (page: Page, connection: 'online' | 'offline') =>
  page.evaluate((now) => {
    localStorage.setItem('device:connection', now);
    window.dispatchEvent(new Event(now));
  }, connection);

const link = (page: Page, count: number) => page.getByRole('button', { name: `View offline punches (${count})` });

async function openClock(page: Page): Promise<void> {
  await page.addInitScript(() => {
    if (localStorage.getItem('developmentPunchStore') === null) localStorage.setItem('developmentPunchStore', '{}');
    const isOnline = () => localStorage.getItem('device:connection') !== 'offline';
    Object.defineProperty(navigator, 'onLine', { get: isOnline });
  });
  await signIn(page, { user: 'tomas.rivera', at: '/time/clock' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  await expect(link(page, 0)).toBeVisible();
}

async function punchOffline(page: Page): Promise<void> {
  await report(page, 'offline');
  await page.locator('.notice').getByRole('button', { name: 'Offline punch' }).click();
  const modal = page.locator('ion-modal');
  const deduction = modal.getByRole('checkbox', { name: 'Cancel the meal deduction' });
  await deduction.click();
  await modal.getByRole('button', { name: 'Punch', exact: true }).click();
  await expect(modal.getByText('1 punch waits for a connection')).toBeVisible();
  // it isn't that of the next punch
  await expect(deduction).not.toBeChecked();
  await modal.getByRole('button', { name: 'Close' }).click();
  await expect(modal).toHaveCount(0);
  await expect(link(page, 1)).toBeVisible();
}

test('punches without a connection wait on the device and go up once; what the server refuses stays', async ({
  page,
  standIn,
}) => {
  await openClock(page);
  await punchOffline(page);
  await page.reload();
  await expect(link(page, 1)).toBeVisible();
  const uploads = () => standIn.journal(/offlinesync$/);
  expect(await uploads()).toHaveLength(0);
  await report(page, 'online');
  await expect(page.getByText('Your offline punches were sent.')).toBeVisible();
  await expect(link(page, 0)).toBeVisible();
  expect(await uploads()).toHaveLength(1);

  await punchOffline(page);
  await standIn.send('POST', '/settings', { workforceApp: 'refuses a punch' });
  await report(page, 'online');
  await expect(page.locator('ion-alert').getByText(/weren’t accepted.* Mar 18, 2024 9:0/)).toBeVisible();
  await page.locator('ion-alert').getByRole('button').click();
  await page.reload();
  await link(page, 1).click();
  await expect(page.getByText(/Not accepted.* Mar 18, 2024 9:0/)).toBeVisible();
  await settled(page);
  expect(await uploads()).toHaveLength(2);
});

test('a kept punch goes up after the sign-in was renewed, and again when the answer is lost; it counts once', async ({
  page,
  standIn,
}) => {
  await openClock(page);
  // the last sign of life of the first half minute makes the next one wait as well
  await page.clock.fastForward(31_000);
  await passTime(page, standIn, 75 * 60_000);
  const signIns = () => standIn.journal(/mobileapp\/login$/);
  await tab(page, 'Pay').click();
  await expect.poll(signIns).toHaveLength(2);
  await page.goBack();
  await punchOffline(page);

  await standIn.fault({ service: 'workforce', path: '*/offlinesync', drop: true, times: 1 });
  await report(page, 'online');
  const uploads = () => standIn.journal(/offlinesync$/);
  await expect.poll(uploads).toHaveLength(1);
  await report(page, 'offline');
  await report(page, 'online');
  await expect(link(page, 0)).toBeVisible();
  expect(await uploads()).toHaveLength(2);
  await page.goto('/qarn/timestamp');
  const punches = page.frameLocator('pxa-qarn-app-container iframe').getByRole('listitem');
  await expect(punches).toHaveText([/\(offline\)$/]);
});

test('whoever punched in without a connection can punch out hours later; with one, the silence counts once all is sent', async ({
  page,
  standIn,
}) => {
  await openClock(page);
  await punchOffline(page);
  await passTimeAlone(page, standIn, 4 * 3_600_000);
  await expect(page.locator('.notice').getByRole('button', { name: 'Offline punch' })).toBeVisible();
  await report(page, 'online');
  await expect(page).toHaveURL(/\/login$/);
  expect(await standIn.journal(/offlinesync$/)).toHaveLength(1);
});

test('the device’s plug-ins are tried by hand on a page of their own', async ({ page }) => {
  const told: string[] = [];
  page.on('dialog', (dialog) => {
    told.push(dialog.message());
    void dialog.accept();
  });
  await page.addInitScript(() => {
    if (localStorage.getItem('developmentPunchStore') === null) localStorage.setItem('developmentPunchStore', '{}');
  });
  await page.route('**/build-info.json', (route) => route.fulfill({ json: { automation: true } }));
  await page.goto('/pluginRunner.html');
  await expect(page).toHaveTitle('WF Meridane');
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('SAVE_OFFLINE_PUNCH');
  expect(told.at(-1)).toContain('no save with ONLINE session');
  await press('Toggle offline');
  await press('Ada One');
  await expect(page.locator('[data-field=user]')).toHaveText('Ada One');
  await press('SAVE_OFFLINE_PUNCH');
  await press('GET_OFFLINE_PUNCHES');
  await expect.poll(() => told.at(-1)).toContain('xfer: p-XFER-Server01-Ada One-1');

  await page.evaluate(() =>
    window.addEventListener('HCM', (event) => {
      document.title += ` ${(event as CustomEvent<{ url: string }>).detail.url}`;
    }),
  );
  await page.frameLocator('#iframeWebview').getByRole('button', { name: 'PDF Post Message' }).click();
  await expect(page).toHaveTitle(/^WF Meridane \S+$/);
  const sample = await page.request.get((await page.title()).split(' ').at(-1)!);
  expect(sample.headers()['content-type']).toBe('application/pdf');
});
