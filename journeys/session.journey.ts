import { Page } from '@playwright/test';
import { passTime, passTimeAlone, passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { hub, list, statement } from './pay-pages';
import { settled } from './settled';
import { enterAccessCode, fillIdentityForm, limitSignIns, signIn, signInButton, signInByHand } from './sign-in';
import { tab } from './tab-bar';

const DAY = 24 * 3600 * 1000;

/**
 * The greeting carries the first name of the default user, so it shows both that the page is there
 * and whose session it is.
 */
const home = (page: Page) => page.getByRole('heading', { name: /Maya/ });

/** All that a script in the page can find without the key of the secure storage. */
const readable = (page: Page): Promise<string> =>
  page.evaluate(() => {
    const { orvoState } = window as unknown as { orvoState: () => unknown };
    // Spreading the two storages makes plain objects of their entries, which JSON can write out.
    // Cookies marked HttpOnly don't appear in `document.cookie`.
    return JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie, orvoState()]);
  });

/** What the secure storage holds, opened with its key. */
const secured = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    // Makes a promise of an IndexedDB request. Only success settles it, so a request that fails
    // shows up as a test that runs out of time.
    const answer = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await answer(indexedDB.open('orvo-secure-storage'));
    // The app has to have created the stores by now, as a transaction on a missing store throws.
    const all = (store: string) => answer(database.transaction(store).objectStore(store).getAll());
    const [[key], values] = await Promise.all([all('keys'), all('values')]);
    // An open connection would hold up an upgrade or a deletion of the database, so it is closed
    // as soon as the values are read.
    database.close();
    // One key opens all the values, but each was encrypted with its own `iv`, which is stored
    // beside it.
    const texts = values.map(async ({ iv, data }) =>
      new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data)),
    );
    // An empty store gives an empty text, so a check that no token is found also holds when
    // nothing is stored at all.
    return (await Promise.all(texts)).join();
  });
/**
 * Matches the usual beginning of a JSON Web Token, up to its first dot. An opaque token wouldn't
 * be found by it.
 */
const TOKEN = /eyJ[\w-]+\./;

test('a session outlives the run, and its tokens lie only in secure storage', async ({ page, standIn }) => {
  await signInByHand(page);
  await expect(home(page)).toBeVisible();
  await page.reload();
  await expect(home(page)).toBeVisible();

  await page.goto('/');
  await expect(page).toHaveURL(/\/home$/);
  // Finding the company here proves that the helper does read something; otherwise the next check
  // could pass on nothing.
  expect(await readable(page)).toContain('NORTHLAKE');
  expect(await readable(page)).not.toMatch(TOKEN);
  expect(await secured(page)).toMatch(TOKEN);
  // The one request belongs to the sign-in by hand. Neither the reload nor the second start may
  // add another.
  expect(await standIn.journal(/\/token$/)).toHaveLength(1);
});

test('the next day the app starts with every peer out of reach, and goes on when they are back', async ({
  page,
  standIn,
}) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await standIn.cutOff();
  await passTime(page, standIn, DAY);
  await page.reload();
  // The home page has to open from what the device holds, since no peer answers at this point.
  await expect(page).toHaveURL(/\/home$/);
  await tab(page, 'Pay').click();
  await passTimeUntil(page, 'We’re not getting an answer. Check your connection.');
  await standIn.repair();
  await hub(page).getByRole('button', { name: 'Try again' }).first().click();
  await expect(page.getByText('Latest pay').first()).toBeVisible();
});

test('a gateway that hangs does not keep the home page back', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await standIn.fault({ service: 'gateway', hang: true });
  await page.reload();
  // The limit is the point of the test: waiting for the gateway would take longer than these three
  // seconds.
  await expect(page.locator('pxa-tab-bar')).toBeVisible({ timeout: 3_000 });
});

test('an expired access token is renewed once for all requests that wait', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await passTime(page, standIn, DAY);
  await page.reload();
  await expect(home(page)).toBeVisible();
  // An array must match in length too, so this allows exactly one token request. `signIn` leaves
  // none of its own here, unlike `signInByHand`.
  expect(await standIn.journal(/\/token$/)).toMatchObject([{ body: { grant_type: 'refresh_token' }, status: 200 }]);
  // With no 401 at all, the token was renewed before the requests went out and not after one was
  // refused.
  expect((await standIn.journal()).filter(({ status }) => status === 401)).toEqual([]);
});

test('a session is renewed by whatever text the identity service gives for that', async ({ page, standIn }) => {
  // This has to come before the sign-in, which is to receive such a token.
  await standIn.send('POST', '/settings', { opaqueRefreshTokens: true });
  await signInByHand(page);
  await expect(home(page)).toBeVisible();
  await passTime(page, standIn, DAY);
  await tab(page, 'Pay').click();
  await expect(page.getByText('Latest pay').first()).toBeVisible();
});

test('an access token that the gateway refuses is renewed, and nobody notices', async ({ page, standIn }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  // Only the access token is taken back. The refresh token still works, so the session can go on.
  await standIn.send('POST', '/revoke', { user: 'maya.lindqvist', tokens: 'access' });
  await tab(page, 'Pay').click();
  await passTimeUntil(page, 'Latest pay', 200);
  expect(await standIn.journal(/\/token$/)).toHaveLength(1);
});

test('a renewal whose answer is lost is repeated after a few seconds, and nobody notices', async ({
  page,
  standIn,
}) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await passTime(page, standIn, DAY);
  // Only the first renewal hangs, so the repeated one gets its answer.
  await standIn.fault({ path: '*/token', hang: true, times: 1 });
  await tab(page, 'Pay').click();
  // The clock may run on only when the first renewal is under way; otherwise its waiting time
  // wouldn't have begun.
  await expect.poll(() => standIn.journal(/\/token$/)).toHaveLength(1);
  await page.clock.runFor(4_500);
  await expect(page.getByText('Latest pay').first()).toBeVisible();
  expect(await standIn.journal(/\/token$/)).toHaveLength(2);
});

test.describe('in two tabs of one browser', () => {
  test('a renewal without an answer is repeated once by both together', async ({ page, context, standIn }) => {
    await signIn(page);
    const other = await context.newPage();
    await other.goto('/');
    const tabs = [page, other];
    await Promise.all(tabs.map((one) => expect(home(one)).toBeVisible()));
    await passTime(page, standIn, DAY);
    // Without `times` the fault stays, so each further renewal hangs as well.
    await standIn.fault({ path: '*/token', hang: true });
    await Promise.all(tabs.map((one) => tab(one, 'Pay').click()));
    await expect.poll(() => standIn.journal(/\/token$/)).toHaveLength(1);
    // The second request has to come within the first 8 seconds, and the next 20 must bring no
    // third. Two tabs that repeated separately would make three or more.
    for (const seconds of [8, 20]) {
      // The clock belongs to the browser context, so this moves both tabs. Steps of one second
      // give each tab a chance to react between its timers.
      for (let second = 0; second < seconds; second++) await page.clock.runFor(1_000);
      expect(await standIn.journal(/\/token$/)).toHaveLength(2);
    }
  });

  test('a sign-out and a new sign-in in one are not undone by the other', async ({ page, context, standIn }) => {
    await signIn(page);
    const other = await context.newPage();
    await other.goto('/');
    await expect(home(other)).toBeVisible();
    // it is busy, and hears late of what happens
    await standIn.fault({ service: 'app', path: '/build-info.json', delay: 3_000 });
    // The request is synchronous, so it blocks this tab until the delayed answer is there, and
    // messages from the other tab have to wait. The promise is awaited only later, since the
    // sign-out must happen in the meantime.
    const isAwake = other.evaluate(() => {
      const request = new XMLHttpRequest();
      request.open('GET', '/build-info.json', false);
      request.send();
    });
    await tab(page, 'Menu').click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await signInButton(page).click();
    await page.waitForURL(/authorize/);
    await isAwake;
    // The tab is free again and now works through what it missed. The new sign-in comes after
    // that, so a late reaction to the sign-out has had its chance to do harm.
    await other.waitForTimeout(500);
    await fillIdentityForm(page);
    await expect(home(page)).toBeVisible();
    await expect(home(other)).toBeVisible();
  });

  test('both can be at the identity service’s page, and whoever comes back last is signed in', async ({
    page,
    context,
  }) => {
    await page.goto('/');
    await enterAccessCode(page);
    const other = await context.newPage();
    await other.goto('/');
    // Both tabs must have reached the identity service before either signs in, so that two
    // sign-ins are under way at once.
    for (const one of [page, other]) {
      await signInButton(one).click();
      await one.waitForURL(/authorize/);
    }
    await fillIdentityForm(page);
    await expect(home(page)).toBeVisible();
    await fillIdentityForm(other, 'priya.nair');
    // The first tab showed Maya a moment ago and has to change to Priya without being touched.
    for (const one of [page, other]) await expect(one.getByRole('heading', { name: /Priya/ })).toBeVisible();
  });

  test('the session is renewed by one tab for both, and ends in both', async ({ page, context, standIn }) => {
    await signIn(page);
    const other = await context.newPage();
    await other.goto('/');
    const tabs = [page, other];
    await Promise.all(tabs.map((one) => expect(home(one)).toBeVisible()));
    // long enough for both to ask, if they did
    await standIn.fault({ path: '*/token', delay: 1_000 });
    await passTime(page, standIn, DAY);
    await Promise.all(tabs.map((one) => one.reload()));
    await Promise.all(tabs.map((one) => expect(home(one)).toBeVisible()));
    // A renewal by each tab would make two entries, and this allows one.
    expect(await standIn.journal(/\/token$/)).toMatchObject([{ body: { grant_type: 'refresh_token' } }]);

    await tab(other, 'Menu').click();
    await other.getByText('Sign out').click();
    await Promise.all(tabs.map((one) => expect(signInButton(one)).toBeEnabled()));
    // The sign-out took place in the other tab, but both share one storage, so it can be read from
    // here.
    expect(await secured(page)).not.toMatch(TOKEN);
  });

  test('one that sleeps over its renewal does not hold up the other', async ({ page, context, standIn }) => {
    await signIn(page);
    await expect(home(page)).toBeVisible();
    const asleep = await context.newPage();
    // This address has the same origin, and so shares its locks with the app, but it shows a plain
    // file and doesn't start the app.
    await asleep.goto('/build-info.json');
    // The lock is held as long as its promise is pending, and this one never settles. `void` keeps
    // `evaluate` from waiting for it.
    await asleep.evaluate(() => void navigator.locks.request('orvo.session', () => new Promise(() => undefined)));
    await passTime(page, standIn, DAY);
    await tab(page, 'Pay').click();
    await passTimeUntil(page, 'Latest pay', 5_000);
  });

  test('whoever signs in does so in both', async ({ page, context }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/\/login$/);
    // A new page of the same context shares its storage, as a second tab would. The first page
    // isn't touched again and must find its own way home.
    await signInByHand(await context.newPage());
    await expect(home(page)).toBeVisible();
  });
});

test.describe('a session ends', () => {
  test('when its refresh token is revoked', async ({ page, standIn }) => {
    await signIn(page);
    await expect(home(page)).toBeVisible();
    // Unlike the call that names only the access tokens, this one leaves nothing to renew the
    // session with. That is noticed once a day has passed and a page asks for data.
    await standIn.send('POST', '/revoke', { user: 'maya.lindqvist' });
    await passTime(page, standIn, DAY);
    await tab(page, 'Pay').click();
    await expect(page.getByText('Your session has ended. Please sign in again.')).toBeVisible();
    await expect(signInButton(page)).toBeEnabled();
    expect(await secured(page)).not.toMatch(TOKEN);
  });

  test('at the start, and the sign-in page still gets the logo that was on its way', async ({ page, standIn }) => {
    await signIn(page, { code: 'NORTHLAKE-BRAND' });
    await expect(home(page)).toBeVisible();
    await standIn.send('POST', '/revoke', { user: 'maya.lindqvist' });
    await passTime(page, standIn, DAY);
    // Only the first request for the branding after the reload fails, so a repeated one can still
    // bring the logo while the session is ending.
    await standIn.fault({ path: '*/api/v1/branding', status: 503, times: 1 });
    await page.reload();
    await expect(signInButton(page)).toBeEnabled();
    await expect(page.locator('pxa-login-page img')).toBeVisible();
  });

  // The same refusal is met in two ways: by moving to another page in the running app, and by
  // starting it anew. `as const` keeps each pair a tuple, so `go` stays callable.
  for (const [when, go] of [
    ['under way', (page: Page) => tab(page, 'Pay').click()],
    ['at the start', (page: Page) => page.reload()],
  ] as const) {
    test(`when the gateway no longer serves this version of the app, noticed ${when}`, async ({ page, standIn }) => {
      await signIn(page);
      await expect(home(page)).toBeVisible();
      // else what the home page still asks for would notice it first
      await settled(page);
      // 426 is the HTTP status "Upgrade Required". The fault has no `times`, so the gateway goes
      // on refusing after the dialog is closed.
      await standIn.fault({ service: 'gateway', status: 426 });
      await go(page);
      await expect(page.getByRole('alertdialog')).toContainText('This version of the app is no longer supported.');
      await page.getByRole('button', { name: 'OK' }).click();
      await expect(signInButton(page)).toBeEnabled();
      expect(await secured(page)).not.toMatch(TOKEN);
    });
  }

  test('with the sign-out in the menu, which leaves the company and nothing of the user', async ({ page, standIn }) => {
    const ofTheUser = /maya|lindqvist|100245|P20240315|2429\.65/i;
    await signInByHand(page);
    await tab(page, 'Pay').click();
    // The way through the list, the statement and its PDF makes the app load more of the user's
    // data, so that there is something to be cleared.
    await hub(page).getByRole('button', { name: 'View all pay statements' }).click();
    await list(page).getByText('Mar 15, 2024').click();
    await statement(page).getByRole('button', { name: 'Open the PDF' }).click();
    await expect(page.locator('ion-modal canvas').first()).toBeVisible();
    await page.getByRole('button', { name: 'Close' }).click();
    // Before the sign-out the pattern has to match. Only then does its absence afterwards say
    // anything.
    expect(await readable(page)).toMatch(ofTheUser);
    await tab(page, 'Menu').click();
    await page.getByText('Sign out').click();
    await expect(page).toHaveURL(/\/login$/);
    await expect(page.getByRole('button', { name: 'Company access code: NORTHLAKE' })).toBeVisible();
    expect(await secured(page)).not.toMatch(TOKEN);
    expect(await readable(page)).not.toMatch(ofTheUser);
    await expect(page.getByText('$2,429.65')).toHaveCount(0);

    // Opening a pay page directly must lead to the sign-in, not to figures from the last session.
    await page.goto('/pay');
    await expect(signInButton(page)).toBeEnabled();
    const stored = await page.evaluate(() => localStorage.getItem('orvo-halvo-varlen'));
    // The stored feature flags remain, but they must no longer count as loaded for a signed-in
    // user. If nothing were stored, `JSON.parse` would give null and the match would fail.
    expect(JSON.parse(stored!)).toMatchObject({ featureFlags: { postloginLoaded: false } });
    expect(await standIn.journal(/\/token$/)).toHaveLength(1);
  });

  test('with the sign-out, though the app is closed before the secure storage has heard of it', async ({ page }) => {
    await signIn(page, { at: '/pay' });
    await expect(hub(page).getByText('Latest pay').first()).toBeVisible();
    await tab(page, 'Menu').click();
    // From here on an encryption never finishes, so neither does a write to the secure storage
    // that depends on it. The next page load brings back the browser's own function.
    await page.evaluate(() => (crypto.subtle.encrypt = () => new Promise(() => undefined)));
    await page.getByRole('button', { name: 'Sign out' }).click();
    await page.goto('/pay');
    await expect(signInButton(page)).toBeEnabled();
    // The tokens may be cleared shortly after the button appears, so the storage is read until
    // they are gone.
    await expect.poll(() => secured(page)).not.toMatch(TOKEN);
  });
});

test.describe('a session that nobody uses', () => {
  const MINUTE = 60_000;

  test('is asked about, and goes on for whoever is there', async ({ page, standIn }) => {
    await signIn(page);
    await expect(home(page)).toBeVisible();
    // Eighteen minutes are enough for the question but not for the end, which the next test sees
    // after three more.
    await passTimeAlone(page, standIn, 18 * MINUTE);
    await expect(page.getByRole('heading', { name: 'Are you still there?' })).toBeVisible();
    // The countdown has to stand between 1:00 and 2:59.
    await expect(page.getByText(/^[12]:\d\d$/)).toBeVisible();
    await page.getByRole('button', { name: 'Stay signed in' }).click();
    await expect(page.getByText('Are you still there?')).toHaveCount(0);
    // 18 and 10 minutes make 28, well past the 21 after which the next test finds the session
    // ended. So the button must have started the time again.
    await passTimeAlone(page, standIn, 10 * MINUTE);
    await expect(home(page)).toBeVisible();
  });

  test('ends, and says why', async ({ page, standIn }) => {
    await signIn(page);
    await expect(home(page)).toBeVisible();
    await passTimeAlone(page, standIn, 18 * MINUTE);
    await expect(page.getByText('Are you still there?')).toBeVisible();
    // Nobody answers the question, and 18 and 3 minutes take the session past its end.
    await passTimeAlone(page, standIn, 3 * MINUTE);
    await expect(page.getByRole('alertdialog')).toContainText('nobody used the app');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(signInButton(page)).toBeEnabled();
    expect(await secured(page)).not.toMatch(TOKEN);
  });
});

test('a page that shows pay wants a new sign-in, and whoever goes back from there isn’t asked elsewhere', async ({
  page,
  standIn,
}) => {
  await limitSignIns(page, 3600);
  await signIn(page);
  await expect(home(page)).toBeVisible();
  // After a day the sign-in is too old for a page that shows pay, while the home page still opens
  // without a question.
  await passTime(page, standIn, DAY);
  const question = page.getByRole('alertdialog', { name: 'Confirm that it’s you' });
  const employment = page.locator('pxa-employment-page');
  await page.goto('/person/100311/employment');
  await question.getByRole('button', { name: 'Sign in' }).click();
  await page.waitForURL(/authorize/);
  // Going back leaves the identity service without a sign-in. The question must then still be
  // there to be canceled, and canceling leads home.
  await page.goBack();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(home(page)).toBeVisible();
  await page.goto('/');
  await expect(home(page)).toBeVisible();
  // A question that comes late would be missed if its absence were checked before the page is at
  // rest.
  await settled(page);
  await expect(question).toHaveCount(0);

  await page.goto('/person/100311/employment');
  await question.getByRole('button', { name: 'Sign in' }).click();
  await fillIdentityForm(page);
  // No further navigation is needed: after the sign-in the user is back at the page they had asked
  // for.
  await expect(employment).toContainText('$64,800');
});

test('a sign-in counts as new where no id token tells its time, and a renewal makes it no younger', async ({
  page,
  standIn,
}) => {
  // This has to be set before the sign-in, so that its id token already comes without the time.
  await standIn.send('POST', '/settings', { idTokensWithoutTime: true });
  await limitSignIns(page, 3600);
  await signInByHand(page);
  await page.goto('/pay/direct-deposit/C1/1');
  const account = page.locator('pxa-direct-deposit-detail-page');
  await account.getByRole('button', { name: 'Show account number' }).click();
  // The number appears without a question, so the sign-in was taken as new although no token said
  // when it happened.
  await expect(account.getByRole('button', { name: 'Hide account number' })).toBeVisible();

  await passTime(page, standIn, DAY);
  await page.reload();
  // by then it is renewed
  await settled(page);
  await account.getByRole('button', { name: 'Show account number' }).click();
  // The renewed tokens are fresh, but the sign-in is a day old, and its age is what decides.
  await expect(page.getByRole('alertdialog', { name: 'Confirm that it’s you' })).toBeVisible();
});

test.describe('the next person on the device', () => {
  test('learns who is still signed in, when the back button has led to the sign-in', async ({ page }) => {
    await signInByHand(page);
    await expect(home(page)).toBeVisible();
    await page.goBack();
    await page.waitForURL(/authorize/);
    // Maya's session is still stored when Priya signs in, so the app has to ask rather than
    // replace one user by the other.
    await fillIdentityForm(page, 'priya.nair');
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText('Maya Lindqvist is still signed in here.');
    await question.getByRole('button', { name: 'Sign out' }).click();
    await signInButton(page).click();
    // The first sign-in of Priya isn't kept. After Maya's sign-out she has to go through it once
    // more.
    await fillIdentityForm(page, 'priya.nair');
    await expect(page.getByRole('heading', { name: /Priya/ })).toBeVisible();
  });

  test('is asked who they are, and not led to the pages of the last one', async ({ browser, standIn }) => {
    await standIn.send('POST', '/settings', { knownUsers: 'are let in' });
    // with the browser's own clock, whose stand-in doesn't know how a page was opened
    const page = await (await browser.newContext()).newPage();
    await signInByHand(page);
    await tab(page, 'Pay').click();
    await hub(page).getByRole('button', { name: 'View all pay statements' }).click();
    await list(page).getByText('Mar 15, 2024').click();
    // The address holds the id of the statement, so the browser's history now has a page that the
    // next person must not be led to.
    await expect(page).toHaveURL(/P20240315/);
    await page.goto('/home');
    await tab(page, 'Menu').click();
    await page.getByRole('button', { name: 'Sign out' }).click();
    await expect(signInButton(page)).toBeVisible();
    // Each step back reaches an older page of the last user, and the sign-in has to stand in front
    // of each.
    for (let steps = 0; steps < 3; steps++) {
      await page.goBack();
      await expect(signInButton(page)).toBeVisible();
    }
    await signInButton(page).click();
    await fillIdentityForm(page, 'priya.nair');
    await expect(page.getByRole('heading', { name: /Priya/ })).toBeVisible();
    // The new user starts at home, not at the address to which the steps back had led.
    await expect(page).toHaveURL(/\/home$/);
  });
});

test('after a sign-out the app knows as little as before the first sign-in', async ({ page }) => {
  type State = Record<string, unknown>;
  const state = (): Promise<State> =>
    page.evaluate(() => (window as unknown as { orvoState: () => State }).orvoState());
  // they belong to the device or the company, or clear their user's part themselves
  const kept = ['app', 'appReviews', 'appShell', 'auth', 'compSettings', 'currentTenant', 'customBranding'];
  // Whatever isn't named in this list has to return to its state from before the sign-in, so a new
  // slice is checked unless it is added here.
  kept.push('featureFlags', 'navigation', 'openIdConfig', 'push', 'quicklinks');

  await page.goto('/');
  await enterAccessCode(page);
  await expect(signInButton(page)).toBeVisible();
  // Taken when the company is known but nobody has signed in, which is also where a sign-out
  // should lead.
  const before = await state();
  await signInButton(page).click();
  await page.waitForURL(/authorize/);
  await fillIdentityForm(page);
  await tab(page, 'Pay').click();
  await expect(hub(page).getByText('Latest pay').first()).toBeVisible();
  // Answers still under way are waited for, so that the state is full when the sign-out clears it.
  await settled(page);
  await tab(page, 'Menu').click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect(signInButton(page)).toBeVisible();

  const after = await state();
  for (const slice of Object.keys(before).filter((name) => !kept.includes(name))) {
    // The second argument puts the name of the slice into the message of a failure.
    expect(after[slice], slice).toEqual(before[slice]);
  }
  expect(Object.keys(after)).toContain('pay');
  // A slice that appears only after the sign-in isn't in `before`, and the loop passes over it.
  // This search covers the whole state, those slices and the kept ones included.
  expect(JSON.stringify(after)).not.toMatch(/Lindqvist|netPay/);
});
