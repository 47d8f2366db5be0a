import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signIn } from './sign-in';

const chooseCompany = (page: Page, name: string) =>
  page.locator('ion-action-sheet').getByRole('button', { name }).click();

test('Maya enters the check-out that Tomás forgot, and takes it back', async ({ page, standIn }) => {
  await signIn(page, { at: '/timesheets/wfm/day?pxaEmployeeId=100318%7CC1&currentDate=2024-03-15' });
  const day = page.locator('wfm-timesheet-day-page');
  const { form, submit, choose, pick } = modalForm(page);
  await day.getByRole('button', { name: 'Add punch' }).click();
  await choose('Kind of punch', 'Check out');
  await submit.click();
  await expect(form.getByText('This field is required.')).toBeVisible();
  await pick('Time', '2024-03-18T16:45:00');
  await submit.click();
  const checkOut = day.getByRole('button', { name: '4:45 pm' });
  await expect(checkOut).toBeVisible();
  const [sent] = await standIn.journal(/punches\/manual/);
  expect(sent?.body).toMatchObject({ type: 'CHECK_OUT', timestamp: '2024-03-15T23:45:00.000Z', lmMap: null });

  await checkOut.click();
  await form.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Delete' }).last().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(checkOut).toHaveCount(0);
});

test('Maya adds what she drove to her day, and corrects it', async ({ page }) => {
  await signIn(page, { at: '/timesheets' });
  await chooseCompany(page, 'Northlake Foods Canada Ltd.');
  await page.locator('[data-automation=timesheet-day]').filter({ hasText: 'Tue, Mar 12' }).click();
  const day = page.locator('wfm-timesheet-day-page');
  const { form, submit, choose } = modalForm(page);
  await day.getByRole('button', { name: 'Add time' }).click();
  await choose('Time code', 'Distance driven', 'Choose a time code');
  await form.getByLabel('Duration (km)').fill('12.34');
  await submit.click();
  await day.getByRole('button', { name: '12.3 km' }).click();
  await form.getByRole('button', { name: 'Edit' }).click();
  await form.getByLabel('Duration (km)').fill('21');
  await submit.click();
  await expect(day.getByRole('button', { name: '21 km' })).toBeVisible();
  await expect(day.getByText('12.3 km')).toHaveCount(0);
  // with the number as it is
  await day.getByRole('button', { name: '21 km' }).click();
  await form.getByRole('button', { name: 'Edit' }).click();
  await submit.click();
  await expect(form).toHaveCount(0);
  await day.getByRole('button', { name: 'Next day' }).click();
  await expect(day.getByText('Wednesday, Mar 13, 2024')).toBeVisible();
  await expect(day.getByText('km')).toHaveCount(0);
});
