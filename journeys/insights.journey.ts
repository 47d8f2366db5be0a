import { expect, test } from './fixtures';
import { fillIdentityForm, signIn, signInButton } from './sign-in';
import { tab } from './tab-bar';

test('a manager looks at a team, and at the one above it', async ({ page, standIn }) => {
  await signIn(page, { user: 'ruth.castellanos', at: '/team/insights/100112' });
  const team = page.locator('pxa-team-insights-page:not(.ion-page-hidden)');
  await team.getByRole('switch').click();
  await expect
    .poll(async () => (await standIn.journal(/insights\/100112\/insights\//)).at(-1)?.query)
    .toMatchObject({ isDirect: 'true' });

  await page.goto('/team/insights/100130');
  await expect(team.getByRole('heading', { name: 'Leila Haddad' })).toBeVisible();
  await expect(team.getByText(/^The median is \$\d+,\d{3}\.00 a year\.$/)).toBeVisible();
  const bucket = team.locator('[data-automation^=bucket-]').first();
  await expect(bucket.getByRole('button')).toHaveCount(5);
  await team.getByRole('button', { name: 'Show more people' }).first().dblclick();
  await expect.poll(() => bucket.getByRole('button').count()).toBeGreaterThan(5);
  const names = await bucket.getByRole('button').allTextContents();
  expect(new Set(names).size).toBe(names.length);

  await team.getByRole('button', { name: 'Reports to' }).click();
  await page.getByText('Insights of Ruth’s team').click();
  await expect(team.getByRole('heading', { name: 'Ruth Castellanos' })).toBeVisible();
  await page.goBack();
  await expect(team.getByRole('heading', { name: 'Leila Haddad' })).toBeVisible();

  await standIn.fault({ path: '*/insights/*/insights/*', status: 500 });
  await page.reload();
  await expect(team.getByRole('heading', { name: 'Leila Haddad' })).toBeVisible();
  const retry = team.getByRole('button', { name: 'Try again' });
  await expect(retry).toBeVisible();
  await standIn.repair();
  await retry.click();
  await expect(bucket.getByRole('button')).toHaveCount(5);
});

test('whoever signs in while lists of the one before still load sees only what is theirs', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/team/insights/myself' });
  await expect(page.getByRole('heading', { name: 'Maya Lindqvist' })).toBeVisible();
  await standIn.fault({ path: '*/graphql', delay: 4000 });
  await standIn.fault({ path: '*/talent/*', delay: 4000 });
  await page.goto('/feedback-about-me');
  await tab(page, 'Menu').click();
  await page.locator('pxa-side-menu').getByRole('button', { name: 'Sign out' }).click();
  await signInButton(page).click();
  await page.waitForURL(/authorize/);
  await standIn.repair();
  await fillIdentityForm(page, 'priya.nair');
  await expect(page).toHaveURL(/\/home/);

  await page.goto('/feedback-about-me');
  await page.getByRole('button', { name: 'I AGREE' }).click();
  const hub = page.locator('pxa-feedback-about-me-hub');
  await expect(hub.getByText('What Needs Attention')).toBeVisible();
  // she is in Maya's list, not in her own
  await expect(hub.getByText('Priya Nair')).toHaveCount(0);
});
