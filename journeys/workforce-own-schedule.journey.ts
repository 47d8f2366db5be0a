/*
 * Follows an employee through his own schedule: he confirms the current week, then offers a shift
 * of the next and withdraws the offer. The steps depend on each other, as the request must exist
 * before it can be withdrawn. The open shift page is watched throughout, because it has to follow
 * each change without being opened again.
 */
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

test('Tomás confirms his week, and gives up a shift of the next one, but thinks better of it', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user: 'tomas.rivera', at: '/schedule' });
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Northlake Foods Inc.' }).click();
  const banner = page.locator('[data-automation=schedule-banner]');
  await banner.locator('orvo-button').click();
  // Once the week is confirmed, the banner moves on to the next matter.
  await expect(banner).toContainText('1 change request is waiting for you');
  const [confirmed] = await standIn.journal(/sched\/acknowledgements$/);
  // Compared as a whole: Monday to Sunday, both days included, and nothing else in the body.
  expect(confirmed?.body).toEqual({ startDate: '2024-03-18', endDate: '2024-03-24' });

  await page.getByRole('button', { name: 'Next period' }).click();
  // The first day of the week after the confirmed one, which ended on the 24th.
  const monday = page.locator('[data-automation=schedule-day]').filter({ hasText: 'Mon, Mar 25' });
  await monday.locator('[data-automation=shift]').click();
  await page.locator('[data-automation=shift-options]').click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Give up the shift' }).click();
  await page.locator('wfm-shift-change-request').getByRole('button', { name: 'Submit' }).click();
  // the shift that is still open tells, and asks for nothing more
  const shift = page.locator('wfm-employee-view-shifts');
  await expect(shift.getByText('The request is waiting for others')).toBeVisible();
  await expect(shift.locator('[data-automation=shift-options]')).toHaveCount(0);

  await shift.getByRole('button', { name: 'View request' }).click();
  await page.locator('wfm-shift-request-details').getByRole('button', { name: 'More actions' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Withdraw request' }).click();
  // The alert asks once more before the request is withdrawn.
  await page.locator('ion-alert').getByRole('button', { name: 'Withdraw request' }).click();
  // The options had vanished while the request was pending; their return shows that the shift can
  // be given up again.
  await expect(shift.locator('[data-automation=shift-options]')).toHaveCount(1);
});
