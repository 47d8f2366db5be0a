import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const home = (page: Page) => page.getByRole('heading', { name: /Maya/ });

test('a session outlives the run, and its tokens lie only in secure storage', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await page.reload();
  await expect(home(page)).toBeVisible();

  await page.goto('/');
  await expect(page).toHaveURL(/\/home$/);
  const readable = await page.evaluate(() => {
    const { orvoState } = window as unknown as { orvoState: () => unknown };
    return JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie, orvoState()]);
  });
  expect(readable).toContain('NORTHLAKE');
  expect(readable).not.toMatch(/eyJ[\w-]+\./);
  expect(await standIn.journal(/\/token$/)).toHaveLength(1);
});

test('the app starts with every peer out of reach', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await standIn.fault({ drop: true });
  await page.reload();
  await expect(page).toHaveURL(/\/home$/);
  await expect(page.locator('pxa-tab-bar')).toBeVisible();
});

test('a gateway that hangs does not keep the home page back', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await standIn.fault({ service: 'gateway', hang: true });
  await page.reload();
  await expect(page.locator('pxa-tab-bar')).toBeVisible({ timeout: 3_000 });
});

test('a sign-out leaves nothing of the user behind', async ({ page }) => {
  await signIn(page);
  await page.locator('pxa-tab-bar').getByText('Menu').click();
  await page.getByText('Sign out').click();
  await expect(page).toHaveURL(/\/login$/);
  await page.reload();
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  const stored = await page.evaluate(() => localStorage.getItem('orvo-halvo-varlen'));
  expect(JSON.parse(stored!)).toMatchObject({ featureFlags: { postloginLoaded: false } });
});
