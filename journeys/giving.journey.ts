import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signIn } from './sign-in';

const PRIYA = 'priya.nair';

test('a donation that failed is sent again as it was typed; a recurring one shows among one’s own at once', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: PRIYA, at: '/giving' });
  const { form, submit } = modalForm(page);
  await page.getByRole('button', { name: 'Reading hour at Elm Street School' }).click();
  await form.getByRole('button', { name: 'Other' }).click();
  const amount = form.getByRole('spinbutton').or(form.locator('pxa-currency-input input'));
  await amount.click();
  await amount.fill('12.5');
  await standIn.fault({ path: '*/campaigns/READING/donations', method: 'POST', status: 500 });
  await submit.click();
  await expect(page.getByText('Your donation wasn’t accepted.')).toBeVisible();
  await expect(amount).toHaveValue('$12.50');
  await standIn.repair();
  await submit.dblclick();
  await expect(page.getByText('Thank you! Your donation is scheduled.')).toBeVisible();
  await expect(form).toHaveCount(0);

  await page.getByRole('button', { name: 'Harvest Table food pantry' }).click();
  await form.getByRole('button', { name: '$25' }).click();
  await form.getByRole('checkbox', { name: /Repeat this donation/ }).click();
  await submit.click();
  await expect(form).toHaveCount(0);
  const sent = (await standIn.journal(/donations$/)).filter(({ method }) => method === 'POST');
  expect(sent.map(({ body }) => body)).toMatchObject([
    { amount: 12.5, isRecurring: false },
    { amount: 12.5, isRecurring: false },
    { amount: 25, isRecurring: true },
  ]);
  await page.getByRole('tab', { name: 'My donations' }).click();
  const own = page.locator('pxa-donations-list').first();
  await expect(own).toContainText('$12.50');
  await expect(own).toContainText('$25.00 / every payday');
});

test('a donation is changed and stopped; one that payroll has taken up stays as it is', async ({ page }) => {
  await signIn(page, { user: PRIYA, at: '/giving/years/2024/history/HARVEST' });
  const { form, submit } = modalForm(page);
  const history = page.locator('pxa-campaign-history-detail');
  const scheduled = history.locator('pxa-campaign-history-scheduled-donations');
  const amount = form.locator('pxa-currency-input input');
  await expect(scheduled).toContainText('$15.00');
  await scheduled.getByRole('button', { name: 'Edit' }).click();
  await amount.click();
  await amount.fill('20');
  await submit.click();
  await expect(form).toHaveCount(0);
  await expect(scheduled).toContainText('$20.00');
  await scheduled.getByRole('button', { name: 'Edit' }).click();
  await form.getByRole('button', { name: 'Stop donation' }).click();
  await page.locator('ion-alert').getByRole('button', { name: 'Stop donation' }).click();
  await expect(scheduled).toContainText('Your donations to this campaign have ended.');

  await page.goto('/giving/years/2024/history/TREES');
  await scheduled.getByRole('button', { name: 'Edit' }).click();
  await amount.click();
  await amount.fill('5');
  await submit.click();
  await expect(page.getByText('This donation can’t be changed any more.')).toBeVisible();
  await expect(amount).toHaveValue('$5.00');
});
