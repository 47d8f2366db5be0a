import { Page, expect } from '@playwright/test';
import { PASSWORD } from '../stand-in/demo-users';

const ACCESS_CODE = 'NORTHLAKE';
const USER = 'maya.lindqvist';

export const signInButton = (page: Page) => page.getByRole('button', { name: /^(Sign in|Ouvrir une session)$/ });

/** Types the company's code on the first page that a new user sees. */
export async function enterAccessCode(page: Page, code = ACCESS_CODE): Promise<void> {
  await page.getByRole('textbox').fill(code);
  await page.getByRole('button', { name: /^Continue/ }).click();
}

/** Fills the identity service's own form. */
export async function fillIdentityForm(page: Page, user = USER): Promise<void> {
  await page.locator('[name=username]').fill(user);
  await page.locator('[name=password]').fill(PASSWORD);
  await page.getByRole('button').click();
}

/** From empty storage to the home page. */
export async function signIn(page: Page, { code = ACCESS_CODE, user = USER } = {}): Promise<void> {
  await page.goto('/');
  await enterAccessCode(page, code);
  await signInButton(page).click();
  await page.waitForURL(/authorize/);
  await fillIdentityForm(page, user);
  await expect(page).toHaveURL(/\/home/);
}
