import { expect, test } from './fixtures';
import { settled } from './settled';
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
  await directory.getByRole('searchbox', { name: 'Search', exact: true }).fill('hale');
  await expect(directory.locator('pxa-employee-list-item')).toHaveCount(1);
  await directory.getByRole('button', { name: 'Victor Hale' }).click();
  await expect(page.getByText('You don’t have permission to view this person.')).toBeVisible();
});

test('a colleague’s data are not for everybody, and the page says so', async ({ page }) => {
  await signIn(page, { user: 'priya.nair', at: '/person/100245%7CC1/personal' });
  const personal = page.locator('pxa-personal-page');
  await expect(personal).toContainText('You don’t have permission to view this person.');
  await expect(personal).not.toContainText('555-');
});

test('the hub of a team member survives a failure, asks for the rights once, and fills a pane only where there is one', async ({
  page,
  standIn,
}) => {
  await standIn.fault({ path: '*/employees/100318/profile', status: 500 });
  await signIn(page, { at: '/team/members' });
  const person = page.locator('pxa-team-members').getByRole('button', { name: /^Tom\S* Rivera/ });
  await person.click();
  const hub = page.locator('pxa-person-hub-page');
  await page.clock.runFor(8_000);
  await expect(hub).toContainText('We couldn’t load this.');
  await standIn.repair();
  await hub.getByRole('button', { name: 'Try again' }).click();
  const links = hub.locator('pxa-person-hub');
  await expect(links.getByRole('button').first()).toHaveText(/Time off/);
  await expect(hub.locator('pxa-profile')).toContainText('555-0318');
  await settled(page);
  expect(page.url()).not.toContain('split:');

  const rightsAsked = async () =>
    (await standIn.journal(/\/featureflags$/))
      .filter(({ query }) => JSON.stringify(query).includes('100318'))
      .flatMap(({ headers }) => (headers['x-feature-flags'] ?? '').split(','));
  const asked = await rightsAsked();
  expect(asked).toContain('CORE_TEAM_LICENSE_VIEW');
  expect(asked).toEqual([...new Set(asked)]);
  await standIn.clearJournal();
  await hub.getByRole('button', { name: 'Back', exact: true }).click();
  await page.setViewportSize({ width: 1180, height: 820 });
  await person.click();
  await expect(page).toHaveURL(/split:time-off/);
  await expect(page.locator('pxa-time-off-hub')).toContainText('Tom Rivera');
  expect(await rightsAsked()).toEqual([]);
});
