import { Page, expect } from '@playwright/test';
import { PASSWORD } from '../stand-in/demo-users';
import { TODAY } from './clock';
import { settled } from './settled';
import { StandIn } from './stand-in';
import { StoredSession, readSession, writeSession } from './stored-session';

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

/** From empty storage through all pages of the sign-in to the home page: for walks that are about signing in. */
export async function signInByHand(page: Page, { code = ACCESS_CODE, user = USER } = {}): Promise<void> {
  await page.goto('/');
  await enterAccessCode(page, code);
  await signInButton(page).click();
  await page.waitForURL(/authorize/);
  await fillIdentityForm(page, user);
  await expect(page).toHaveURL(/\/home/);
}

/** What a sign-in leaves in the storage, by company and user. Every process has peers of its own, and so its sessions. */
const sessions = new Map<string, Promise<StoredSession>>();

/**
 * Opens the app at the address for somebody who signed in before. The first walk of a process signs in by hand, the
 * others get what that left behind.
 */
export async function signIn(page: Page, { code = ACCESS_CODE, user = USER, at = '/' } = {}): Promise<void> {
  // of the app's origin, but without the app
  await page.goto('/assets/config/app.config.json');
  const key = `${code} ${user}`;
  if (!sessions.has(key)) sessions.set(key, signInApart(page, { code, user }));
  await writeSession(page, await sessions.get(key)!);
  await page.goto(at);
  if (at === '/') await expect(page).toHaveURL(/\/home/);
}

/** The company wants to know who it is from everybody who signed in longer ago than that. */
export const limitSignIns = (page: Page, seconds: number) =>
  page.route('**/settings/pre-login*', async (route) => {
    const settings = (await (await route.fetch()).json()) as object;
    await route.fulfill({ json: { ...settings, v2HighRiskExpireTime: seconds } });
  });

/** In a browser context of its own, so that the walk finds nothing of it. */
async function signInApart(page: Page, who: { code: string; user: string }): Promise<StoredSession> {
  const context = await page
    .context()
    .browser()!
    .newContext({ baseURL: new URL(page.url()).origin });
  await context.clock.install({ time: TODAY });
  const own = await context.newPage();
  await signInByHand(own, who);
  await settled(own);
  const session = await readSession(own);
  await context.close();
  await StandIn.of(page.url()).clearJournal();
  return session;
}
