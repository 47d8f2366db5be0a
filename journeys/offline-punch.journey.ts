import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

/** What the device reports; its app comes from the device itself, so scripts are there without a connection. */
const report = (page: Page, connection: 'online' | 'offline') =>
  page.evaluate((now) => {
    localStorage.setItem('device:connection', now);
    window.dispatchEvent(new Event(now));
  }, connection);

test('punches without a connection wait on the device and go up once; what the server refuses stays', async ({
  page,
  standIn,
}) => {
  await page.addInitScript(() => {
    if (localStorage.getItem('developmentPunchStore') === null) localStorage.setItem('developmentPunchStore', '{}');
    const isOnline = () => localStorage.getItem('device:connection') !== 'offline';
    Object.defineProperty(navigator, 'onLine', { get: isOnline });
  });
  await signIn(page, { user: 'tomas.rivera', at: '/time/clock' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const link = (count: number) => page.getByRole('button', { name: `View offline punches (${count})` });
  await expect(link(0)).toBeVisible();

  const punchOffline = async () => {
    await report(page, 'offline');
    await page.locator('.notice').getByRole('button', { name: 'Offline punch' }).click();
    const modal = page.locator('ion-modal');
    await modal.getByRole('button', { name: 'Punch', exact: true }).click();
    await expect(modal.getByText('1 punch waits for a connection')).toBeVisible();
    await modal.getByRole('button', { name: 'Close' }).click();
    await expect(modal).toHaveCount(0);
    await expect(link(1)).toBeVisible();
  };
  await punchOffline();
  await page.reload();
  await expect(link(1)).toBeVisible();
  const uploads = () => standIn.journal(/offlinesync$/);
  expect(await uploads()).toHaveLength(0);
  await report(page, 'online');
  await expect(page.getByText('Your offline punches were sent.')).toBeVisible();
  await expect(link(0)).toBeVisible();
  expect(await uploads()).toHaveLength(1);

  await punchOffline();
  await standIn.send('POST', '/settings', { workforceApp: 'refuses a punch' });
  await report(page, 'online');
  await expect(page.locator('ion-alert').getByText(/weren’t accepted/)).toBeVisible();
  await page.locator('ion-alert').getByRole('button').click();
  await expect(link(1)).toBeVisible();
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
