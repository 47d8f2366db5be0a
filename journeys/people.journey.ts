import { expect, test } from './app-journey';

test('a manager sees the team, opens one of them, and finds a colleague in the directory', async ({ page, signIn }) => {
  await signIn('maya.lindqvist');
  await page.goto('/team');
  const team = page.locator('pxa-team-tab');
  await team.getByRole('button', { name: 'Priya Nair' }).click();
  const hub = page.locator('pxa-person-hub-page');
  await expect(hub.getByRole('heading', { name: 'Priya Nair' })).toBeVisible();
  await expect(hub).toContainText('(206) 555-0311 Ext. 311');

  await page.goto('/directory');
  const directory = page.locator('pxa-directory-page');
  await directory.getByRole('searchbox').fill('hale');
  await directory.getByRole('button', { name: 'Victor Hale' }).click();
  // a colleague whose profile is for his managers alone
  await expect(page.getByText('You don’t have permission to view this person.')).toBeVisible();
});
