import { expect, test } from './fixtures';

test.use({ viewport: { width: 1100, height: 900 } });

/** Inside the host application, which the stand-in plays on the app's own port. */
test('the host gets the app’s menu, and the app stays in the host after a reload', async ({ page }) => {
  await page.goto('/host');
  const app = page.frameLocator('iframe');
  await expect(app.getByRole('textbox')).toBeVisible();
  await page.getByRole('button', { name: 'Ask for the menu' }).click();
  const journal = page.locator('#journal');
  await expect(journal).toContainText('"action":"getMenuItemsResponse"');
  await expect(journal).toContainText('"moduleName":"Orvo Halvo"');

  const frame = page.frames().find((one) => one.url().includes('/zaveruvoz/'))!;
  expect(await frame.evaluate(() => document.head.dataset['nativeHost'])).toBe('quillon');
  await frame.evaluate(() => {
    document.body.classList.add('before');
    location.reload();
  });
  await expect(app.locator('body:not(.before)').getByRole('textbox')).toBeVisible();
  await expect(app.locator('head')).toHaveAttribute('data-native-host', 'quillon');
});
