import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signIn } from './sign-in';

/** The weeks of 18 and 25 March are out, the next one is a draft, and behind it nothing is planned. */
async function openWeek(page: Page, weeksAhead: number) {
  await signIn(page, { at: '/team/schedule' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const schedule = page.locator('wfm-team-schedule-page');
  for (const day of ['Mon, Mar 25', 'Mon, Apr 1', 'There is no schedule for this week yet.'].slice(0, weeksAhead)) {
    await schedule.getByRole('button', { name: 'Next period' }).click();
    await expect(schedule.getByText(day)).toBeVisible();
  }
  return schedule;
}

test('Maya plans a night shift for somebody who is free, corrects it, and takes it back', async ({ page, standIn }) => {
  const schedule = await openWeek(page, 2);
  await schedule.getByRole('button', { name: 'View day, Sat, Apr 6' }).click();
  const day = page.locator('wfm-team-schedule-day-page');
  await day.getByRole('button', { name: 'Marta Kowalczyk' }).click();
  const { form, submit, choose, pick } = modalForm(page);
  await choose('Job', 'Production planning');
  await pick('Start time', '2024-03-18T22:00:00');
  await pick('End time', '2024-03-18T06:00:00');
  await submit.click();
  await expect(form.getByText('For a shift past midnight, choose the next day.')).toBeVisible();
  await choose('Ends on', 'Next day');
  await submit.click();
  const shift = day.getByRole('button', { name: 'Marta Kowalczyk 10:00 PM – 6:00 AM' });
  await expect(shift).toBeVisible();
  const [sent] = await standIn.journal(/sched\/shifts/);
  expect(sent?.body).toMatchObject({
    scheduleDayParts: [{ startTime: '2024-04-07T05:00:00.000Z', endTime: '2024-04-07T13:00:00.000Z' }],
  });

  await shift.click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await pick('End time', '2024-03-18T05:00:00');
  await submit.click();
  await day.getByRole('button', { name: 'Marta Kowalczyk 10:00 PM – 5:00 AM' }).click();
  await page.locator('wfm-shift-details').getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Delete shift' }).last().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete shift' }).click();
  await expect(day.getByText('10:00 PM – 5:00 AM')).toHaveCount(0);
});

test('a week that has no schedule gets one by copying, and goes out to the team', async ({ page, standIn }) => {
  const schedule = await openWeek(page, 3);
  await standIn.fault({ path: '*/schedules/copy-by-range', status: 500, times: 1 });
  const { submit, choose } = modalForm(page);
  await schedule.getByRole('button', { name: 'Create schedule' }).click();
  await page.getByRole('button', { name: 'Copy a schedule' }).click();
  await choose('What to copy', 'Schedule');
  await choose('Schedule to copy', /Mar 18/);
  await submit.click();
  await expect(page.getByText('Your change wasn’t saved.')).toBeVisible();
  // the form is still there, with what was chosen
  await submit.click();
  await expect(schedule.getByText('Mon, Apr 8')).toBeVisible();
  await schedule.getByRole('button', { name: 'More actions' }).click();
  await page.getByRole('button', { name: 'Publish schedule' }).click();
  await expect(schedule.locator('[data-automation=schedule-status]')).toHaveText('Published');
  await expect(schedule.getByRole('button', { name: 'Add shift' })).toHaveCount(0);
});
