import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const PAGES = '*/workforce-continuity/*/pages';

test('a check-in is found on the home page, asks what it needs to know, and leads to the manager', async ({ page }) => {
  await signIn(page, { user: 'tomas.rivera' });
  await page.getByRole('button', { name: 'How are you doing?' }).click();
  const form = page.locator('pxa-workforce-continuity-form-page');
  await form.getByRole('button', { name: 'Next' }).click();
  await expect(form.getByText('Please answer this question.').first()).toBeVisible();
  await form.getByRole('radio', { name: 'I’m hurt or ill' }).click();
  await form.getByRole('button', { name: /^Since when/ }).click();
  await page.getByRole('button', { name: /March 15/ }).click();
  await page.getByRole('button', { name: /^(Done|Apply|OK)$/ }).click();
  await form.getByRole('button', { name: 'Where are you?' }).click();
  await page.getByText('At home').last().click();
  await form.getByRole('button', { name: 'Next' }).click();
  await form.getByRole('checkbox', { name: 'Water' }).click();
  await form.getByRole('button', { name: 'Submit' }).click();

  const thanks = page.locator('pxa-workforce-continuity-thanks-page');
  await expect(thanks.getByRole('heading', { name: 'Contact your manager' })).toBeVisible();
  await expect(thanks.getByText('Do not come to your workplace.')).toBeVisible();
  await page.reload();
  await expect(thanks.getByRole('button', { name: 'Call now' })).toBeVisible();
  await thanks.getByRole('button', { name: 'Later' }).click();
  await expect(page).toHaveURL(/\/home/);
  await expect(page.getByRole('button', { name: 'How are you doing?' })).toHaveCount(0);
});

test('a check-in says what went wrong, and what helps', async ({ page, standIn }) => {
  await standIn.fault({
    path: PAGES,
    status: 409,
    headers: { 'content-type': 'application/problem+json' },
    body: {
      type: 'https://problems.example/error.people/workforce-continuity-api/client.prereq.upgradeAppVersion',
      title: 'Too old',
    },
  });
  await signIn(page, { user: 'chloe.tremblay', at: '/workforce-continuity' });
  const form = page.locator('pxa-workforce-continuity-form-page');
  await expect(form.getByText('This check-in needs a newer version of the app.')).toBeVisible();
  await expect(form.getByRole('button', { name: 'Update the app' })).toBeVisible();
  await standIn.repair();

  await page.goto('/home');
  await page.getByRole('button', { name: 'How are you doing?' }).click();
  await standIn.fault({ path: '*/consent', status: 500, times: 1 });
  await form.getByRole('button', { name: 'I agree' }).click();
  await expect(form.getByText('Something went wrong. Please try again.')).toBeVisible();
  await form.getByRole('button', { name: 'I agree' }).click();
  await form.getByRole('radio', { name: 'I’m safe' }).click();
  await expect(form.getByText('Something went wrong. Please try again.')).toHaveCount(0);
  await form.getByRole('button', { name: 'Where are you?' }).click();
  await page.getByText('At home').last().click();
  await form.getByRole('button', { name: 'Next' }).click();

  await standIn.fault({ path: '*/answers', status: 520, times: 1 });
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(page).toHaveURL(/\/home/);
  await expect(page.getByText('Something went wrong. Please try again.')).toBeVisible();
});
