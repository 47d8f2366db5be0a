import { cutOff, setTextSize } from './cut-off';
import { expect, test } from './fixtures';
import { list, statement } from './pay-pages';
import { signIn } from './sign-in';

test('who comes back goes on at the row that was opened', async ({ page }) => {
  await signIn(page);
  await page.goto('/pay/statements');
  const row = list(page).getByRole('button', { name: 'Feb 29, 2024' });
  await row.click();
  await expect(statement(page).getByRole('heading', { level: 1 })).toBeFocused();
  await page.goBack();
  await expect(row).toBeFocused();
});

test('a sheet is as high as its content: from below on a phone, in the middle of a larger screen', async ({ page }) => {
  await signIn(page);
  await page.goto('/pay/statements/C1/P20240315');
  await statement(page).getByRole('button', { name: 'View' }).click();
  const sheet = page.locator('ion-modal .ion-page');
  const place = async () => {
    const { x, y, width, height } = (await sheet.boundingBox())!;
    const { width: screen, height: below } = page.viewportSize()!;
    return [x, screen - x - width, y > 300 && height > 100, Math.round(below - y - height) > 100];
  };
  // it is in the document before it is on the screen
  await expect(sheet).toBeVisible();
  await expect.poll(place).toEqual([0, 0, true, false]);
  await setTextSize(page, '200%');
  await expect.poll(() => cutOff(page)).toEqual([]);
  await setTextSize(page, '');
  await page.setViewportSize({ width: 1024, height: 1000 });
  await expect.poll(place).toEqual([224, 224, true, true]);
});

test.describe('in a language with longer words', () => {
  test.use({ locale: 'fr-CA' });
  test('an action makes room for the words of the title when letters are large', async ({ page }) => {
    await signIn(page, {
      at: '/team-news/tasks/new?teamNewsId=1003110&suggestedTaskId=1&eeid=100311&employeeName=Priya',
    });
    const title = page.getByRole('heading', { name: 'Nouvelle tâche' });
    const save = page.getByRole('button', { name: 'Enregistrer' });
    const isBelow = async () => {
      const [above, below] = [await title.boundingBox(), await save.boundingBox()];
      return !!above && !!below && below.y >= above.y + above.height;
    };
    await expect(save).toBeVisible();
    expect(await isBelow()).toBe(false);
    await setTextSize(page, '200%');
    await expect.poll(isBelow).toBe(true);
  });

  test('an amount as the title stays in one line when letters are large', async ({ page }) => {
    await signIn(page, { at: '/pay/statements/C1/P20240315' });
    const amount = page.getByRole('heading', { level: 1, name: /^2.429,65.\$.US$/ }).locator('span');
    await expect(amount).toBeVisible();
    await setTextSize(page, '200%');
    await expect.poll(() => amount.evaluate((text) => text.getClientRects().length)).toBe(1);
  });
});
