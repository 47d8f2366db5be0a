/*
 * Four walks through pages behind the sign-in, each with its own page and a session that `signIn`
 * puts in place before it opens the address. Where the server's part matters, `standIn` is told to
 * misbehave, is asked in its journal what reached it, or is sent settings in advance. The order
 * counts: a fault is set after the sign-in, a flag before it.
 */
import { passTimeUntil } from './clock';
import { expect, test } from './fixtures';
import { settled } from './settled';
import { signIn } from './sign-in';

test('feedback that gets no answer isn’t lost, and can be sent again', async ({ page, standIn }) => {
  await signIn(page, { at: '/home' });
  await page.locator('pxa-tab-bar').getByText('Menu').click();
  await page.locator('pxa-side-menu').getByRole('button', { name: 'Support' }).click();
  await page.getByRole('button', { name: 'Share feedback' }).click();
  const text = page.getByRole('textbox', { name: /How can we make the app better/ });
  await text.fill('The clock is hard to find');
  await standIn.fault({ path: '*/feedback/submit', hang: true });
  const submit = page.locator('[data-automation=form-submit]');
  await submit.click();
  // The request has to be out before time is passed, or the wait would end without anything having
  // been sent.
  await expect.poll(() => standIn.journal(/feedback/)).toHaveLength(1);
  await passTimeUntil(page, 'we don’t know whether your feedback arrived.', 5_000);
  await expect(text).toHaveValue('The clock is hard to find');

  await standIn.repair();
  await submit.click();
  await expect(page.getByText('Thank you for your feedback.')).toBeVisible();
  await expect(text).toHaveCount(0);
  // The journal still holds the attempt that hung, so the last entry is the one that was answered.
  expect((await standIn.journal(/feedback/)).at(-1)).toMatchObject({
    status: 204,
    body: { notes: 'The clock is hard to find', title: 'Negative Review Feedback', company: expect.any(String) },
  });
});

test('a password is changed once the form is right and the gateway agrees', async ({ page }) => {
  await signIn(page, { at: '/change-password' });
  // `exact` is needed because names match by part: "New password" would also find "New password
  // again".
  const [current, fresh, again] = ['Current password', 'New password', 'New password again'].map((name) =>
    page.getByLabel(name, { exact: true }),
  );
  const submit = page.getByRole('button', { name: 'Change password' });
  await submit.click();
  await expect(page.getByText('Required')).toHaveCount(3);
  await current!.fill('wrong-one');
  await fresh!.fill('cedar-lantern-81');
  await again!.fill('cedar-lantern-18');
  await expect(page.getByText('The two new passwords differ.')).toBeVisible();
  await again!.fill('cedar-lantern-81');
  await submit.click();
  await expect(page.getByText('The current password isn’t right.')).toBeVisible();
  // Only this field is filled again, so both new passwords must have outlived the refusal.
  await current!.fill('maple-harbor-27');
  await submit.click();
  await expect(page.getByText('Your password was changed.')).toBeVisible();
  await expect(page).toHaveURL(/\/settings$/);
});

test('the new brand introduces itself once', async ({ page, standIn }) => {
  await standIn.send('POST', '/settings', { flags: { ORVO_POST_REBRAND_WELCOME_MODAL: true } });
  await signIn(page);
  const welcome = page.getByRole('heading', { name: 'Your app looks new' });
  await expect(welcome).toBeVisible();
  await page.getByRole('button', { name: 'OK, got it' }).click();
  await expect(welcome).toHaveCount(0);
  // A reload cuts off what is still under way, and the app may be saving that the welcome was
  // seen.
  await settled(page);
  await page.reload();
  await expect(page.getByRole('heading', { name: /Maya/ })).toBeVisible();
  // A count of zero holds at once, so timers get two seconds of page time to bring the welcome
  // back.
  await page.clock.runFor(2_000);
  await expect(welcome).toHaveCount(0);
});

test('the search finds a row of one’s own profile, and the way back finds the search again', async ({ page }) => {
  await signIn(page, { at: '/search' });
  const box = page.locator('pxa-search').getByRole('searchbox');
  await box.fill('salary');
  await page.locator('pxa-search').getByRole('button', { name: 'Profile' }).click();
  await expect(page).toHaveURL(/\/person\/.*searchKeyword=profile-pay-rate/);
  await page.locator('pxa-person-hub-page').getByRole('button', { name: 'Back', exact: true }).click();
  await expect(box).toHaveValue('salary');
});
