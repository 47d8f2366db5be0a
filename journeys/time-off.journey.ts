/*
 * Drives the time-off pages in a browser, from an employee's request to a manager's decision on
 * several at once. Each test signs in and then works on what its earlier steps left behind, so
 * balances and row counts depend on the order of those steps. Where a test takes `standIn`, it
 * uses it to set server faults and settings, and to read from the journal what was really sent,
 * which a message on the screen can't prove. `chooseDay` fills the date fields for both tests that
 * submit the form.
 */
import { Locator, Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

/** A day of this month. */
const chooseDay = async (page: Page, field: Locator, day: string) => {
  await field.click();
  const sheet = page.locator('pxa-date-sheet');
  // The month is part of the selector because a neighbouring month in the sheet can have a day of
  // the same number. It is fixed, so the days chosen here must lie in month 3.
  const wanted = sheet.locator(`.calendar-day[data-month="3"][data-day="${day}"]`);
  // on a busy machine the months may still be sliding into place
  await expect(async () => {
    // Click and check are retried together: a click that missed the day is made again after half a
    // second without the active class.
    await wanted.click();
    await expect(wanted).toHaveClass(/calendar-day-active/, { timeout: 500 });
  }).toPass();
  await sheet.getByRole('button', { name: 'Done' }).click();
  // Waits until the sheet is gone, so that the next call for the other field can't find this one.
  await expect(sheet).toHaveCount(0);
};

test('who has two products chooses once, and asks for core time off', async ({ page, standIn }) => {
  await signIn(page, { user: 'leila.haddad', at: '/time-off' });
  const question = page.getByRole('alertdialog');
  await expect(question.getByRole('radio')).toHaveCount(2);
  await expect(question.getByRole('radio').first()).toBeChecked();
  // A click in the corner, outside the question, must not dismiss it; the OK button that follows
  // still has to be there.
  await page.mouse.click(5, 5);
  await question.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'Vacation (Northlake Foods Inc.): 49.00 hours' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Vacation (Northlake Foods Inc.): 49.00 hours' })).toBeVisible();
  // Checked after the balance is visible, since on a page that is still loading the question would
  // be missing anyway.
  await expect(question).toHaveCount(0);

  await page.getByRole('button', { name: 'Request time off' }).click();
  const form = page.locator('core-time-off-request-form');
  const submit = form.getByRole('button', { name: 'Submit' });
  // Submitted without days on purpose. The count of POST requests further down also proves that
  // this attempt sent nothing.
  await submit.click();
  await expect(form.getByText('Please choose the first and the last day.')).toBeVisible();
  await chooseDay(page, form.locator('[data-automation=range-start] button'), '20');
  await chooseDay(page, form.locator('[data-automation=range-end] button'), '22');
  // The form works this out itself: the 20th to the 22nd are three days, and 24 hours make 8 for
  // each.
  await expect(form.getByLabel(/^Hours/)).toHaveValue('24');
  // A double click must still lead to a single request.
  await submit.dblclick();
  await expect(page.getByText('Your request was sent.')).toBeVisible();
  await expect(form).toHaveCount(0);
  // Takes the first POST apart from the rest; `more` is empty if neither the early submit nor the
  // second click sent one.
  const [sent, ...more] = await standIn
    .journal(/zq\/requests$/)
    .then((all) => all.filter(({ method }) => method === 'POST'));
  expect(more).toEqual([]);
  expect(sent?.body).toMatchObject({ hoursRequested: 24, planCode: 'VAC', companyId: 'C1' });
  // 49 hours less the 24 requested leave 25, shown without a reload.
  await expect(page.getByRole('button', { name: 'Vacation (Northlake Foods Inc.): 25.00 hours' })).toBeVisible();

  // Set before the other product is chosen, so that its first load fails. The fault is used up
  // after one request, and trying again succeeds.
  await standIn.fault({ path: '*/tavro/time-off/settings', status: 500, times: 1 });
  await page.locator('time-product-selector button').click();
  await question.getByRole('radio', { name: 'Time off by hours' }).click();
  await question.getByRole('button', { name: 'OK' }).click();
  const tavro = page.locator('tavro-time-off-display-header');
  await tavro.getByRole('button', { name: 'Try again' }).click();
  await expect(tavro.getByRole('button', { name: 'Request time off' })).toBeEnabled();
});

test('a refused request keeps the form, with the server’s own words', async ({ page, standIn }) => {
  // a link leads past the hub, where the choice is asked for
  await signIn(page, { user: 'leila.haddad', at: '/time-off-requests-list' });
  await page.getByRole('button', { name: 'Which time off do you use?' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('16.00 hours Vacation')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Request time off' }).click();
  const form = page.locator('core-time-off-request-form');
  await chooseDay(page, form.locator('[data-automation=range-start] button'), '20');
  // First and last day may be the same, which asks for a single day.
  await chooseDay(page, form.locator('[data-automation=range-end] button'), '20');
  await form.getByLabel(/^Hours/).click();
  await form.getByLabel(/^Hours/).fill('500');
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Nobody can be away for that long.')).toBeVisible();
  // What was typed survives the refusal, so the user can correct it instead of starting again.
  await expect(form.getByLabel(/^Hours/)).toHaveValue('500');

  // whoever names no approver hasn't sent anything
  await standIn.send('POST', '/settings', { changes: 'approvers first' });
  await form.getByLabel(/^Hours/).click();
  await form.getByLabel(/^Hours/).fill('8');
  await form.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(form).toBeVisible();
  // Cancelling the dialog leaves the form open and unsent. The next submit has to bring the dialog
  // up again, and its own Submit button sends.
  await expect(page.getByText('Your request was sent')).toHaveCount(0);
  await form.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByText('Your request was sent')).toBeVisible();
  await expect(form).toHaveCount(0);
});

test('a wide window shows the chosen request beside the list', async ({ page }) => {
  // Set before signing in, so the page is laid out for this width from the start.
  await page.setViewportSize({ width: 1180, height: 820 });
  await signIn(page, { user: 'priya.nair', at: '/time-off-requests-list' });
  const empty = page.locator('pxa-requests-detail-page');
  await expect(empty).toContainText('Choose a request');
  await page
    .locator('pxa-requests-list-page')
    .getByRole('button', { name: /Apr 15/ })
    .click();
  await expect(page.getByText('Time-off request')).toBeVisible();
  // The placeholder makes way for the chosen request instead of staying beside it.
  await expect(empty).toHaveCount(0);
  await page.locator('pxa-requests-list-page').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/\/time-off$/);
});

test('a manager finds a request, approves it, and decides two others at once', async ({ page, standIn }) => {
  await signIn(page, { user: 'leila.haddad', at: '/team/time-off/requests/new' });
  const list = page.locator('pxa-team-time-off-requests-list');
  const rows = list.locator('tavro-team-time-off-list-item');
  // `count` doesn't wait, so a row has to be there before the rows are counted.
  await expect(rows.first()).toBeVisible();
  const all = await rows.count();
  await list.getByRole('searchbox').fill('Yuki');
  await expect(page).toHaveURL(/name=Yuki/);
  // Somebody else's row has to disappear first; until the filter has worked, the first row could
  // belong to another person.
  await expect(list.getByText('Amara Boateng')).toHaveCount(0);
  await rows.first().getByRole('button').click();
  await page.locator('pxa-team-time-off-detail').getByRole('button', { name: 'Approve' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Approve' }).click();
  await expect(page.getByText('Approved.')).toBeVisible();
  await expect(page).toHaveURL(/requests\/new/);

  await list.getByRole('searchbox').fill('');
  // One fewer than at the start, because the approved request has left the list.
  await expect(rows).toHaveCount(all - 1);
  await list.getByRole('button', { name: 'Approve or deny' }).click();
  const approvals = page.locator('tavro-team-time-off-requests-approvals');
  await approvals.getByRole('checkbox').nth(0).click();
  await approvals.getByRole('checkbox').nth(1).click();
  await expect(approvals.getByText('Approve or deny (2)')).toBeVisible();

  // Without `times` this fault stays until `repair` is called.
  await standIn.fault({ path: '*/team-timeoff/deny', status: 500 });
  const deny = async () => {
    await approvals.getByRole('button', { name: 'More actions' }).click();
    await page.getByRole('button', { name: 'Deny' }).click();
    await page.getByRole('alertdialog').getByRole('textbox').fill('Stocktaking');
    await page.getByRole('alertdialog').getByRole('button', { name: 'Deny' }).click();
  };
  await deny();
  await expect(page.getByText('The request couldn’t be denied.')).toBeVisible();
  // After a plain failure both requests stay selected, so the user can try again at once.
  await expect(approvals.getByText('Approve or deny (2)')).toBeVisible();
  await standIn.repair();
  // The answer is lost this time, though the server has carried out the denial. The app can't know
  // how it ended and must not claim a failure.
  await standIn.fault({ path: '*/team-timeoff/deny', drop: true, times: 1 });
  await deny();
  await expect(page.getByText(/No answer came/)).toBeVisible();
  // The journal holds the earlier attempt too, hence the last entry. An array has to match in
  // length, so exactly two ids were sent.
  const sent = (await standIn.journal(/team-timeoff\/deny/)).at(-1);
  expect(sent?.body).toMatchObject({ comment: 'Stocktaking', requestIds: [expect.any(String), expect.any(String)] });

  // both are denied: whoever goes on decides only on what is still there
  await expect(approvals.getByText('Approve or deny', { exact: true })).toBeVisible();
  await approvals.getByRole('checkbox').nth(0).click();
  await deny();
  await expect(approvals).toHaveCount(0);
  // Four are gone: one approved, two denied without an answer and one denied now. With 9 rows at
  // the start, 5 remain.
  await expect(rows).toHaveCount(all - 4);
  const last = (await standIn.journal(/team-timeoff\/deny/)).at(-1);
  expect(last?.body).toMatchObject({ requestIds: [expect.any(String)] });
});
