import { FrameLocator, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { enterAccessCode, fillIdentityForm } from './sign-in';

test.use({ viewport: { width: 1100, height: 900 } });

const appIn = (page: Page): FrameLocator => page.frameLocator('iframe');
const frameOf = (page: Page) => page.frames().find((one) => one.url().includes('/zaveruvoz/'))!;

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
  await loadAgain();
  await expect(app.getByRole('button', { name: 'Sign in' })).toBeVisible();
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
