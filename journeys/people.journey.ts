import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('a manager opens somebody of the team, and finds a colleague whose profile is not for everybody', async ({
  page,
}) => {
  await signIn(page);
  await page.goto('/team');
  await page.locator('pxa-team-tab').getByRole('button', { name: 'People: 4' }).click();
  await page.locator('pxa-team-members').getByRole('button', { name: 'Priya Nair' }).click();
  const hub = page.locator('pxa-person-hub-page');
  await expect(hub.getByRole('heading', { name: 'Priya Nair' })).toBeVisible();
  await expect(hub).toContainText('(206) 555-0311 Ext. 311');

  await page.goto('/directory');
  const directory = page.locator('pxa-directory-page');
  await directory.getByRole('searchbox').fill('hale');
  await expect(directory.locator('pxa-employee-list-item')).toHaveCount(1);
  await directory.getByRole('button', { name: 'Victor Hale' }).click();
  await expect(page.getByText('You don’t have permission to view this person.')).toBeVisible();
});
