import { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

async function choose(page: Page, label: RegExp, option: string): Promise<void> {
  await page.locator('pxa-job-change-form').getByRole('button', { name: label }).click();
  const list = page.locator('pxa-selector-modal');
  await list.getByText(option, { exact: true }).click();
  await list.getByRole('button', { name: /^(Select|Apply)$/ }).click();
  await expect(list).toHaveCount(0);
}

test('a raise in percent is reckoned, sent once and shown at once', async ({ page, standIn }) => {
  await standIn.send('POST', '/settings', { changes: 'applied' });
  await signIn(page, { at: '/person/100311/employment' });
  const salary = page.locator('pxa-salary-detail');
  const form = page.locator('pxa-job-change-form');
  await expect(salary).toContainText('$64,800.00');
  await salary.getByRole('button', { name: 'Edit' }).click();

  const rate = form.getByLabel(/^Rate/);
  await form.getByLabel('Percent change').click();
  await form.getByLabel('Percent change').fill('10');
  await rate.click();
  await expect(rate).toHaveValue('71280');
  await form.getByLabel('Percent change').click();
  await choose(page, /^Per(?!cent)/, 'Hour');
  await expect(rate).toHaveValue(/34\.27/);

  await form.getByRole('button', { name: 'Pay calculations' }).click();
  const calculations = page.locator('pxa-calculations-popover');
  await expect(calculations.getByRole('definition')).toHaveText(['$34.27', '$1,370.77', '$2,970.00', '$71,280.00']);
  await page.keyboard.press('Escape');
  await expect(calculations).toHaveCount(0);

  const submit = form.locator('[data-automation=form-submit]');
  await submit.click();
  await expect(form).toContainText('This field is required.');
  await choose(page, /^Reason/, 'Merit increase');
  await submit.click();
  await expect(page.getByText('The change for Priya Nair was saved.')).toBeVisible();
  await expect(form).toHaveCount(0);
  await expect(salary).toContainText('$71,280');
  const sent = await standIn.journal(/\/job-change$/);
  expect(sent).toHaveLength(1);
  expect(sent[0]?.body).toMatchObject({ data: { salary: { frequency: 'hourly' } } });
});

test('who is paid by a scale takes another step of it; a form that can’t be filled says so', async ({
  page,
  standIn,
}) => {
  await standIn.send('POST', '/settings', { changes: 'applied' });
  await signIn(page, { at: '/person/100318/employment' });
  const salary = page.locator('pxa-salary-detail');
  const form = page.locator('pxa-job-change-form');
  await standIn.fault({ path: '*/org-levels', status: 500 });
  await salary.getByRole('button', { name: 'Edit' }).click();
  await expect(form).toBeVisible();
  await page.clock.runFor(8_000);
  await expect(form).toContainText('Something went wrong. Please try again.');
  await form.getByRole('button', { name: 'Close' }).last().click();
  await expect(form).toHaveCount(0);
  await standIn.repair();

  await salary.getByRole('button', { name: 'Edit' }).click();
  await expect(form.getByRole('button', { name: /^Pay scale/ })).toContainText('Plant scale');
  await choose(page, /^Salary step/, '2 - $23.22');
  await expect(form.getByLabel(/^Rate/)).toHaveValue('$23.22');
  await choose(page, /^Reason/, 'Reorganization');
  await form.locator('[data-automation=form-submit]').click();
  await expect(salary).toContainText('$23.22');
  const [sent] = await standIn.journal(/\/job-change$/);
  expect(sent?.body).toMatchObject({ data: { salary: { payScaleCode: 'PLANT', stepNo: 2, frequency: 'hourly' } } });
});

test('a place that was changed just now can be changed back, however late the profile comes', async ({
  page,
  standIn,
}) => {
  await standIn.send('POST', '/settings', { changes: 'applied' });
  await signIn(page, { at: '/person/100311/employment' });
  const form = page.locator('pxa-job-change-form');
  const move = async (place: string): Promise<void> => {
    await page.getByRole('button', { name: 'Edit job' }).click();
    await choose(page, /^Reason/, 'Reorganization');
    await choose(page, /^Division/, place);
    await form.locator('[data-automation=form-submit]').click();
    await expect(form).toHaveCount(0);
  };
  await standIn.fault({ path: '*/employees/100311/profile', delay: 1_000 });
  await move('Operations');
  await move('Supply chain');
  const sent = await standIn.journal(/\/job-change$/);
  expect(sent.map(({ body }) => (body as { data: { job: { orgLevels: unknown } } }).data.job.orgLevels)).toEqual([
    [{ level: '1', code: 'OPS' }],
    [{ level: '1', code: 'SUP' }],
  ]);
});
