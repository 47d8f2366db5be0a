import { FrameLocator, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { enterAccessCode, fillIdentityForm } from './sign-in';

test.use({ viewport: { width: 1100, height: 900 } });

const appIn = (page: Page): FrameLocator => page.frameLocator('iframe');
const frameOf = (page: Page) => page.frames().find((one) => one.url().includes('/zaveruvoz/'))!;

/** What the host has heard and keeps. */
interface Host {
  readonly messages: readonly { action: string; data: { menu: { url: string } } }[];
  readonly stores: { readonly user: ReadonlyMap<string, string> };
}
const inHost = <T>(page: Page, read: (host: Host) => T): Promise<T> =>
  page.evaluate(`(${read})(window.quillonHost)`) as Promise<T>;

/** Inside the host application, which the stand-in plays on the app's own port. */
test('the app starts as the host’s user, follows the host, resets a setting, and forgets all for the next user', async ({
  page,
}) => {
  await page.goto('/host');
  const app = appIn(page);
  const [user, journal] = [page.getByLabel('Signed in'), page.locator('#journal')];
  await user.selectOption('maya.lindqvist');
  await expect(app.getByRole('heading', { name: 'Good morning, Maya' })).toBeVisible();

  await page.getByRole('button', { name: 'Ask for the menu' }).click();
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await expect(app.getByText('$2,429.65').first()).toBeVisible();
  await expect(journal).toContainText(
    '"action":"navigationComplete","data":{"direction":"forward","menu":{"id":"halvo.pay"',
  );

  await page.getByRole('button', { name: 'Settings' }).click();
  await app.getByRole('button', { name: 'Reset settings' }).click();
  const schedule = app.getByRole('checkbox', { name: 'Schedule' });
  const sure = app.getByRole('button', { name: 'Reset', exact: true });
  // the page is still sliding in, and a forced click doesn't wait for it
  await expect(async () => {
    if (!(await schedule.isChecked())) await schedule.click({ force: true });
    await app.locator('pxa-reset-settings-page').getByRole('button', { name: 'Reset settings' }).click();
    await expect(sure).toBeVisible({ timeout: 1_000 });
  }).toPass();
  await sure.click();
  await expect(app.getByText('Your settings were reset.')).toBeVisible();
  await expect(app.getByRole('checkbox')).toHaveCount(2);

  await user.selectOption('priya.nair');
  await expect(app.getByRole('heading', { name: 'Good morning, Priya' })).toBeVisible();
  await page.getByRole('button', { name: 'Ask for the menu' }).click();
  await page.getByRole('button', { name: 'Settings' }).click();
  await app.getByRole('button', { name: 'Reset settings' }).click();
  await expect(app.getByText('There is nothing to reset.')).toBeVisible();
  await expect(app.getByText(/Maya/)).toHaveCount(0);
});

test('whoever signs in inside the host is signed in there after the next start, until they sign out', async ({
  page,
}) => {
  await page.goto('/host');
  const app = appIn(page);
  await app.getByRole('button', { name: 'Next' }).click();
  await app.getByRole('button', { name: 'Skip' }).click();
  await enterAccessCode(app as unknown as Page);
  await app.getByRole('button', { name: 'Sign in' }).click();
  await fillIdentityForm(app as unknown as Page);
  const greeting = app.getByRole('heading', { name: 'Good morning, Maya' });
  await expect(greeting).toBeVisible();
  expect(await frameOf(page).evaluate(() => document.head.dataset['nativeHost'])).toBe('quillon');
  // nothing of it lies beside the host
  expect(await page.evaluate(() => ({ ...localStorage }))).not.toHaveProperty('orvo-halvo-varlen');

  // the app may be gone and there again between two looks
  const loadAgain = () =>
    Promise.all([page.waitForEvent('framenavigated'), page.getByRole('button', { name: 'Load again' }).click()]);
  await loadAgain();
  await expect(greeting).toBeVisible();
  await app.getByText('Menu', { exact: true }).click();
  await app.getByRole('button', { name: 'Sign out' }).click();
  await expect(app.getByRole('button', { name: 'Sign in' })).toBeVisible();
  await settled(page);
  expect(await inHost(page, ({ stores }) => atob(stores.user.get('halvo.shortcuts')!))).toContain('"values":[]');
  await loadAgain();
  await expect(app.getByRole('button', { name: 'Sign in' })).toBeVisible();
});

test('the host loads a page by the address that it got, goes back for the app, and takes no text from a form', async ({
  page,
}) => {
  await page.goto('/host');
  const app = appIn(page);
  const menu = page.locator('#menu');
  await page.getByLabel('Signed in').selectOption('maya.lindqvist');
  const greeting = app.getByRole('heading', { name: 'Good morning, Maya' });
  await expect(greeting).toBeVisible();
  await page.getByRole('button', { name: 'Ask for the menu' }).click();
  await menu.getByRole('button', { name: 'News and information' }).click();
  const news = app.locator('kelq-page').filter({ has: app.getByRole('heading', { name: 'News and information' }) });
  await news.getByRole('button', { name: 'Back' }).click();
  await expect(greeting).toBeVisible();

  await app.locator('pxa-tab-bar').getByText('Pay', { exact: true }).click();
  await expect(app.getByText('$2,429.65').first()).toBeVisible();
  // the page stands there a moment before the host is told of it
  const lastAddress = () =>
    inHost(
      page,
      ({ messages }) => messages.filter(({ action }) => action === 'navigationComplete').at(-1)!.data.menu.url,
    );
  await expect.poll(lastAddress).toMatch(/pay/i);
  const address = await lastAddress();
  await frameOf(page).goto(new URL(address).pathname + new URL(address).search);
  await expect(app.getByText('$2,429.65').first()).toBeVisible();

  await menu.getByRole('button', { name: 'One-on-one meetings' }).click();
  await app.getByRole('button', { name: /^Priya Nair/ }).click();
  await app.getByRole('button', { name: '3 open action items' }).click();
  await app.locator('pxa-my-action-items-with-person-page').getByRole('button', { name: 'Add an action item' }).click();
  const task = app.getByRole('textbox', { name: 'Task' });
  await task.fill('Call the supplier');
  for (const answer of ['Keep editing', 'Close']) {
    await expect(task).toHaveValue('Call the supplier');
    await menu.getByRole('button', { name: 'Inbox' }).click();
    await app.getByRole('alertdialog').getByRole('button', { name: answer }).click();
    await expect(app.getByRole('alertdialog')).toHaveCount(0);
  }
  await expect(task).toHaveCount(0);
  await expect(app.locator('pxa-inbox-page')).toBeVisible();
});

test('notifications and passwords follow the products that the company has', async ({ page }) => {
  await page.goto('/host');
  const app = appIn(page);
  const [user, products] = [page.getByLabel('Signed in'), page.getByLabel('products')];
  const openSetting = async (name: string) => {
    // the app may still be starting, and hear nothing
    await expect(async () => {
      await page.getByRole('button', { name: 'Ask for the menu' }).click();
      await page.getByRole('button', { name: 'Settings' }).click({ timeout: 500 });
    }).toPass();
    await app.getByRole('button', { name }).click();
  };
  await user.selectOption('maya.lindqvist');
  await openSetting('Notifications');
  await expect(app.getByRole('button', { name: /^Announcements\s+All/ })).toBeVisible();
  await app.getByRole('button', { name: /^Feed and chat\s+All/ }).click();
  await expect(page.locator('#opened')).toContainText('/settings/notifications');

  // this one has no gateway that could be asked
  await products.selectOption('meridane');
  await openSetting('Change password');
  await app.getByLabel('Current password').fill('maple-harbor-27');
  await app.getByLabel('New password', { exact: true }).fill('cedar-lantern-81');
  await app.getByLabel('New password again').fill('cedar-lantern-81');
  await app.locator('pxa-change-password').getByRole('button', { name: 'Change password' }).click();
  await expect(app.getByText('Your password was changed.')).toBeVisible();
  await expect(page.locator('#journal')).toContainText('"action":"onMrdnChangePassword"');
});
