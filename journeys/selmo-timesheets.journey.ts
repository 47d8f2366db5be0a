/*
 * Fills in, changes and submits a timesheet as an employee, then authorizes days and answers a
 * rejection as a manager. The first test carries one entry from the form to the day and on to the
 * total of the week, and compares the request with what was typed. The second shows that the
 * chosen team is still there after a reload, and goes on from the filtered list to the week of one
 * employee. Both move between weeks with the same button, so each step depends on the week that
 * the one before has left open.
 */
import { expect, test } from './fixtures';
import { signIn } from './sign-in';

const user = 'daniel.okafor';

test('what is added to a day stands there and in its week; what the server has against it is said', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user, at: '/timesheets' });
  const week = page.locator('selmo-employee-timesheet');
  await expect(week.getByText('40 hr')).toBeVisible();
  await page.getByRole('button', { name: 'Previous' }).click();
  await expect(week.getByText('42 hr 30 min')).toBeVisible();
  await week.getByRole('button', { name: 'Mar 14' }).click();
  const day = page.locator('selmo-timesheet-day-page');
  await day.getByRole('button', { name: 'Add work' }).click();
  const form = page.locator('pxa-selmo-work-detail');
  // Sets a time through the picker's change event and waits until the form's modal is alone again,
  // so that the next click reaches the form.
  const chooseTime = async (field: string, value: string) => {
    await form.getByRole('button', { name: field }).click();
    const sheet = page.locator('ion-modal').last();
    // as its wheels tell it
    await sheet.locator('ion-datetime').evaluate((element, chosen) => {
      element.dispatchEvent(new CustomEvent('ionChange', { detail: { value: chosen } }));
    }, value);
    await sheet.getByRole('button', { name: 'Done' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(1);
  };
  // The entry is meant to cross midnight. The date in this value isn't the day that is open: the
  // request below starts on March 14, so only 22:00 is taken from it.
  await chooseTime('Start time', '2024-03-18T22:00:00');
  await form.getByLabel('Hours').fill('4');
  // Nobody enters the end: 10 PM and 4 hours give 2 AM.
  await expect(form.getByRole('button', { name: 'End time' })).toContainText('2:00 AM');
  await form.getByRole('button', { name: 'Job' }).click();
  const list = page.locator('ion-modal').last();
  // beyond the first page of the list
  await list.getByRole('searchbox').fill('Job 41');
  await list.getByText('Job 41').click();
  await list.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('button', { name: 'Job' })).toContainText('Job 41');
  await page.locator('[data-automation=form-submit]').click();
  await expect(day.getByText('10:00 PM - 2:00 AM')).toBeVisible();
  const sent = (await standIn.journal(/timesheet\/work-details$/)).at(-1)?.body;
  // The 4 hours are sent as 240 minutes. Both times are the hours on the clock written as if they
  // were UTC, and the end falls on March 15 although the work belongs to March 14.
  expect(sent).toMatchObject({
    workType: 'D',
    minutes: 240,
    startTime: Date.parse('2024-03-14T22:00Z'),
    endTime: Date.parse('2024-03-15T02:00Z'),
    job: 'J41',
  });

  await day.getByRole('button', { name: '10:00 PM - 2:00 AM' }).click();
  await page.getByRole('button', { name: 'Edit' }).click();
  await form.getByLabel('Hours').fill('3');
  await page.locator('[data-automation=form-submit]').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // Pages further down the stack can have a back button as well, so the last one is that of the
  // page on top.
  await page.locator('[data-automation=app-bar-back]').last().click();
  await expect(day.getByText('10:00 PM - 1:00 AM')).toBeVisible();
  await page.locator('[data-automation=app-bar-back]').last().click();
  // The week had 42 hr 30 min, and the entry now counts 3 hours instead of 4, which makes 45 hr 30
  // min.
  await expect(week.getByText('45 hr 30 min')).toBeVisible();

  await page.getByRole('button', { name: 'Submit' }).click();
  await page.locator('selmo-comment-form').getByRole('textbox').fill('All done');
  await page.locator('[data-automation=form-submit]').click();
  await expect(page.getByText('The timesheet was submitted.')).toBeVisible();
  expect((await standIn.journal(/weekly-timesheet$/)).at(-1)?.body).toMatchObject({ comment: 'All done' });

  // a locked day is only read, and here nobody has left a comment to read
  for (let weeks = 0; weeks < 2; weeks += 1) await page.getByRole('button', { name: 'Previous' }).click();
  // The name is matched in part. Two weeks before the one with March 14, no other day begins with
  // "Mar 1", so the match is still a single day.
  await week.getByRole('button', { name: 'Mar 1', exact: false }).click();
  await expect(day).toContainText('This day is locked.');
  await expect(day.locator('li').filter({ hasText: 'Comment' }).getByRole('button')).toHaveCount(0);
});

test('a manager finds the team of last time, authorizes some days, and answers a rejection', async ({
  page,
  standIn,
}) => {
  await signIn(page, { user, at: '/team/timesheets' });
  const team = page.locator('selmo-team-timesheets-list');
  await expect(team.getByText('Abbott, Amina')).toBeVisible();
  await page.getByRole('button', { name: 'Filters' }).click();
  const panel = page.locator('ion-modal');
  await panel.getByText('Receiving').click();
  await panel.getByRole('button', { name: 'Apply' }).click();
  await expect(team.getByText('Abbott, Bruno')).toBeVisible();
  // The reload drops all that was only in memory, so the team can be found again only if the
  // filter was kept elsewhere.
  await page.reload();
  await expect(team.getByText('Abbott, Bruno')).toBeVisible();

  await page.getByRole('button', { name: 'Previous' }).click();
  await team
    .getByRole('button', { name: /day rejected/ })
    .first()
    .click();
  const week = page.locator('selmo-employee-timesheet');
  await page.getByRole('button', { name: 'Choose days' }).click();
  const days = page.locator('ion-modal');
  await days.getByRole('checkbox').first().click();
  // The exact name keeps out other buttons whose names merely contain this word.
  await days.getByRole('button', { name: 'Authorize', exact: true }).click();
  await expect(page.getByText('The days were authorized.')).toBeVisible();
  expect((await standIn.journal(/work-summary-authorized$/))[0]?.body).toMatchObject({ authorized: true });

  await week.getByRole('button', { name: 'Hours rejected' }).click();
  await page.getByRole('button', { name: 'Reply' }).click();
  await page.locator('selmo-comment-form').getByRole('textbox').fill('I have changed it');
  await page.locator('[data-automation=form-submit]').click();
  // The reply has to appear with the state of the day itself, not only in the form that sent it.
  await expect(page.locator('selmo-day-state').getByText('I have changed it')).toBeVisible();
});
