import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signInButton } from './sign-in';

test('a recipe’s form is sent to nobody, and plays both answers, without a sign-in', async ({ page, standIn }) => {
  await page.goto('/playground');
  await expect(page.locator('orvo-card')).toHaveText([/Components/, /Features/, /Recipes/]);
  await page.locator('orvo-card[data-automation=card-RecipesPlaygroundPage]').click();
  await page.getByText('Date Picker Form').click();
  await page.getByRole('button', { name: 'Open Modal' }).click();
  const { form, submit } = modalForm(page);
  await submit.click();
  await expect(form.getByText('Required', { exact: true })).toBeVisible();

  const viewer = page.locator('pxa-form-submission-viewer-modal');
  await form.getByRole('textbox', { name: 'Month' }).first().pressSequentially('06092020');
  const send = async () => {
    await submit.click();
    await page.clock.runFor(1_000);
    await expect(page.getByRole('progressbar', { name: 'Sending' })).toBeVisible();
    await expect(viewer).toHaveCount(0);
    await page.clock.runFor(1_100);
    await expect(viewer.locator('pre')).toHaveText('{\n  "color": "2020-06-09"\n}');
  };
  await send();
  await viewer.getByRole('button', { name: 'Error' }).click();
  const dialog = page.locator('ion-alert');
  await expect(dialog).toContainText('Submission Error');
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(form.getByRole('textbox', { name: 'Year' }).first()).toHaveValue('2020');
  await send();
  await viewer.getByRole('button', { name: 'Success' }).click();
  await expect(page.getByText('Tip: Close form and use a toast')).toBeVisible();
  await expect(form).toHaveCount(0);
  expect((await standIn.journal(/^\/api\//)).length).toBe(0);
});

test('every demo opens from its list', async ({ page }) => {
  const complaints: string[] = [];
  page.on('pageerror', (error) => complaints.push(String(error)));
  page.on('console', (message) => {
    if (message.type() === 'error') complaints.push(`${page.url()}: ${message.text()}`);
  });
  await page.goto('/playground');
  const shown = page.locator('ion-router-outlet > .ion-page:not(.ion-page-hidden)');
  const back = shown.locator(':is([data-automation=app-bar-back], .nav-back-button)');
  for (const section of ['Components', 'Features', 'Recipes']) {
    await page.locator(`[data-automation=card-${section}PlaygroundPage]`).click();
    const list = page.locator('pxa-demo-list');
    const entries = list.locator('orvo-list-item');
    await expect(entries.first()).toBeVisible();
    for (const entry of await entries.all()) {
      await entry.click();
      const modal = page.locator('ion-modal pxa-sheet');
      await expect(page.locator('pxa-playground-demo-page ion-content').or(modal)).toBeVisible();
      if (await modal.isVisible()) await modal.locator('[data-automation=app-bar-close]').click();
      else {
        // two while one page slides over the other
        await expect(back).toHaveCount(1);
        await back.click();
      }
      await expect(page.locator('ion-modal, pxa-playground-demo-page')).toHaveCount(0);
    }
    await back.click();
  }
  expect(complaints).toEqual([]);
});

test('an installation without the playground leads to the sign-in', async ({ page }) => {
  await page.route('**/app.config.json', async (route) => {
    const config = (await (await route.fetch()).json()) as object;
    await route.fulfill({ json: { ...config, playground: false } });
  });
  await page.goto('/playground/components');
  await expect(signInButton(page).or(page.getByRole('button', { name: /^Continue/ }))).toBeVisible();
});
