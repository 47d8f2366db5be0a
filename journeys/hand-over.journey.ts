import { expect, test } from './fixtures';
import { NativeShell } from './native-shell';
import { enterAccessCode, signIn } from './sign-in';
import { tab } from './tab-bar';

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

test('learning opens in its own app, signed in, or leads to where that can be had', async ({ page, standIn }) => {
  const shell = new NativeShell(page);
  await shell.install({ platform: 'ios', model: 'iPhone15,2' });
  const opened = async () =>
    (await shell.calls('AppLauncher'))
      .filter(({ method }) => method === 'openUrl')
      .map(({ options }) => (options as { url: string }).url);
  await page.goto('/');
  await enterAccessCode(page);
  await shell.emit('App', 'appUrlOpen', { url: await shell.signInAs() });
  await expect(page).toHaveURL(/\/home$/);
  const openLearning = async () => {
    await tab(page, 'Menu').click();
    await page.locator('pxa-side-menu').getByRole('button', { name: 'Learning' }).click();
  };

  await shell.answer({ 'AppLauncher.canOpenUrl': { value: false } });
  await openLearning();
  await expect.poll(opened).toEqual([expect.stringMatching(/^itms-apps:.*\/id\d+/)]);
  await shell.answer({ 'AppLauncher.canOpenUrl': { value: true } });
  await openLearning();
  await expect.poll(opened).toContainEqual(expect.stringMatching(/autoLogin\?token=learning-token-of-.*&academyId=1$/));

  await standIn.fault({ path: '*/schoox/token', status: 500 });
  await openLearning();
  await expect(page.getByRole('alertdialog')).toContainText('learning app can’t be opened');
  expect(await opened()).toHaveLength(2);
});
