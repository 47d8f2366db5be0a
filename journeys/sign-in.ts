import { Page, expect } from '@playwright/test';

export const ACCESS_CODE = 'NORTHLAKE';
export const PASSWORD = 'maple-harbor-27';
export const USER = 'maya.lindqvist';

/** Types the company's code on the first page that a new user sees. */
export async function enterAccessCode(page: Page, code = ACCESS_CODE): Promise<void> {
  await page.getByRole('textbox').fill(code);
  await page.getByRole('button', { name: /continue|continuer/i }).click();
}

/** Fills the identity service's own form. */
export async function fillIdentityForm(page: Page, user = USER, password = PASSWORD): Promise<void> {
  await page.locator('[name=username]').fill(user);
  await page.locator('[name=password]').fill(password);
  await page.getByRole('button').click();
}

/** From empty storage to the home page. */
export async function signIn(page: Page, { code = ACCESS_CODE, user = USER } = {}): Promise<void> {
  await page.goto('/');
  await enterAccessCode(page, code);
  await page.getByRole('button', { name: /^(sign in|ouvrir une session)$/i }).click();
  await page.waitForURL(/authorize/);
  await fillIdentityForm(page, user);
  await expect(page).toHaveURL(/\/home/);
}
