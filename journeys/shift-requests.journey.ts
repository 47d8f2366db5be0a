/*
 * One walk in which two users take turns in the same page: one asks for a swap, the other approves
 * it twice. `openSchedule` changes the user by signing in again, `choose` works the action menus,
 * and `shiftsOn` reads the schedule before and after.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { modalForm } from './modal-form';
import { signIn } from './sign-in';

const openSchedule = async (page: Page, user: string) => {
  await signIn(page, { user, at: '/schedule' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
};
/**
 * Matches by part of the text, so the day must be written in full: "Mar 2" would also find "Mar
 * 20".
 */
const shiftsOn = (page: Page, day: string) =>
  page.locator('[data-automation=schedule-day]').filter({ hasText: day }).locator('[data-automation=shift]');
const choose = async (page: Page, place: string, action: string) => {
  await page.locator(place).getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: action }).click();
  // A sheet that is still closing would be found by the next call.
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
};

test('Tomás asks Maya for a swap, which she approves as his coworker and as his manager', async ({ page }) => {
  await openSchedule(page, 'tomas.rivera');
  await choose(page, 'wfm-employee-schedule-header', 'Request a schedule change');
  const { choose: fill, submit } = modalForm(page);
  await fill('Your shift', 'Wed, Mar 20, 6:00 am - 2:30 pm');
  await fill('Type of change', 'Swap with a coworker');
  await fill('Coworker to swap with', 'Maya Lindqvist');
  await fill('Shift that you take', 'Thu, Mar 21, 10:00 pm - 6:00 am (+1d)');
  await submit.click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(shiftsOn(page, 'Wed, Mar 20').getByRole('img', { name: 'waiting for others' })).toBeVisible();

  await openSchedule(page, 'maya.lindqvist');
  await page.locator('[data-automation=schedule-banner]').getByText('View change requests').click();
  await page.locator('[data-automation=waitingOnYou-list-item]').filter({ hasText: 'Tom Rivera' }).click();
  const request = page.locator('wfm-shift-request-details');
  await choose(page, 'wfm-shift-request-details', 'Approve');
  // The first approval must show before the second is given, since both go through the same menu
  // entry.
  await expect(request.getByText('Approved')).toHaveCount(1);
  await choose(page, 'wfm-shift-request-details', 'Approve');
  await expect(request.getByText('Approved')).toHaveCount(3);
  // the shifts have moved
  await expect(shiftsOn(page, 'Thu, Mar 21')).toHaveCount(0);
  // The hours tell the shift taken over from any other on that day.
  await expect(shiftsOn(page, 'Wed, Mar 20').filter({ hasText: '6:00 am - 2:30 pm' })).toHaveCount(1);
});
