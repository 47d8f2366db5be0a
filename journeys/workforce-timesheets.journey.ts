import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signIn } from './sign-in';

const choose = (page: Page, name: string) => page.locator('ion-action-sheet').getByRole('button', { name }).click();
const COMPANY = 'Northlake Foods Inc.';

test('Tomás submits his hours once nothing is wrong with them', async ({ page, standIn }) => {
  await signIn(page, { user: 'tomas.rivera', at: '/timesheets' });
  await choose(page, COMPANY);
  const submit = async () => {
    await page.getByRole('button', { name: 'Submit' }).click();
    const question = page.getByRole('alertdialog');
    await expect(question).toContainText('these hours are complete');
    await question.getByRole('button', { name: 'I agree' }).click();
  };
  await submit();
  await expect(page.getByText('This timesheet still has errors')).toBeVisible();
  const friday = page.locator('[data-automation=timesheet-day]').filter({ hasText: 'Fri, Mar 15' });
  await expect(friday).toContainText('The check-out is missing');

  await page.getByText('Count them now').click();
  await expect(friday).not.toContainText('missing');
  await submit();
  await expect(page.locator('[data-automation=timesheet-status]')).toHaveText('Submitted');
  await expect(page.getByRole('button', { name: 'Submit' })).toHaveCount(0);
  await expect(page.getByText('still has errors')).toHaveCount(0);
  const sent = await standIn.journal(/timesheets\/per-100318-c1\/submit$/);
  expect(sent.map(({ status }) => status)).toEqual([400, 204]);
});

test('Maya sends Tomás’s last period back, and approves Grace’s', async ({ page, standIn }) => {
  await signIn(page, { at: '/team/timesheets' });
  await choose(page, COMPANY);
  await page.getByRole('button', { name: 'Previous' }).click();
  const open = (name: string) => page.locator('pxa-team-timesheets-page').getByRole('button', { name }).click();
  const header = page.locator('pxa-employee-timesheets-page');
  const status = header.locator('[data-automation=timesheet-status]');
  await open('Tomás Rivera');
  await expect(status).toHaveText('Submitted');
  await header.getByRole('button', { name: 'More actions' }).click();
  await choose(page, 'Reject');
  const question = page.getByRole('alertdialog');
  await question.getByRole('textbox').fill('Thursday is wrong');
  await question.getByRole('button', { name: 'Reject' }).click();
  await expect(status).toHaveText('Rejected');
  const [sent] = await standIn.journal(/timesheets\/per-100318-c1\/status$/);
  expect(sent?.body).toEqual({ startDate: '2024-02-26', status: 'REJECTED', comment: 'Thursday is wrong' });

  await header.getByRole('button', { name: 'Back' }).click();
  await open('Grace Kim');
  await header.getByRole('button', { name: 'Approve' }).click();
  await expect(status).toHaveText('Approved');
  await expect(header.getByRole('button', { name: 'Take back approval' })).toBeVisible();

  // the menu leads to her own, on the same page
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByText('Timesheets', { exact: true }).last().click();
  await expect(header.getByRole('heading', { level: 1 })).toHaveText('Timesheets');
  await expect(header.getByRole('button', { name: COMPANY })).toBeVisible();
});

test('Maya enters the check-out that Tomás forgot from the list of what is wrong in her team', async ({
  page,
  standIn,
}) => {
  await signIn(page, { at: '/team/timesheets' });
  await choose(page, COMPANY);
  const team = page.locator('pxa-team-timesheets-page');
  await expect(team.getByText('1 error')).toBeVisible();
  await team.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Errors and warnings' }).click();
  const issue = page.locator('[data-automation=team-issue]').filter({ hasText: 'The check-out is missing' });
  await issue.click();
  const { submit, choose: pickOption, pick } = modalForm(page, { over: 1 });
  await pickOption('Resolution', 'Add the missing punch');
  await pick('Add the missing punch Required', '2024-03-18T16:45:00');
  await submit.click();
  await expect(issue).toHaveCount(0);
  const [sent] = await standIn.journal(/timesheet-issues\/.*\/resolve$/);
  expect(sent?.body).toEqual({ resolutionType: 'ADD_PUNCH', punchTimes: ['2024-03-15T23:45:00.000Z'] });
  await page.locator('ion-modal').first().getByRole('button', { name: 'Close' }).click();
  await expect(team.getByText('4 warnings')).toBeVisible();
  await expect(team.getByText('1 error')).toHaveCount(0);
});
