import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('reports open signed in, once however often they are tapped, or say that they can’t', async ({
  page,
  context,
  standIn,
}) => {
  await signIn(page, { at: '/home' });
  const openReports = async (taps = 1) => {
    await page.locator('pxa-tab-bar').getByText('Menu').click();
    const row = page.locator('pxa-side-menu').getByRole('button', { name: 'Reports' });
    await row.click({ clickCount: taps });
  };
  const opened = context.waitForEvent('page');
  await openReports(2);
  await expect((await opened).getByRole('heading', { name: 'Reports' })).toBeVisible();
  expect(await standIn.journal(/\/cognos\/ssourl$/)).toHaveLength(1);
  expect(context.pages()).toHaveLength(2);

  await standIn.fault({ path: '*/cognos/ssourl', status: 200, body: {} });
  await page.goto('/home');
  await openReports();
  await expect(page.getByRole('alertdialog')).toContainText('report');
  expect(context.pages()).toHaveLength(2);
});
