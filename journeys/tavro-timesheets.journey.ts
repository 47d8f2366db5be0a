import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('an employee adds an hour of training, says that something is missing, and takes the timesheet back', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: 'priya.nair', at: '/timesheets' });
  const week = page.locator('tavro-employee-timesheet');
  await expect(week.getByText('32.00')).toBeVisible();
  await week.getByRole('button', { name: /Fri, Mar 15/ }).click();

  await page.locator('[data-automation=add-time]').click();
  const form = page.locator('tavro-time-entry-form');
  await form.getByRole('button', { name: 'Pay code' }).click();
  await page.locator('ion-modal').last().getByText('2 [Training]').click();
  await page.locator('[data-automation=selector-confirm]').click();
  const save = page.locator('[data-automation=form-submit]');
  await save.click();
  await expect(form.getByText('This field is required.')).toBeVisible();
  await form.getByLabel('Hours').fill('1');
  await save.click();
  await expect(form).toHaveCount(0);
  const day = page.locator('tavro-timesheet-day-page');
  await expect(day.getByText('TRN, Planning')).toBeVisible();
  await expect(day.getByText('9.00')).toBeVisible();

  // beyond the edge of the period
  await day.locator('[data-automation=date-range-back-button]').click();
  await day.locator('[data-automation=date-range-back-button]').click();
  await expect(
    day.getByText('Approved', { exact: true }).or(day.getByText('Submitted', { exact: true })),
  ).toBeVisible();
  await expect(page).toHaveURL(/currentDate=2024-03-13/);
  await page.goBack();

  await expect(week.getByText('33.00')).toBeVisible();
  await week.locator('[data-automation=attest-timesheet]').click();
  const question = page.locator('tavro-verify-timesheet-form');
  await question.getByText('I disagree').click();
  await save.click();
  await expect(question.getByText('This field is required.')).toBeVisible();
  await question.getByRole('textbox').fill('Half an hour of Friday is missing.');
  await save.click();
  await expect(question).toHaveCount(0);
  await expect(week.getByText('the employee disagrees')).toBeVisible();
  expect((await standIn.journal(/timesheet\/attest$/)).map(({ body }) => body)).toMatchObject([
    { attested: false, employeeComment: 'Half an hour of Friday is missing.' },
  ]);
  await week.locator('[data-automation=reopen-timesheet]').click();
  await expect(week.locator('[data-automation=attest-timesheet]')).toBeVisible();

  // a day that was opened by its address, or loaded anew, leads back to its own period
  await page.goto('/timesheets/tavro/day?currentDate=2024-02-20');
  await day.getByRole('button', { name: 'Back' }).click();
  await expect(week.getByRole('button', { name: /Tue, Feb 20/ })).toBeVisible();
});

test('a manager looks into one submitted timesheet, approves it, and then the others together', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: 'leila.haddad', at: '/team/timesheets' });
  const list = page.locator('tavro-team-timesheets-list');
  await page.locator('[data-automation=search-filter]').click();
  const filters = page.locator('pxa-tavro-team-timesheets-filters');
  await filters.getByRole('button', { name: /^Status/ }).click();
  await page.locator('ion-modal').last().getByText('Submitted').click();
  await page.locator('[data-automation=selector-confirm]').click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(filters).toHaveCount(0);
  await expect(list.getByText('Adeyemi, Tunde')).toHaveCount(0);
  // its chip leads straight to the choice
  await list.getByRole('button', { name: 'Status', exact: true }).click();
  await expect(page.getByRole('radio', { name: 'Submitted' })).toBeChecked();
  await page.locator('[data-automation=selector-confirm]').click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(filters).toHaveCount(0);

  await list.getByRole('button', { name: /^Amrani, Youssef/ }).click();
  const timesheet = page.locator('tavro-employee-timesheet');
  await timesheet.locator('[data-automation=approve-timesheet]').click();
  await expect(timesheet.getByText('Approved', { exact: true })).toBeVisible();
  await page.goBack();
  // it waits no longer
  await expect(list.getByText('Byrne, Aoife')).toBeVisible();
  await expect(list.getByText('Amrani, Youssef')).toHaveCount(0);

  await page.locator('[data-automation=approve-timesheets]').click();
  const approvals = page.locator('tavro-timesheet-approvals');
  await approvals.getByText('Select all').click();
  await page.locator('[data-automation=approve-chosen]').click();
  await expect(approvals).toHaveCount(0);
  await expect(list.getByText(/No timesheets/)).toBeVisible();
  const sent = (await standIn.journal(/time-manager\/approve$/)).map(({ body }) => body as { empIds: string[] });
  expect(sent.map(({ empIds }) => empIds.length)).toEqual([1, expect.any(Number)]);
});
