import { PASSWORD } from '../stand-in/demo-users';
import type { Fault } from '../stand-in/frame/faults';
import { passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { enterAccessCode, fillIdentityForm, signInByHand, signInButton } from './sign-in';
import { settled } from './settled';
import { tab } from './tab-bar';

test.describe('a company that can’t be found', () => {
  const unknown = 'We don’t know this code. Check it and try again.';
  const failed = 'We couldn’t look up your company. Check your connection and try again.';
  // `lookups` is the exact number of requests expected before the text shows: none for a code with
  // letters outside Latin-1, one where the first answer settles it, four where the app tries
  // again. `step` is handed on to `passTimeUntil` and is set where nothing answers. `fault` spoils
  // the lookup of a code that works otherwise.
  const cases: { code: string; text: string; lookups: number; step?: number; fault?: Fault }[] = [
    { code: 'UNKNOWN', text: unknown, lookups: 1 },
    // no header can carry it
    { code: 'Łódź', text: unknown, lookups: 0 },
    { code: 'MALFORMED', text: unknown, lookups: 4 },
    { code: 'BROKEN', text: failed, lookups: 4 },
    { code: 'HANGING', text: failed, lookups: 4, step: 30_000 },
    { code: 'NORTHLAKE', text: failed, lookups: 4, fault: { service: 'tenants', drop: true } },
    { code: 'NORTHLAKE', text: failed, lookups: 4, fault: { service: 'tenants', body: '<html>Hotel Wi-Fi</html>' } },
  ];
  for (const { code, text, lookups, step, fault } of cases) {
    // Two cases share the code NORTHLAKE, so the fault goes into the title: Playwright refuses two
    // tests of the same title.
    test(`${fault ? JSON.stringify(fault) : code}: ${lookups} lookups, a text and a way on`, async ({
      page,
      standIn,
    }) => {
      if (fault) await standIn.fault(fault);
      await page.goto('/');
      await enterAccessCode(page, code);
      await passTimeUntil(page, text, step);
      // Counted only once the text is there, when the attempts are over. Any earlier, the number
      // could still grow.
      expect(await standIn.journal(/activation$/)).toHaveLength(lookups);

      await standIn.repair();
      await enterAccessCode(page);
      await expect(signInButton(page)).toBeEnabled();
    });
  }
});

test('a code is read without the characters that nobody can see, and typing takes back the last answer', async ({
  page,
}) => {
  await page.goto('/');
  await enterAccessCode(page, 'UNKNOWN');
  const answer = page.getByText('We don’t know this code. Check it and try again.');
  await expect(answer).toBeVisible();
  await page.getByRole('textbox').fill('N');
  await expect(answer).toHaveCount(0);
  // A left-to-right mark in front, a zero-width space in the middle, a byte order mark and a blank
  // at the end: what remains is NORTHLAKE.
  await enterAccessCode(page, '\u200eNORTH\u200bLAKE\ufeff ');
  await expect(signInButton(page)).toBeEnabled();
});

test.describe('a sign-in', () => {
  // Each code comes with the path at which its company trades the authorization code for tokens.
  for (const { code, token } of [
    { code: 'NORTHLAKE', token: '/oauth2/t/northlake/token' },
    { code: 'NORTHLAKE-BRAND', token: '/token' },
    { code: 'authn:', token: '/token' },
  ]) {
    test(`at ${code} leads to the home page and leaves its secrets where they belong`, async ({ page, standIn }) => {
      const addresses: string[] = [];
      // Both listeners have to be there before the first page opens. Requests include each hop of
      // a redirect, while navigations also show addresses that the app sets without a request.
      page.on('request', (request) => addresses.push(request.url()));
      page.on('framenavigated', (frame) => addresses.push(frame.url()));
      await signInByHand(page, { code });
      await expect(page.getByRole('heading', { name: 'Good morning, Maya' })).toBeVisible();

      const exchanges = await standIn.journal(/token$/);
      // An array matches only at the same length, so this also says that the code was exchanged
      // exactly once.
      expect(exchanges).toMatchObject([{ path: token, status: 200 }]);
      const { code: authorizationCode, code_verifier: verifier } = exchanges[0]!.body as Record<string, string>;
      const callbacks = addresses.filter((address) => address.includes(authorizationCode!));
      // The authorization code may appear in several addresses, but all of them must have the same
      // path. The size of one also rules out that the filter found nothing.
      expect(new Set(callbacks.map((address) => new URL(address).pathname)).size).toBe(1);
      const journal = await standIn.journal();
      const reports = journal.filter(({ service }) => ['logger', 'analytics', 'crashes'].includes(service));
      // Everything in which a secret could be read later, as one text: addresses, reports to the
      // logging services, and local storage. The spread turns the storage into a plain object that
      // can leave the browser.
      const readable = JSON.stringify([addresses, reports, await page.evaluate(() => [{ ...localStorage }])]);
      // The beginning of a JWT: its encoded header up to the first dot.
      expect(readable).not.toMatch(/eyJ[\w-]+\./);
      expect(readable).not.toContain(verifier);
    });
  }

  for (const [user, text] of [
    ['sam.whitfield', 'Your account can’t use this app yet. Please contact your HR team.'],
    ['ines.moreau', 'Your account is on hold. Please contact your HR team.'],
    // a stranger learns nothing about the account
    ['victor.hale', 'We couldn’t sign you in. Check your connection and try again.'],
  ] as const) {
    test(`${user} is told why there is no way in`, async ({ page }) => {
      await page.goto('/');
      await enterAccessCode(page);
      await signInButton(page).click();
      await fillIdentityForm(page, user);
      await expect(page.getByRole('alertdialog')).toContainText(text);
      await page.getByRole('button', { name: 'OK' }).click();
      await expect(page.getByRole('button', { name: 'Trouble signing in?' })).toBeVisible();
      // The next user signs in from the same page without a reload, so nothing of the refused one
      // may stand in the way.
      await signInButton(page).click();
      await fillIdentityForm(page);
      await expect(page).toHaveURL(/\/home$/);
    });
  }

  test('leads to the page that was asked for', async ({ page }) => {
    // `%26` is an ampersand inside the value. Decoded once too often on the way through the
    // identity service, `from=a%26b` would become `from=a` and a second parameter `b`.
    await page.goto('/pay/statements?from=a%26b');
    await enterAccessCode(page);
    await signInButton(page).click();
    await fillIdentityForm(page);
    await expect(page).toHaveURL(/\/pay\/statements\?from=a%26b$/);
    // The app's own button leads home, not to the sign-in pages that lie before this one in the
    // browser's history.
    await page.locator('pxa-pay-statements').getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL(/\/home$/);
  });

  test('follows an address that names a place in the app, and the browser’s back button leads out again', async ({
    page,
  }) => {
    const address = '/?inPageRedirect=pay%2Fstatements';
    await page.goto(address);
    await enterAccessCode(page);
    await signInButton(page).click();
    await fillIdentityForm(page);
    await expect(page).toHaveURL(/\/pay\/statements$/);

    // A page outside the app, so that the history has a known entry to return to.
    await page.goto('/build-info.json');
    await page.goto(address);
    await expect(page).toHaveURL(/\/pay\/statements$/);
    // A single step back must be enough. If the redirect left its own address in the history, this
    // would land there and be sent forward again.
    await page.goBack();
    await expect(page).toHaveURL(/build-info/);
  });
});

const signInFailed = 'We couldn’t sign you in. Check your connection and try again.';
test.describe('a sign-in that fails on the way', () => {
  const flags = '/api/v1/featureflags/pre-login';
  const token = '/oauth2/t/northlake/token';
  const cases: { what: string; fault: Fault; step?: number }[] = [
    { what: 'no flags before the sign-in', fault: { path: flags, status: 500 } },
    { what: 'flags that hang', fault: { path: flags, hang: true }, step: 30_000 },
    { what: 'no tokens', fault: { path: token, status: 500 } },
    { what: 'a cut line to the tokens', fault: { path: token, drop: true } },
    { what: 'tokens that hang', fault: { path: token, hang: true }, step: 30_000 },
    { what: 'an answer that holds no tokens', fault: { path: token, status: 200, body: '<html>Hotel Wi-Fi</html>' } },
  ];
  for (const { what, fault, step } of cases) {
    test(`${what}: a text, and the next one works`, async ({ page, standIn }) => {
      await standIn.fault(fault);
      await page.goto('/');
      await enterAccessCode(page);
      await signInButton(page).click();
      // Faulty flags stop the sign-in before it reaches the identity service, so there is a form
      // to fill only where the tokens fail.
      if (fault.path === token) {
        await fillIdentityForm(page);
        // the app has started again by then, which has limits of its own
        await expect.poll(() => standIn.journal(/token$/)).toHaveLength(1);
      }
      await passTimeUntil(page, signInFailed, step);

      await standIn.repair();
      await page.getByRole('button', { name: 'OK' }).click();
      // at once, in the same place, it would be the second tap of a double tap
      await page.waitForTimeout(800);
      await signInButton(page).click();
      await fillIdentityForm(page);
      await expect(page).toHaveURL(/\/home$/);
    });
  }

  test('without the user’s own flags no page would open: the app asks whether to try again', async ({
    page,
    standIn,
  }) => {
    // Only the user's own flags fail. Those from before the sign-in have another path and still
    // answer, or the walk wouldn't get this far.
    await standIn.fault({ path: '/api/v1/featureflags', status: 500 });
    await page.goto('/');
    await enterAccessCode(page);
    await signInButton(page).click();
    await fillIdentityForm(page);
    const question = 'You’re signed in, but we couldn’t load your pages.';
    await passTimeUntil(page, question);
    // The session outlives a reload: the question comes back, and not the sign-in.
    await page.reload();
    await passTimeUntil(page, question);
    await standIn.repair();
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(tab(page, 'Pay')).toBeVisible();
  });

  test('what a sign-in can do without doesn’t hold it up', async ({ page, standIn }) => {
    // Nothing is repaired and no time is passed by hand, so a sign-in that waited for one of these
    // would not get home.
    for (const path of ['*/openid-configuration', '/api/v1/branding', '/api/v1/companies/*'])
      await standIn.fault({ path, hang: true });
    await signInByHand(page);
    await expect(page.getByRole('heading', { name: /Maya/ })).toBeVisible();
  });
});

test('without a connection each step says so, and goes on when it is back', async ({ page, context }) => {
  await page.goto('/');
  const help = page.getByRole('button', { name: 'What’s a company access code?' });
  // The first page must have loaded before the connection goes, as there would be nothing to click
  // otherwise.
  await expect(help).toBeVisible();
  await context.setOffline(true);
  await help.click();
  await expect(page.getByText('We couldn’t load this.')).toBeVisible();
  await enterAccessCode(page);
  await passTimeUntil(page, 'We couldn’t look up your company.');

  await context.setOffline(false);
  await enterAccessCode(page);
  await expect(signInButton(page)).toBeEnabled();
  // Cut only after the lookup has worked, so that this time it is the sign-in that fails.
  await context.setOffline(true);
  await signInButton(page).click();
  await passTimeUntil(page, signInFailed);

  await context.setOffline(false);
  await page.getByRole('button', { name: 'OK' }).click();
  await signInButton(page).click();
  await fillIdentityForm(page);
  await expect(page).toHaveURL(/\/home$/);
});

for (const forged of ['/oauth-callback?code=x&state=y', '/authn-callback?code=x&state=y', '/oauth-callback?error=x']) {
  test(`${forged}, opened by somebody else’s link, changes nothing`, async ({ page, standIn }) => {
    await page.goto('/');
    await enterAccessCode(page);
    await signInButton(page).click();
    await page.waitForURL(/authorize/);
    // Comes while a sign-in is under way, with values that this browser never asked for. The form
    // is then finished from the history, which works only if the forged callback left the pending
    // sign-in alone.
    await page.goto(forged);
    await expect(signInButton(page)).toBeEnabled();
    await page.goBack();
    await page.waitForURL(/authorize/);
    await fillIdentityForm(page);
    await expect(page).toHaveURL(/\/home$/);

    // The same again for somebody who is signed in: the session stays.
    await page.goto(forged);
    await expect(page).toHaveURL(/\/home$/);
    await expect(page.getByRole('heading', { name: /Maya/ })).toBeVisible();
    // One exchange for the whole walk, that of the real sign-in. The forged code was never sent
    // on.
    expect(await standIn.journal(/token$/)).toHaveLength(1);
  });
}

test('another company takes the place of the first, with a sign-in of its own', async ({ page }) => {
  await page.goto('/');
  await enterAccessCode(page);
  await page.getByRole('button', { name: 'Company access code: NORTHLAKE' }).click();
  await page.getByRole('button', { name: 'Change company' }).click();
  await enterAccessCode(page, 'NORTHLAKE-BRAND');
  await signInButton(page).click();
  // `authorize` must follow the port directly. An address with the company in its path, as in
  // NORTHLAKE's token path, would not match.
  await expect(page).toHaveURL(/:\d+\/authorize\?/);
  await fillIdentityForm(page);
  await expect(page).toHaveURL(/\/home$/);
});

test('a company entered in the place of one that can’t be read gets nothing of its user', async ({ page, standIn }) => {
  await signInByHand(page);
  // Runs before the app's scripts in every document that loads, the later reload included. The
  // mark in session storage keeps the damage to one time, otherwise the new company's entry would
  // be overwritten too. A lone `{` is not valid JSON.
  await page.addInitScript(() => {
    if (!sessionStorage.getItem('damaged')) localStorage.setItem('orvo-halvo-varlen', '{');
    sessionStorage.setItem('damaged', 'yes');
  });
  await page.goto('/');
  await enterAccessCode(page, 'NORTHLAKE-BRAND');
  // The reload reads what is stored, so the new company has to be written first.
  await page.waitForFunction(() => localStorage.getItem('orvo-halvo-varlen')?.includes('northlake-brand'));

  await page.reload();
  await expect(signInButton(page)).toBeVisible();
  const sent = await standIn.journal(/^\/t\/northlake-brand\//);
  // No request to the new company may carry the authorization of the user who was signed in at the
  // old one.
  expect(sent.filter(({ headers }) => headers['authorization'])).toEqual([]);
});

for (const [what, fault] of [
  ['the company is looked up', { service: 'tenants' }],
  ['the sign-in is prepared', { path: '/api/v1/featureflags/pre-login' }],
] as const) {
  test(`a version of the app that is no longer served says so when ${what}`, async ({ page, standIn }) => {
    // 426 is HTTP's "Upgrade Required".
    await standIn.fault({ ...fault, status: 426 });
    await page.goto('/');
    await enterAccessCode(page);
    await expect(page.getByRole('alertdialog')).toContainText('This version of the app is no longer supported.');
    await page.getByRole('button', { name: 'OK' }).click();
    await standIn.repair();
    // After a failed lookup there is no company yet, so the code is typed again. In the other case
    // it was already accepted.
    if ('service' in fault) await enterAccessCode(page);
    await signInButton(page).click();
    await expect(page).toHaveURL(/authorize/);
  });
}

test('a version that is no longer served is told once, also to somebody who wants to sign in', async ({
  page,
  standIn,
}) => {
  await standIn.fault({ path: '/api/v1/featureflags/pre-login', status: 426 });
  await page.goto('/');
  await enterAccessCode(page);
  const alert = page.getByRole('alertdialog');
  // The first round sees the alert that follows the code, the second the one that follows the tap
  // on the button at the end of the first. A count of zero after one OK shows that no second alert
  // lay beneath.
  for (let tries = 0; tries < 2; tries++) {
    await expect(alert).toContainText('This version of the app is no longer supported.');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(alert).toHaveCount(0);
    await signInButton(page).click();
  }
});

test('who comes from the identity service to a gateway that no longer serves this version is told, once', async ({
  page,
  standIn,
}) => {
  await page.goto('/');
  await enterAccessCode(page);
  await signInButton(page).click();
  await page.waitForURL(/authorize/);
  // Set only now, because the gateway must still answer while the sign-in is prepared.
  await standIn.fault({ service: 'gateway', status: 426 });
  await fillIdentityForm(page);
  // it hides the page beneath
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText('This version of the app is no longer supported.');
  // By now all refused requests have been answered, so a second alert would have had its chance to
  // appear before the OK.
  await settled(page);
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(alert).toHaveCount(0);
  await expect(signInButton(page)).toBeVisible();
});

test.describe('in French', () => {
  test.use({ locale: 'fr-CA' });

  // Fields and buttons are looked up by their French names here. The helpers would pass with less,
  // since they take any text box.
  test('all the way to the menu', async ({ page }) => {
    await page.goto('/');
    const code = page.getByRole('textbox', { name: 'Code d’accès de l’entreprise' });
    await code.fill('UNKNOWN');
    // Enter sends the first code and the button the second, so both ways are walked.
    await code.press('Enter');
    await expect(page.getByText('Nous ne connaissons pas ce code. Vérifiez-le et réessayez.')).toBeVisible();
    await code.fill('NORTHLAKE');
    await page.getByRole('button', { name: 'Continuer' }).click();
    await expect(page.getByRole('heading', { name: 'Ravis de vous voir' })).toBeVisible();
    await page.getByRole('button', { name: 'Ouvrir une session' }).click();
    await page.getByLabel('Nom d’utilisateur').fill('chloe.tremblay');
    await page.getByLabel('Mot de passe').fill(PASSWORD);
    // The app and the identity form name their buttons alike. This one belongs to the form, as the
    // page has changed in between.
    await page.getByRole('button', { name: 'Ouvrir une session' }).click();
    await expect(page.getByRole('heading', { name: 'Bonjour, Chloé' })).toBeVisible();
    await tab(page, 'Menu').click();
    await expect(page.getByRole('button', { name: 'Fermer la session' })).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('lang', 'fr-CA');
  });
});
